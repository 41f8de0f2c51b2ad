#pragma once

#include "ui/framework/AnimatableState.h"

struct MLEventData;
class Text;

// Goes on with the saved match after the player has returned to its room. If it is damaged, gives it up and returns false.
[[nodiscard]] bool EnterSavedMatch();

// Shown if the game was closed during an online match that is still running. The player can return to it, or give it up.
class UnRankedExistingGameView : public Orvel::UI::AnimatableState
{
    REFLECTED(UnRankedExistingGameView);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;
    void OnHide() override;
    void OnDisable() override;

private:
    void OnPlay();
    void OnCancel();
    void Return(std::string_view status);
    void StopReturning();
    void OnMLEvent(const MLEventData& news);
    void EnterMatch();
    void LeaveFor(std::string_view message);

    Handle<GameObject> m_PlayBtn;
    Handle<GameObject> m_CancelBtn;
    Handle<Text>       m_Status;

    bool m_IsGivingUp  = false;
    bool m_IsReturning = false;  // on the way into the match's room
};
