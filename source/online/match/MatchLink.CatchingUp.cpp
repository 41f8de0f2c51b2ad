#include "online/match/MatchLink.h"

#include "core/defines/MatchTerms.h"
#include "core/events/Toasts.h"
#include "engine/Log.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "online/session/MLManager.h"
#include "online/tours/Stakes.h"
#include "user/manager/GameManager.h"

#include <bit>

// Devices without the match, or with another score: those of players who return, and of spectators.

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
// How long a spectator may still see something after the players have gone on, because they have skipped a scene or a score
// card.
constexpr float MostSecondsBehind  = 3;
constexpr float MostSecondsOfBreak = 12;

constexpr int MostTakenBack = 4;  // balls, because a player has restarted his game
}

// An empty event asks for the match; otherwise the event contains it.
void MatchLink::OnHandover(const RoomEvent& event, const Table& data)
{
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (!data.GetEntries().empty())
    {
        if (sender && m_Step == BallStep::Asking && !m_Snapshot)
            TakeMatch(*sender, data);
    }
    else if (m_Handover.Hear(event.sender) && sender && m_Step != BallStep::Over)
        MakeRoomFor(*sender);
}

void MatchLink::TakeMatch(const SeatedPlayer& sender, const Table& data)
{
    MLManager&       session         = MLManager::Instance();
    const MatchInfo* match           = m_Play.Get()->GetMatchInfo();
    const bool       isFromOtherSide = !session.GetSeats().GetIsOnOwnSide(sender.user);
    if (match)
        m_Snapshot = ReadSnapshot(data, *match, isFromOtherSide);
    if (!m_Snapshot)
        return Log::Warning("The running match that " + sender.name + " has sent can't be gone on with.");
    // A device that has the match itself lets only the last ball be corrected, and only once. Otherwise the first player could
    // decide the score. This one claims that he has given up. He claims something else, so there is no result; but an opponent
    // who ends his matches like that again and again isn't believed any more.
    const bool hasMatch = !m_Tape && !session.GetIsReturning();
    if (hasMatch && (std::exchange(m_IsCorrected, true) || !GetIsWithinABall(m_Snapshot->book, *match)))
    {
        Log::Warning("The score cards differ too much. The match has no result.");
        session.Abandon(isFromOtherSide ? Protocol::Verdict::OpponentDisconnected : Protocol::Verdict::NoResult);
        return BreakOff(MatchResult::None);
    }
    session.GetEvents().GoOnBehind(m_Snapshot->lastEvent);
    session.GetEvents().BeginBehind(m_Snapshot->lastEvents);
    // Otherwise, if the line is lost before the next ball, the others would wait for this game to load the match.
    if (session.GetIsReturning())
        session.SetLocalUserState(MLState::kPlayerSelection);
    m_Ball = { .number = m_Snapshot->ballsBegun };
    m_Choices->Forget();  // they are already part of that match
    if (m_Tape)
        m_Tape->SkipTo(m_Ball.number + 1);
    if (m_Resume)
        return GoOn(BallStep::Between);
    Enter(BallStep::Between);
    GoOnWith(*m_Play.Get()->GetMatchInfo());
    m_Play.Get()->ResetGamePlayCycle(false, false, false);
}

void MatchLink::GoOnWith(MatchInfo& match)
{
    if (!m_Snapshot)
        return;
    match = std::move(m_Snapshot->book);
    if (GameManager* game = GameManager::Instance())
    {
        if (GetIsTossDecided(m_Snapshot->toss))
            game->SetToss(m_Snapshot->toss);
        game->SetIsUserBatting(match.GetIsUserBatting());
    }
    if (!m_Tape)
        Stakes::CountScoreCard(
            MLManager::Instance().GetClient().GetRoom().properties.Get<std::string>(Protocol::Property::MatchId), match);
    TakeNextValues(m_Snapshot->luck);
    m_Snapshot.reset();
}

// Answers between two balls, after the last one is scored. Not before the toss, which makes the match again.
void MatchLink::AnswerAskers()
{
    using enum BallStep;
    const GamePlayController& play      = *m_Play.Get();
    const MatchInfo*          match     = play.GetMatchInfo();
    const bool                isOpening = !play.GetFlow().GetIsInPlay() && !play.GetFlow().GetSettlement();
    const bool                isInBall  = m_Step == Live || m_Step == Deciding || m_Step == Scoring;
    const bool                isWithout = m_Step == Loading || (m_Step == Asking && m_Resume);
    // Selections that still wait here are in no match yet, and wouldn't be sent again.
    if (isInBall || isWithout || !match || play.GetIsReplay() || isOpening || m_Choices->GetHasSelections())
        return;
    const bool isBallDue = m_Step == Armed && play.GetRecorder().GetRecord().entries.empty();
    if (const std::vector<int> askers = m_Handover.TakeAskers(isBallDue); !askers.empty())
        MatchHandover::Send(
            { .book       = *match,
              .luck       = m_NextValues,
              .ballsBegun = std::max(m_Step == Meeting || m_Step == Armed ? m_Ball.number - 1 : m_Ball.number, 0),
              .toss       = play.GetTerms().entry.tossResult },
            askers);
}

