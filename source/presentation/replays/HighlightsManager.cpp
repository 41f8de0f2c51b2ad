/*
 * Records the highlights of a match and plays them back, in the same gameplay scene. For playback,
 * RunHighlights stores the choice and loads the scene; OnStart takes it and starts
 * StartHighlights, which shows one replay after another and then exits. In any other match,
 * OnStart subscribes to the match events instead: balls worth a replay are collected and saved as
 * they happen, and the whole set is saved when the match ends.
 */
#include "presentation/replays/HighlightsManager.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "data/tables/TeamInfo.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/replays/ReplayChoice.h"
#include "presentation/replays/ReplayManager.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(HighlightsManager)
{
    HookOrder(-3);  // before the match is made
    FIELD(m_HighlightsPanel);
    FIELD(m_ClipCount);
    FIELD(m_Players);
    FIELD(m_Situation);
    METHOD(OnHighlightsSkipClicked);
    METHOD(Exit);
}

namespace
{
// In English, because it is saved, and sent to friends.
std::string DescribeResult(const Settlement& settlement, Defines::GameMode mode)
{
    if (mode == Defines::GameMode::CHALLENGE_MODE)  // in challenges the objectives decide, not the score
        return settlement.userResult == MatchResult::Won ? "CHALLENGE COMPLETED" : "CHALLENGE FAILED";
    // A legend's innings is lost with the scores level, too.
    if (settlement.result.verdict == Verdict::WonByRuns && settlement.result.margin == 0)
        return ToText({ Verdict::Tied }, "");
    // Without a winner, as in a tie, the text is made with an empty name.
    const std::optional<TeamInfo> winner = FindTeam(settlement.result.winner);
    return ToText(settlement.result, winner ? Utf8::ToUpper(winner->m_DisplayName) : "");
}
}

