/*
 * Enters played and simulated balls and the captains' choices into the match, then saves it or
 * settles its result. A played ball comes through Score, a simulated one through Simulate, and
 * both reach the account and the listeners through Announce. Choices arrive from the command
 * queue, whose handlers return false when they refuse. Score, Simulate and OnDeclare all call
 * SaveOrSettle, which may run repeatedly: once m_Settlement is set, the match is neither saved nor
 * settled again until ForgetMatch clears it.
 */
#include "match/gameplay/MatchFlow.h"

#include "core/events/EventManager.h"
#include "engine/Log.h"
#include "engine/time/GameSpeed.h"
#include "match/bowling/BowlerCandidates.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/BallReport.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchAccount.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/Scoring.h"

// What MatchFlow writes into the match and the saves.

MatchInfo& MatchFlow::GetMatch() const
{
    // Needs a match: the pointer is dereferenced unchecked.
    return *m_Play.GetMatchInfo();
}

ModeFeatures MatchFlow::GetFeatures() const
{
    return m_Play.GetMode().GetFeatures();
}

Stoppage MatchFlow::GetStoppage() const
{
    const MatchInfo* match = m_Play.GetMatchInfo();
    if (!match)
        return Stoppage::None;
    // The mode's verdict comes first, so a decided match ends even if its innings could go on.
    return m_Play.GetMode().Judge(*match).verdict != Verdict::Undecided ? Stoppage::Match : ::GetStoppage(*match);
}

void MatchFlow::ForgetMatch()
{
    m_Settlement.reset();
    m_LastBall       = {};
    m_Arrivals       = {};
    m_Interludes     = {};
    m_ScoreCardEvent = ScoreCardEvent::kNone;
    m_IsBallScored   = false;
    m_IsEnding       = false;
}

// RunDecidedBall then skips Score for this ball; RunNextBall clears the flag again.
void MatchFlow::CancelBall()
{
    m_IsBallCancelled = true;
    m_ShowsTransition = false;
}

void MatchFlow::Score()
{
    MatchInfo&         match = GetMatch();
    const BallOutcome& ball  = m_Play.GetBallOutcome();
    if (m_Play.GetBowlerController())
        Log::Info(DescribeBall(match, ball));
    // The outcome must be in the record before it is copied, because RunShow and ShowReplay work
    // from m_LastBall.
    m_Play.GetRecorder().SetOutcome(ball);
    m_LastBall     = m_Play.GetRecorder().GetRecord();
    // From here on SkipToNextBall goes to the next ball instead of deciding this one a second
    // time.
    m_IsBallScored = true;
    m_IsScoreDue   = false;

    const BallScored scored = ScoreAndReport(match, ball);
    m_Play.GetMode().OnBallScored(match, ball);
    NoteBall(m_Interludes, scored);
    // The random number is drawn last, so only an unfinished Test innings uses one up.
    if (match.laws.isTest && !isInningsCompleted(match) && canAiDeclare(match, Random::Play().Part()))
        Declare(match);
    Announce(scored);
    MatchEvents::Get().onBookChanged.Call(match);
    SaveOrSettle();
}

void MatchFlow::Announce(const BallScored& ball)
{
    // The account handles the ball before any listener hears of it.
    if (MatchAccount* account = m_Play.FindAccount())
        account->OnBallScored(ball);
    MatchEvents::Get().onBallScored.Call(ball);
    if (ball.isOverComplete)
        MatchEvents::Get().onOverEnded.Call(ball.match);
}

void MatchFlow::Simulate(SimulationType type, ForcedResult forced)
{
    // Recording stops even if the simulation is then refused.
    m_Play.StopRecord();
    if (!m_Play.GetMatchInfo() || !GetIsInPlay() || GetStoppage() >= Stoppage::Rain)
        return;
    InningsData& innings     = GetMatch().GetInnings();
    const int    ballsBefore = innings.TeamBallsFaced;
    const auto   onScored    = [this](const BallScored& ball) {
        m_Play.GetMode().OnBallScored(GetMatch(), ball.outcome);
        Announce(ball);
    };
    CSimulator::Simulate(GetMatch(), type, Random::Play(), onScored, forced);
    // Adds only the balls of this run: from 30 faced before to 42 after, it adds 12.
    innings.ballsSimulated += innings.TeamBallsFaced - ballsBefore;
    ++GetMatch().numOfAutoplayDone;
    // Without a remembered card, RunStoppage may show the break that follows the simulated balls.
    m_ScoreCardEvent = ScoreCardEvent::kNone;
    SaveOrSettle();
    m_Play.SetGamePaused(false, true);
    SkipToNextBall(false, false);
}

bool MatchFlow::GetIsSaved() const
{
    return GetFeatures().isSaved && !m_Play.isPlayedByComputer && !m_Settlement;
}

void MatchFlow::Save() const
{
    MatchAccount* account = m_Play.FindAccount();
    if (!account || !GetIsSaved())
        return;
    SaveMatch(GetMatch());
    account->OnMatchSaved();
}

