#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <functional>
#include <string>

// A friend's invitation to a match, shown over any screen for ten seconds.
class GameInviteNotificationView : public AbstractAnimatableResuableUI
{
    REFLECTED(GameInviteNotificationView);

public:
    static constexpr int TTL = 10;  // seconds

    enum class Answer { Accepted, Declined, TimedOut };
    // `fee` is what the player pays if he accepts; empty if he pays nothing.
    void UpdateView(const std::string& inviter, const std::string& message, const std::string& fee,
                    std::function<void(Answer answer)> onAnswer);

protected:
    void OnFrame() override;
    void OnHardwareBackClick() override { Decline(); }

private:
    void Accept() { OnPressed(Answer::Accepted); }
    void Decline() { OnPressed(Answer::Declined); }
    void OnPressed(Answer answer);
    void Close(Answer answer);

    Handle<Text> m_InviterName;
    Handle<Text> m_InvitationMessage;
    Handle<Text> m_Fee;
    Handle<Text> m_InvitationTTL;

    std::function<void(Answer answer)> m_OnAnswer;
    float                              m_SecondsLeft = 0;
    double                             m_ShownAt     = 0;
};
