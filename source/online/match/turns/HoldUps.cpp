#include "online/match/turns/HoldUps.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "online/match/MatchLink.h"
#include "online/match/RoleOwners.h"
#include "online/match/turns/FieldClock.h"
#include "online/match/turns/OnlinePause.h"
#include "online/match/turns/OnlineToss.h"
#include "online/match/turns/Turns.h"
#include "online/session/MLManager.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/notices/CommonUIHandler.h"

REFLECT(HoldUps)
{}

namespace
{
constexpr float ToldFrom        = 2;   // seconds: a message for each short wait would flicker
constexpr float LongestLastBall = 30;  // less than the minute after which the server believes those who have left

// Screens have their buttons where the message would be, and scenes the players' figures.
bool GetHasRoom()
{
    const GamePlayUIController* screens = GamePlayUIController::Instance();
    const CutScenesController*  scenes  = CutScenesController::Instance();
    return (!screens || !screens->GetIsScreenOpen()) && (!scenes || scenes->CurrentCutSceneID() == CutSceneID::kNone);
}

// Players stay until the others have seen the end of the match, too. So if one has told it and is gone while play goes on here, there
// was no end: he has given the match up.
const SeatedPlayer* FindDeserter(MLManager& session)
{
    if (session.GetIsSpectating() || session.GetClient().GetState() != RoomClient::State::InRoom)
        return nullptr;
    const auto& remotes = session.GetRemotePlayers();
    const auto  found   = std::ranges::find_if(remotes, [&](const auto& remote) {
        return remote.second.state == MLState::kGameEnd && !session.GetClient().GetRoom().FindUser(remote.first);
    });
    return found == remotes.end() ? nullptr : session.GetSeats().Find(found->first);
}
}

// The player who must do something before play can continue
const SeatedPlayer* HoldUps::FindAwaited(const MatchLink& link) const
{
    using enum BallStep;
    const MatchSeats& seats = MLManager::Instance().GetSeats();
    if (m_Step == Meeting || m_Step == Asking)
    {
        if (const SeatedPlayer* missing = link.FindMissing())
            return missing;
        // During a pause the others wait for this player. But a device that asks for the match waits for the one that must send it.
        const bool isOwn = m_Step == Meeting;
        const auto found = std::ranges::find_if(
            seats.GetPlayers(), [&](const SeatedPlayer& player) { return (player.user == seats.GetOwnUser()) == isOwn; });
        return found == seats.GetPlayers().end() ? nullptr : &*found;
    }
    if (const SeatedPlayer* player = GetComponent<OnlineToss>()->FindAwaited())
        return player;
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    if (!match)
        return nullptr;
    const RoleOwners owners = GetRoleOwners(*match, seats);
    // Also if its end is known: a changed game could send that alone, and the ball would never be dead here.
    if (m_Step == Deciding || m_Step == Live)
        return owners.GetDecider();
    if (m_Step == Armed)
        return owners.bowler && !GetHasChosenBall(*GamePlayController::Instance()) ? owners.bowler : owners.GetDecider();
    if (!match->isBatsmanSelected && owners.striker)
        return owners.striker;
    return match->isBowlerSelected ? nullptr : owners.bowler;
}

const char* HoldUps::Describe(const SeatedPlayer* awaited) const
{
    const GamePlayController& play       = *GamePlayController::Instance();
    const MatchSeats&         seats      = MLManager::Instance().GetSeats();
    const MatchInfo*          match      = play.GetMatchInfo();
    const bool                isChoosing = match && m_Step == BallStep::Between && play.GetFlow().GetIsInPlay();
    if (const char* words = isChoosing ? DescribeSelection(*match) : nullptr)
        return words;
    const BatsmanController* batsmen = play.GetBatsmanController();
    if (m_Step == BallStep::Deciding && batsmen && batsmen->GetBatsmanIDRBW() >= 0)
        return "SYNCING..., PLEASE WAIT";  // the other device decides whether it is a run-out
    if (awaited && seats.GetIsOnOwnSide(awaited->user))
        return "WAITING FOR YOUR PARTNER...";
    return m_Step == BallStep::Live ? "WAITING FOR YOUR OPPONENT, PLEASE WAIT..." : "WAITING FOR YOUR OPPONENT...";
}

// The device of the awaited player counts the same seconds, so that all devices come to the same decision.
void HoldUps::OnFrame()
{
    MLManager&       session = MLManager::Instance();
    const MatchLink& link    = *GetComponent<MatchLink>();
    if (link.GetStep() != std::exchange(m_Step, link.GetStep()))
        m_WaitedSeconds = m_IdleSeconds = m_StalledSeconds = 0;
    if (m_Step == BallStep::Over)
        return;
    const SeatedPlayer* deserter = FindDeserter(session);
    m_LeftSeconds                = deserter ? m_LeftSeconds + session.GetRealSeconds() : 0;
    if (m_LeftSeconds > LongestLastBall)
        return session.Forfeit(!session.GetSeats().GetIsOnOwnSide(deserter->user));
    if (!session.GetAreAllHere())
        return;

    // Pauses and changes of the field have limits of their own.
    const bool          isExcused = GetComponent<OnlinePause>()->GetIsPaused() || GetComponent<FieldClock>()->GetIsChanging();
    const float         seconds   = isExcused ? 0 : session.GetRealSeconds();
    const SeatedPlayer* own       = session.GetSeats().Find(session.GetSeats().GetOwnUser());
    const SeatedPlayer* awaited   = FindAwaited(link);
    const bool          isWaiting = awaited && awaited != own;
    const bool          isIdle    = awaited == own || (!isWaiting && link.GetAreOthersAhead());
    m_WaitedSeconds               = isWaiting ? m_WaitedSeconds + seconds : 0;
    m_IdleSeconds                 = isIdle ? m_IdleSeconds + seconds : 0;
    // As long as the bowler chooses, his card shows that he is awaited.
    const bool isInBall = m_Step == BallStep::Armed || m_Step == BallStep::Live;
    const bool isHeldUp =
        m_Step == BallStep::Armed ? isWaiting && GetHasChosenBall(*GamePlayController::Instance()) : link.GetIsStalled();
    m_StalledSeconds = isHeldUp ? m_StalledSeconds + seconds : 0;

    const float            waited  = isInBall ? m_StalledSeconds : m_WaitedSeconds;
    const bool             isShown = waited > ToldFrom && GetHasRoom();
    // It blocks nothing, so that a player who has waited long enough can give the match up.
    const std::string_view words = isShown ? Describe(awaited) : "";
    if (words != std::exchange(m_ShownWords, words))  // other players may be awaited by now
        CommonUIHandler::Instance().SetMLInfoActive(isShown, std::string(words), false);
    if (m_WaitedSeconds > session.GetPatience().GetPlay())
        session.Forfeit(!session.GetSeats().GetIsOnOwnSide(awaited->user));
    else if (m_IdleSeconds > session.GetPatience().GetOwnPlay())
        session.Forfeit(false);
}
