#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>

struct MLEventData;

// Shows short messages, and the state of the connection during an online match.
class CommonUIHandler : public MonoSingleton<CommonUIHandler>
{
    REFLECTED(CommonUIHandler);

public:
    // Shows a message in the match or in the menus: for ten seconds, or until the player has had time to read it and continues.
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
    void OnFrame() override;

private:
    void HideMessage();
    void OnSystemToast(std::string text);
    void Pause();
    void Resume();

    float m_PrevTimescale = 1;      // the time scale before a lost connection stopped the game
    float m_Timer         = -1;     // since the last message; negative: no message
    float m_SecondsToRead = 0;      // before a tap hides it
    bool  m_IsLineOnStrip = false;  // a spectator reads about the connection there
};

namespace Orvel::UI
{
// The panel for messages in the menus.
class MessageView : public AbstractAnimatableResuableUI
{
    REFLECTED(MessageView);

public:
    void UpdateMessage(const std::string& message);

private:
    Handle<Text> m_MessageText;
};

// The same in a match, in another place.
class InGameMessageView : public MessageView
{
    REFLECTED(InGameMessageView);
};
}
