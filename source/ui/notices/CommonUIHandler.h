#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/framework/AbstractResuableUI.h"

#include <deque>
#include <string>

struct MLEventData;

// Shows short messages, and the state of the connection during an online match.
class CommonUIHandler : public MonoSingleton<CommonUIHandler>
{
    REFLECTED(CommonUIHandler);

public:
    // Shows a message in the match or in the menus.
    void ShowMessage(const std::string& message, bool isIngame);
    // When something begins that an earlier message would seem to be about. One of this moment stays.
    void HideEarlierMessage();

    // Shows a line in an online match. With `blockUI` the player can't do anything meanwhile.
    void SetMLInfoActive(bool enable, const std::string& message = {}, bool blockUI = false);
    // Blocks the game until the connection is back.
    void SetMLDisconnectedInfoActive(bool enable, const std::string& message = {});
    // A spectator can leave while the players wait for each other, so nothing is blocked.
    void OnMLEvent(const MLEventData& eventData, bool isSpectating = false);
    void HideMLOverlay();  // what an event has shown, and the pause that came with it

    // Set by the match, so that messages about the connection don't end the player's own pause.
    bool isGamePaused = false;

protected:
    void OnCreate() override;

private:
    void OnSystemToast(std::string text);
    void Pause();
    void Resume();

    float m_PrevTimescale = 1;      // the time scale before a lost connection stopped the game
    bool  m_IsLineOnStrip = false;  // a spectator reads about the connection there
};

namespace Orvel::UI
{
// The panel for messages in the menus. Each stays for ten seconds, or until the player has had time to read it and continues, or
// the next one waits.
class MessageView : public AbstractAnimatableResuableUI
{
    REFLECTED(MessageView);

public:
    virtual void UpdateMessage(const std::string& message);
    void         HideEarlier();

protected:
    void OnFrame() override;
    void OnHide() override { m_Messages.clear(); }

    struct Message
    {
        std::string text;
        double      raisedAt = 0;  // in real seconds
    };
    std::deque<Message> m_Messages;  // the first one is in sight

private:
    void ShowFirst();

    Handle<Text> m_MessageText;
    double       m_ShownAt = 0;
};

// The same in a match, in another place. A warning is about this moment, so it replaces the one before.
class InGameMessageView : public MessageView
{
    REFLECTED(InGameMessageView);

public:
    void UpdateMessage(const std::string& message) override;
};
}
