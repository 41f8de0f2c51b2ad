#pragma once

#include "core/singletons/Manager.h"

#include <any>

enum class RemotConfigDataDownloadStatus;

// What the game asks of the server by itself: at the start the player's messages and how his league has ended, and whenever a
// scene has loaded, to keep his progress. Whoever comes back to the game may have spent energy on another device.
class OnlineServices : public Manager<OnlineServices>
{
    REFLECTED(OnlineServices);

public:
    // Where the server lets this version play, or hasn't said: false. Else the player is told, and can only update or quit.
    static bool ShowRefusal(RemotConfigDataDownloadStatus status);
    // The game began without the answer. If it is a refusal, the player hears of it in the menu, never in a match.
    void        AwaitAnswer() { m_IsAnswerAwaited = true; }

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPlayerReady();
    void OnFocused(const std::any& isFocused);

    bool                          m_IsPlayerReady   = false;
    bool                          m_IsAnswerAwaited = false;
    RemotConfigDataDownloadStatus m_LateAnswer{};
};