// Stores the ended ball with the match, so that RunOpening can score it on resuming. It is removed
// from the live match straight after, or later saves would carry a ball that has already been
// scored.
void MatchFlow::SaveWithBall() const
{
    if (!m_Play.GetMatchInfo() || !GetIsSaved())
        return;
    const ReplayData& record = m_Play.GetRecorder().GetRecord();
    GetMatch().unscoredBall  = UnscoredBall{ record.values, record.entries, m_Play.GetBallOutcome() };
    Save();
    GetMatch().unscoredBall.reset();
}

void MatchFlow::SaveOrSettle()
{
    // Saving comes first, because GetIsSaved is false once there is a settlement.
    Save();
    if (m_Settlement || GetStoppage() != Stoppage::Match)
        return;

    MatchAccount* account = m_Play.FindAccount();
    // Without an account the result is only judged. Either way m_Settlement is set before the
    // listeners are told, so a nested call returns early.
    m_Settlement          = account ? account->Settle(GetMatch(), m_Play.GetMode()) : JudgeMatch(GetMatch(), m_Play.GetMode());
    MatchEvents::Get().onMatchEnded.Call(*m_Settlement);
    EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);
}

// Uses m_IsFollowOn, which RunInningsEnd presets and OnFollowOn may replace while the summary is
// shown.
void MatchFlow::ChangeInnings()
{
    ::ChangeInnings(GetMatch(), m_IsFollowOn, Random::Play());
    m_Interludes           = {};
    // A field change from the last innings would otherwise be taken up by the next RunInterludes.
    m_Play.hasFieldChanged = false;
    if (PresetFieldingArrangement* field = m_Play.GetPresetFieldingArrangement())
        field->SetDefaultFielding();

    if (GetMatch().laws.isTest)  // in Tests they are counted for each innings
        GetMatch().revives = 0;

    if (MatchAccount* account = MatchAccount::Find())
        account->OnInningsChanged(GetMatch().GetIsUserBatting(), GetIsSaved());
}

void MatchFlow::LeaveMatch()
{
    // Speeds changed during the match must not carry over into the next scene.
    GameSpeed::Get().SetPlaybackSpeed(1);
    GameSpeed::Get().SetTimeScale(1);
    if (MatchAccount* account = MatchAccount::Find())
        account->Leave(m_Play.GetMode().GetSceneAfterMatch(), m_Settlement && !m_Play.isPlayedByComputer);
}

void MatchFlow::TakeCommands()
{
    CommandQueue& commands = m_Play.GetCommands();
    commands.SetHandler<SelectBatsmanCommand>([this](const auto& command) { return OnSelectBatsman(command); });
    commands.SetHandler<SelectBowlerCommand>([this](const auto& command) { return OnSelectBowler(command); });
    commands.SetHandler<DeclareCommand>([this](const auto& command) { return OnDeclare(command); });
    commands.SetHandler<FollowOnCommand>([this](const auto& command) { return OnFollowOn(command); });
}

bool MatchFlow::OnSelectBatsman(const SelectBatsmanCommand& command)
{
    MatchInfo* match = m_Play.GetMatchInfo();
    if (!match || match->isBatsmanSelected || GetStoppage() >= Stoppage::Rain)
        return false;
    const BattingOrder& order = match->GetBattingOrder(match->currentInningsIndex);
    // Only places from the current index onwards count: with index 3, a place found at 0 to 2 of
    // the order is refused.
    if (std::find(order.begin() + match->currentBattingOrderIndex, order.end(), command.place) == order.end())
        return false;
    BringInBatsman(*match, command.place);
    return true;
}

bool MatchFlow::OnSelectBowler(const SelectBowlerCommand& command)
{
    MatchInfo* match = m_Play.GetMatchInfo();
    if (!match || match->isBowlerSelected || GetStoppage() >= Stoppage::Rain)
        return false;
    EnsureBowlerToChoose(*match);  // as on the device where the player has chosen
    // The place must be among the candidates and carry no refusal.
    const bool isAllowed = std::ranges::any_of(GetBowlerCandidates(*match), [&](const BowlerCandidate& candidate) {
        return candidate.place == command.place && candidate.refusal == BowlerCandidate::Refusal::None;
    });
    if (!isAllowed)
        return false;
    BringOnBowler(*match, command.place);
    match->lastSelectedBowlerID = match->GetCurrentBowler()->ID;
    return true;
}

bool MatchFlow::OnDeclare(const DeclareCommand&)
{
    m_Play.StopRecord();
    MatchInfo* match = m_Play.GetMatchInfo();
    if (!match || !GetIsInPlay() || !CanDeclare(*match) || isInningsCompleted(*match))
        return false;
    // The umpire may still signal the runs for which the captain has waited.
    if (m_IsScoreDue && !m_IsBallCancelled)
    {
        // A ball still waiting for its score is settled and scored before the declaration, since
        // SkipToNextBall(false, false) below won't score it.
        SettleAppeal(m_Play.GetBallOutcome());
        Score();
    }
    // Score may have completed the innings, by a wicket or by a declaration of its own, so this is
    // checked again.
    if (!isInningsCompleted(*match))
        Declare(*match);
    SaveOrSettle();
    m_Play.SetGamePaused(false, true);
    SkipToNextBall(false, false);
    return true;
}

bool MatchFlow::OnFollowOn(const FollowOnCommand& command)
{
    if (!m_Play.GetMatchInfo() || !CanEnforceFollowOn(GetMatch()))
        return false;
    m_IsFollowOn = command.isEnforced;
    return true;
}
