#include "online/session/MLManager.h"

#include "core/events/Toasts.h"
#include "core/util/Terms.h"
#include "engine/ui/text/Utf8.h"
#include "online/session/MLUserData.h"
#include "user/profile/Accounts.h"

#include <fmt/format.h>

// Who is away, for how long the others wait, and how this device gets its own line back.

namespace
{
constexpr float SecondsToReadWhy   = 1;  // before the next message takes its place
constexpr int   MostDisconnections = 5;  // in one match: more lose it
}

void MLManager::UpdateAbsence(float seconds)
{
    for (auto& [user, remote] : m_Remotes)
    {
        if (remote.awaySeconds < 0)
            continue;
        const float before = std::exchange(remote.awaySeconds, remote.awaySeconds + seconds);
        if (remote.awaySeconds >= m_Patience.GetLostLine())
            return ForfeitFor(user);
        if (before == 0 || std::floor(before) != std::floor(remote.awaySeconds))
            Tell(MLManagerEvents::kPlayerLeftTheRoom,
                 WithName(fmt::format("{{}} HAS LEFT THE GAME,\nWAITING TO REJOIN... {:.0f} SECONDS",
                                      m_Patience.GetLostLine() - remote.awaySeconds),
                          Utf8::ToUpper(m_Seats.Find(user)->name)));
    }
}

// Also ends the attempts if a server accepts the line but never answers.
void MLManager::UpdateOwnAbsence(float seconds)
{
    const bool isAway = m_IsInGamePlay && m_Client.GetState() != RoomClient::State::InRoom;
    m_OwnAwaySeconds  = isAway ? m_OwnAwaySeconds + seconds : 0;
    if (m_OwnAwaySeconds > m_Patience.GetOwnLine())
        Forfeit(false);
}

void MLManager::OnDisconnected(RoomClient::Cause cause)
{
    // The server may have a new database, or the account a new password. Then there is a new token.
    if (const Account* user = Accounts::Instance().GetUser(); cause == RoomClient::Cause::Refused && user &&
                                                              std::exchange(m_RefusedToken, user->token) != user->token &&
                                                              !m_IsInGamePlay)
        return OpenLine();
    const bool isElsewhere = cause == RoomClient::Cause::SignedInElsewhere || cause == RoomClient::Cause::PlaysElsewhere;
    if (isElsewhere)
        m_Elsewhere = cause;
    const bool isRefused = cause == RoomClient::Cause::Refused || isElsewhere;
    if (isRefused)
    {
        m_ConnectionAttemptCounter = Patience::MostAttempts;
        Tell(MLManagerEvents::kMasterServerAuthFailed,
             isElsewhere ? "YOU'RE ONLINE ON ANOTHER DEVICE." : "AUTHENTICATION FAILED...");
    }
    for (auto& [user, remote] : m_Remotes)
        remote.awaySeconds = -1;
    // The line isn't needed any more; the next match opens it again.
    if (cause == RoomClient::Cause::Left || m_LocalUserState == MLState::kNone || GetIsConcluded())
        return;
    // A player who waits in his own room returns to it.
    const bool isGivenUp = m_ConnectionAttemptCounter >= Patience::MostAttempts;
    if (isGivenUp || m_Search.GetState() != RankBasedMatchmakingState::WAITING)
        m_Search.Cancel();
    if (isGivenUp)
    {
        Tell(MLManagerEvents::kConnectionMaxAttemptsFailure, "CLIENT RECONNECTION\n MAX ATTEMPTS REACHED");
        if (m_IsInGamePlay)
            m_SecondsToForfeit = isRefused ? 0 : SecondsToReadWhy;
        return;
    }
    const bool isFirst = m_ConnectionAttemptCounter++ == 0;
    if (m_IsInGamePlay && isFirst)
        CountLostLine();
    if (m_LocalUserState >= MLState::kMatchMaking && isFirst)
        Tell(MLManagerEvents::kPlayerLeftTheRoom, "YOU HAVE LEFT THE GAME, \nWAITING TO REJOIN...");
    else if (m_LocalUserState >= MLState::kMatchMaking)
        Tell(MLManagerEvents::kClientDisconnected, "COULD NOT ESTABLISH CONNECTION WITH THE SERVER, RETRYING NOW...");
    m_SecondsToAttempt = SecondsToReadWhy + m_Patience.GetNextAttempt(isFirst);
}

// If the player leaves the game during a match, the line is closed at once, and opened again when he returns.
void MLManager::OnPauseChanged(bool isPaused)
{
    if (isPaused && m_IsInGamePlay && m_Client.GetState() != RoomClient::State::Disconnected)
    {
        m_IsPutAway = true;
        m_Client.Disconnect();
    }
    else if (!isPaused && std::exchange(m_IsPutAway, false))
        OnDisconnected(RoomClient::Cause::Lost);
}

// Closing the game counts, too: its ball is bowled again, so without a limit a batsman would never be out.
void MLManager::CountLostLine()
{
    std::optional<MLUserData> session = LoadSession();
    if (m_SearchedType == Defines::MatchType::COOP || m_IsSpectating || !session || session->isInSetUp)
        return;
    session->lostLines = ++m_DisconnectCounts;
    SaveSession(*session);
}

// Each disconnection makes the others wait.
void MLManager::WarnOfDisconnections()
{
    if (m_IsSpectating)
        return;
    if (m_DisconnectCounts == MostDisconnections - 1)
        Toasts::Raise("FURTHER DISCONNECTION FROM THE INTERNET WILL RESULT IN MATCH-FORFEITURE", true);
    else if (m_DisconnectCounts >= MostDisconnections)
    {
        Toasts::Raise("GAME DISCONNECTED FOR 5 TIMES, FORFEITING", true);
        m_SecondsToForfeit = SecondsToReadWhy;
    }
}

void MLManager::UpdatePenalty(float seconds)
{
    if (m_SecondsToForfeit < 0)
        return;
    m_SecondsToForfeit -= seconds;
    // After the last ball only a line that is lost for good still ends the match here.
    const bool isLineGone = m_Client.GetState() == RoomClient::State::Disconnected;
    if (m_SecondsToForfeit < 0 && (isLineGone || !GetIsDecided()))
        Forfeit(false);
}

void MLManager::UpdateReconnection(float seconds)
{
    if (m_SecondsToAttempt < 0)
        return;
    const float before = std::exchange(m_SecondsToAttempt, m_SecondsToAttempt - seconds);
    if (m_SecondsToAttempt < 0)
    {
        Tell(MLManagerEvents::kClientDisconnected, "RECONNECTING NOW...");
        if (!Connect())
            OnDisconnected(RoomClient::Cause::Lost);
    }
    else if (std::ceil(before) != std::ceil(m_SecondsToAttempt))
        Tell(MLManagerEvents::kClientDisconnected,
             fmt::format("LOST CONNECTION,\nTRYING TO RECONNECT : {}/{} in {:.0f} SECONDS", m_ConnectionAttemptCounter,
                         Patience::MostAttempts, m_SecondsToAttempt));
}
