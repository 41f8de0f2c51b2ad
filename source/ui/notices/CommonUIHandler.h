#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/framework/AbstractResuableUI.h"

#include <string>

struct MLEventData;

// Short messages of the game itself, and what an online match says of its connection.
class CommonUIHandler : public MonoSingleton<CommonUIHandler>
{
    REFLECTED(CommonUIHandler);

public:
    // On the panel of the match or of the menus: for ten seconds, or until the player has read it and goes on.
    void ShowMessage(const std::string& message, bool isIngame);

    // A line in an online match, which may stop the player's input.
    void SetMLInfoActive(bool enable, const std::string& message = {}, bool blockUI = false);
    // Nothing goes on until the connection is back.
    void SetMLDisconnectedInfoActive(bool enable, const std::string& message = {});
    void OnMLEvent(const MLEventData& eventData);

    // Told by the match: news of the connection must not end the player's own pause.
    bool isGamePaused = false;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnSystemToast(std::string text);
    void Pause();
    void Resume();

    float m_PrevTimescale = 1;   // before a connection event stopped the game
    float m_Timer         = -1;  // seconds since the last message; negative when there is none
};

namespace Orvel::UI
{
// The message panel of the menus.
class MessageView : public AbstractAnimatableResuableUI
{
    REFLECTED(MessageView);

public:
    void UpdateMessage(const std::string& message);

private:
    Handle<Text> m_MessageText;
};

// The same in a match, where other things are in the way.
class InGameMessageView : public MessageView
{
    REFLECTED(InGameMessageView);
};
}