void HighlightsManager::RunHighlights(HighlightsData highlights)
{
    GameManager&              game    = *GameManager::Instance();
    // The IDs count from 1 and the table from 0, so match 5 asks for entry 4. A null answer means
    // that these highlights are not from a legend's match.
    const LegendaryMatchInfo* legends = GameDataReader::Instance().GetLegendaryMatchInfo(highlights.legendaryMatchID - 1);
    // Any other match is shown as a quick one, so that no tournament takes it for one of its own.
    game.SetMatchKind({ .gameMode         = legends ? Defines::GameMode::LEGEND_MODE : Defines::GameMode::QUICK_MATCH,
                        .matchType        = highlights.matchType,
                        .legendaryMatchID = legends ? highlights.legendaryMatchID : -1 });
    if (legends)
        game.SetElvaneModelType(legends->elvaneModelType);
    game.LoadEntryPrefsFromHighlights(highlights.gameEntryPrefs);
    // The highlights are moved away here, so everything read from them has to come before.
    // `s_Chosen` carries them over the loading of the scene to OnStart.
    s_Chosen = std::move(highlights);
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

void HighlightsManager::OnStart()
{
    GamePlayController*           play   = GamePlayController::Instance();
    const GameManager*            game   = GameManager::Instance();
    // Taking the choice also clears it, so the next match in this scene doesn't show the same
    // highlights again. This happens before the early return.
    std::optional<HighlightsData> chosen = std::exchange(s_Chosen, {});
    if (!play || !game)
        return;
    if (chosen && game->GetMatchTerms().isHighlightMatch)
    {
        // This match is never saved or paid for, and doesn't get beyond this stage.
        constexpr int BeforeAll  = -100;
        m_Highlights             = std::move(*chosen);
        play->isPlayedByComputer = true;
        play->GetStages().Add(Stage::Entry, *this, [this](Resume) { m_Showing = StartRoutine(StartHighlights()); }, BeforeAll);
        return;
    }

    // Reached only when no highlights are shown, so a playback doesn't record itself.
    MatchEvents& events = MatchEvents::Get();
    events.onBallScored.Add(this, &HighlightsManager::saveReplayData);
    events.onMatchEnded.Add(this, &HighlightsManager::OnMatchEnded);
    events.onMatchBegun.Add(this, &HighlightsManager::OnMatchBegun);
    events.onInningsRestart.Add(this, &HighlightsManager::OnInningsRestart);
}

// Loads the highlights that a resumed match already has.
void HighlightsManager::OnMatchBegun(const MatchInfo& match)
{
    // A new match starts without balls, so files left by an earlier one are removed before the
    // first is saved.
    if (!GamePlayController::Instance()->GetIsResumed())
        return DeleteCollectedBalls();
    m_Highlights.replayData = LoadCollectedBalls(match.startTicks);
}

void HighlightsManager::OnInningsRestart(const MatchInfo& match)
{
    std::vector<HighlightBall>& balls = m_Highlights.replayData;
    // The restarted innings will be played again, so its balls go, while those of other innings
    // stay.
    std::erase_if(balls, [&](const HighlightBall& ball) { return ball.book.currentInningsIndex == match.currentInningsIndex; });
    // The old files must be deleted before the remaining balls are saved, or the new files would
    // go with them. If 4 of 6 balls remain, they are written as files 0 to 3, which keeps the
    // numbering free of gaps.
    DeleteCollectedBalls();
    int file = 0;
    for (HighlightBall& ball : balls)
    {
        ball.file = file++;
        SaveCollectedBall(ball);
    }
}

void HighlightsManager::saveReplayData(const BallScored& ball)
{
    const ReplayData& record = GamePlayController::Instance()->GetFlow().GetLastBall();
    // Simulated balls, records without a book and outcomes without a transition are left out.
    // StartHighlights asks the same function for the transition of each clip, so a recorded ball
    // has one.
    if (ball.isSimulated || !record.book || ChooseReplayTransition(ball.outcome) == TransitionId::None)
        return;
    m_Highlights.AddData(ToHighlightBall(record));
    // AddData puts the new ball last and gives it its file number, so this writes just that ball,
    // over a dropped one's file if there was one.
    SaveCollectedBall(m_Highlights.replayData.back());
}

void HighlightsManager::OnMatchEnded(const Settlement& settlement)
{
    GameManager& game = *GameManager::Instance();
    // Comes before the early return, so the files also go when nothing is saved. The balls
    // themselves are still in memory for SaveHighlights.
    DeleteCollectedBalls();
    if (m_Highlights.replayData.empty() || !game.IsSinglePlayer())
        return;
    // The match of a scenario has other sides than those the player last chose, so they are taken from the record.
    const InGameDataPrefs& book              = m_Highlights.replayData.back().book;
    // Copies all settings first; the two sides are then replaced, so this order matters.
    m_Highlights.gameEntryPrefs              = game.GetGameEntryPrefObj();
    m_Highlights.gameEntryPrefs.userTeam     = book.userTeam;
    m_Highlights.gameEntryPrefs.opponentTeam = book.opponentTeam;
    m_Highlights.matchType                   = game.GetMatchType();
    if (game.GetGameMode() == Defines::GameMode::LEGEND_MODE)
        m_Highlights.legendaryMatchID = game.GetMatchKind().legendaryMatchID;
    SaveHighlights(m_Highlights, DescribeResult(settlement, game.GetGameMode()));
}

Routine HighlightsManager::StartHighlights()
{
    ReplayManager& replay = ReplayManager::Instance();
    // The clips wait until the Details stage has run.
    co_await GamePlayController::Instance()->GetStages().Run(Stage::Details);
    GamePlayController::Instance()->GetVisibility().Hide(*this, Sight::ForFillUpCams);
    for (std::size_t index = 0; index < m_Highlights.replayData.size(); ++index)
    {
        // The record lives in the coroutine for the whole clip, so it remains valid during the
        // waits below.
        const ReplayData record = m_Highlights.replayData[index].ToRecord();
        const Resume     covered;
        TransitionController::showTransition(ChooseReplayTransition(record.outcome), covered);
        // The replay starts only once the transition covers the screen, which hides the jump to
        // the next ball.
        co_await WaitFor(covered, this);

        replay.startReplay(record, true);
        ShowCaption(record, index);
        SetShown(m_HighlightsPanel, true);
        // Ends when the replay is over or when stopReplay is called. That is how a skip leads to
        // the next clip, and after the last one to Exit.
        co_await Until([&] { return !replay.isReplay; });
    }
    Exit();
}

void HighlightsManager::ShowCaption(const ReplayData& record, std::size_t index) const
{
    const MatchInfo&   book    = *record.book;
    const InningsData& innings = book.GetInnings();
    // The index counts from 0 and the caption from 1: the first of 8 clips reads 1 / 8.
    SetWords(m_ClipCount, fmt::format("{} / {}", index + 1, m_Highlights.replayData.size()));
    // Bowler and striker must both exist; LoadHighlights drops the balls that lack either.
    m_Players.Get()->SetPlainText(book.GetCurrentBowler()->name + "  –  " + book.GetStriker()->name);
    // The overs are written as whole overs and balls: with six balls an over, 75 balls read 12.3.
    m_Situation.Get()->SetPlainText(fmt::format("{} {}-{}  ({}.{})", GetTeamAbbreviation(innings.teamId_Batting),
                                                innings.TotalRuns, innings.TeamWickets, innings.TeamBallsFaced / BallsPerOver,
                                                innings.TeamBallsFaced % BallsPerOver));
}

void HighlightsManager::OnFrame()
{
    // The panel appears with the first clip and is hidden by Exit, so keys have no effect before
    // or after the show.
    if (!m_HighlightsPanel.Get()->GetIsActive())
        return;
    const Input& input = Input::Get();
    if (input.GetWentDown(Key::Escape) || input.GetWentDown(PadButton::B))
        Exit();
    else if (input.GetConfirmWentDown())
        OnHighlightsSkipClicked();
}

void HighlightsManager::OnHighlightsSkipClicked()
{
    // Stops only the current clip; StartHighlights is still running and moves on to the next.
    ReplayManager::Instance().stopReplay();
}

void HighlightsManager::Exit()
{
    switchToHighlightsMenu = true;
    // The routine is stopped before the replay. In the other order it could take the end of the
    // replay for the end of a clip and start the next one.
    StopRoutine(m_Showing);
    SetShown(m_HighlightsPanel, false);
    ReplayManager::Instance().stopReplay();
    GamePlayController::Instance()->GetFlow().LeaveMatch();
}
