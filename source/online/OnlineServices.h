#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <any>
#include <optional>

enum class RemotConfigDataDownloadStatus;

// The regular requests to the server: at the start the player's messages and the result of his league. When the game returns to
// the foreground, or the player to a game that was left open, it asks what another device has played, and spent of the energy.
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

    // Whether a player who has just come back should wait for the news of his other device. Only for a moment, even if the server
    // is slow or gone.
    static bool               GetIsAskingForNews();
    static inline Listeners<> onNewsAnswered;  // the answer is there, perhaps late

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPlayerReady();
    void OnFocused(const std::any& isFocused);
    void NoticeReturn();
    void OnReturned();

    bool                          m_IsPlayerReady   = false;
    bool                          m_IsAnswerAwaited = false;
    RemotConfigDataDownloadStatus m_LateAnswer{};
    double                        m_UsedAt = 0;  // when the player last did something, in real seconds
    std::optional<double>         m_AskedAt;     // likewise: when the cloud was asked for news; none after its answer
};
