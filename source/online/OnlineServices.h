#pragma once

#include "core/singletons/Manager.h"

#include <any>
#include <limits>

enum class RemotConfigDataDownloadStatus;

// The regular requests to the server: at the start the player's messages and the result of his league. When the game returns to
// the foreground, or the player to a game that was left open, it asks what another device has played, and spent of the energy.
// If there is news, the game starts again with that.
class OnlineServices : public Manager<OnlineServices>
{
    REFLECTED(OnlineServices);

public:
    // False if the server lets this version play, or hasn't answered. Otherwise the player is told, and can only update or
    // quit.
    static bool ShowRefusal(RemotConfigDataDownloadStatus status);
    // The game has started without the server's answer. If it turns out to be a refusal, the player sees it in the menu, never
    // during a match.
    void        AwaitAnswer() { m_IsAnswerAwaited = true; }

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;

private:
    void OnPlayerReady();
    void OnFocused(const std::any& isFocused);
    void NoticeReturn();
    void OnReturned();
    bool GetIsAskingForNews() const;
    void FollowOtherDevice();

    bool                          m_IsPlayerReady   = false;
    bool                          m_IsAnswerAwaited = false;
    RemotConfigDataDownloadStatus m_LateAnswer{};
    bool                          m_IsAsking   = false;  // the cloud, for news of another device
    double                        m_UsedAt     = 0;      // when the player last did something, in real seconds
    double                        m_ReturnedAt = std::numeric_limits<double>::lowest();  // likewise: to this game
};