// The decisions and choices that the restarted game had made for the current ball are lost.
void MatchLink::MakeRoomFor(const SeatedPlayer& returned)
{
    using enum BallStep;
    const GamePlayController& play = *m_Play.Get();
    if (m_Step == Meeting)
        return TellMeeting();  // the restarted game hasn't received it yet
    const bool isBegun = m_Step == Live || (m_Step == Armed && !play.GetRecorder().GetRecord().entries.empty());
    const bool isSafe  = m_Ball.outcome || (isBegun && !GetIsDecider(returned));
    if ((m_Step != Armed && m_Step != Live && m_Step != Deciding) || isSafe)
        return;
    TakeBackFor(returned);
}

// After the fifth restart a player's own game gives the match up. A changed one could take back each ball on which he is out.
void MatchLink::TakeBackFor(const SeatedPlayer& player)
{
    MLManager& session = MLManager::Instance();
    if (!m_Tape && session.GetMatchType() != Defines::MatchType::COOP && ++m_TakenBack[player.user] > MostTakenBack)
        return session.Forfeit(!session.GetSeats().GetIsOnOwnSide(player.user));
    BowlAgain();
}

// Called on every device that has the match. All derive the same new random values from the old ones.
void MatchLink::BowlAgain()
{
    Random luck(std::bit_cast<std::uint32_t>(m_NextValues.ball));
    TakeNextValues(createRandomisers(luck));
    PlayAtUsualSpeed();
    const bool isBowled = m_Step != BallStep::Armed;
    Enter(BallStep::Between);
    if (!isBowled)
        return m_Play.Get()->ResetGamePlayCycle(false, false, false);
    Toasts::Raise("UNABLE TO SYNC LAST BALL DUE TO NETWORK ISSUES");
    m_Play.Get()->GetFlow().DeclareDeadBall();
}

// After a lost line. The players have gone on, and nobody waits for a spectator.
void MatchLink::AskAgain()
{
    const bool isEntering = m_Step == BallStep::Loading || (m_Step == BallStep::Asking && m_Resume);
    if (isEntering || m_Step == BallStep::Over)
        return;
    PlayAtUsualSpeed();
    m_Tape->Clear();
    Enter(BallStep::Asking);
    m_Play.Get()->ResetGamePlayCycle(false, false, false);
}

// Shows the match to a spectator. If the players are already in their next ball, the rest of the present scene is skipped. Not
// before the ball is scored, which would then be missing from this device's score card. If the spectator is still behind after
// that, he continues with the players' next ball.
void MatchLink::PlayTape(float seconds)
{
    if (m_Step == BallStep::Asking && MLManager::Instance().GetIsWatchedMatchOver())
        return MLManager::Instance().Forfeit(false);
    if (m_Play.Get()->GetIsReplay())
        return m_Tape->ForgetDelay();
    while (const std::optional<RoomEvent> event = m_Tape->TakeDue(m_Step, m_Ball.number))
    {
        const SeatedPlayer* sender = MLManager::Instance().FindSender(*event);
        if (event->code == kClientStateSync && sender)
            OnMLEnterState(*sender, std::get<Table>(event->payload));
        else
            Take(*event);
    }
    if (m_Step == BallStep::Asking || m_Ball.outcome)
        return m_Tape->ForgetDelay();
    const bool isBreak = m_Play.Get()->GetFlow().GetStoppage() >= Stoppage::Rain;
    const bool maySkip = m_Step == BallStep::Between && !isBreak && m_SkippedAfter != m_Ball.number;
    if (!m_Tape->GetIsLeftBehind(seconds, maySkip ? MostSecondsBehind : MostSecondsOfBreak))
        return;
    // Between two innings there is a lot to see, which goes on until the match arrives.
    if (isBreak)
        return Enter(BallStep::Asking);
    if (!maySkip)
        return AskAgain();
    m_SkippedAfter = m_Ball.number;
    m_Play.Get()->ResetGamePlayCycle(false, false, false);
}
