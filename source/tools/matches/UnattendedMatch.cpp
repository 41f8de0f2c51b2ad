/*
 * Plays a match from a seed without presentation, and reports its balls, result and problems.
 * PlayUnattendedMatch creates an engine of its own, lets OpenUnattendedMatch load the scene and
 * wait for the first bowler, then runs frames until the match is settled or no ball has been
 * scored for too long. Rows are written by a handler of the scored ball, while errors reach the
 * report through the log's listener. If asked, CheckReplays adds itself to the match's events and
 * stages, and its findings arrive as logged errors too.
 */
#include "tools/matches/UnattendedMatch.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/BallReport.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT_ENUM(Extra, None, Wide, NoBall, Bye)
REFLECT_ENUM(WayOut, None, Caught, Bowled, LegBefore, RunOut, Stumped)

REFLECT(DeliveryRow)
{
    FIELD(innings);
    FIELD(over);
    FIELD(batsman);
    FIELD(isSpin);
    FIELD(bat);
    FIELD(total);
    FIELD(extra);
    FIELD(out);
    FIELD(isUsersInnings);
    FIELD(stroke);
    FIELD(degrees);
}

REFLECT(MatchReport)
{
    FIELD(deliveries);
    FIELD(result);
    FIELD(problems);
    FIELD(gameSeconds);
    FIELD(hasUserWon);
}

namespace
{
// One simulation step is thus 0.008 s.
constexpr double UnattendedFrameSeconds = 0.08;  // ten simulation steps; results don't depend on it
constexpr double LongestWaitForBall     = 120;   // seconds
constexpr int    MostFramesToOpen       = 100;

// A wide or no-ball goes first, even if runs were added. Otherwise, runs that didn't come off the
// bat make a bye: 4 in all with 0 off the bat is a Bye, 4 and 4 is None.
Extra GetExtra(const BallScored& ball)
{
    if (ball.outcome.isWideBall)
        return Extra::Wide;
    if (ball.outcome.isNoBall)
        return Extra::NoBall;
    return ball.runsInAll > ball.runsOffBat ? Extra::Bye : Extra::None;
}

// A ball counts as a wicket only if its event has a rule and somebody was dismissed. Ways without
// a case of their own are reported as Caught.
WayOut GetWayOut(const BallScored& ball)
{
    const DismissalRule* rule = FindDismissal(ball.outcome.outEvent);
    if (!rule || ball.dismissedId < 0)
        return WayOut::None;
    switch (rule->inTheBook)
    {
    case BattingStatus::kBowled: return WayOut::Bowled;
    case BattingStatus::kLBW: return WayOut::LegBefore;
    case BattingStatus::kRunOut: return WayOut::RunOut;
    case BattingStatus::kStumped: return WayOut::Stumped;
    default: return WayOut::Caught;
    }
}

std::string DescribeStroke(const Ball& ball)
{
    const auto* shot = GameDataReader::Instance().GetBatsmanShotData(ball.GetCurrentShotIndex());
    if (!ball.GetHasHitBat() || !shot)
        return {};
    return ball.isInsideOrOutSideEdge() ? "Edge" : ToText(shot->shotType) + " " + ToText(ball.GetShotTiming());
}

// The angle is mirrored for left-handers, so that the leg side is the same for both: 270 becomes
// 90. Zero stays zero instead of becoming 360. A ball that missed the bat also gives 0, so read
// this together with the stroke.
int GetStrokeDegrees(const Ball& ball)
{
    const float degrees = ball.GetHasHitBat() ? ball.getShotAngle() : 0;
    return static_cast<int>(ball.GetStrikerHand() == Defines::BatsmanHand::kLeftHand && degrees > 0 ? 360 - degrees : degrees);
}

// Compares each replay with its live ball in two ways: how and when the ball died, and whether the
// book is still the same. The handler of the dead ball runs for both, and uses GetIsReplay to tell
// whether to remember or to compare.
void CheckReplays(GamePlayController& play)
{
    struct Check
    {
        BallOutcome live;
        double      seconds = 0;  // when the live ball died
        std::string book;
    };
    // Shared by the three handlers, which are called long after this function has returned.
    const auto check = std::make_shared<Check>();
    MatchEvents::Get().onBallDead.Add(play, [&play, check](const BallOutcome& ball) {
        // A replay that is only a step late still ends differently when a run is completed at the moment of a catch.
        constexpr double Rounding = 0.0005;

        // Time in the record, compared within 0.0005 s. That is a sixteenth of a step, so a replay
        // that is one step late is noticed.
        const double seconds = play.GetRecorder().GetSeconds();
        if (!play.GetIsReplay())
        {
            check->live    = ball;
            check->seconds = seconds;
        }
        else if (const MatchInfo& match = *play.GetMatchInfo();
                 ball != check->live || std::abs(seconds - check->seconds) > Rounding)
            Log::Error(fmt::format("A replay differs. Live: {}, dead after {:.4f} s. Replayed: {}, after {:.4f} s.",
                                   DescribeBall(match, check->live), check->seconds, DescribeBall(match, ball), seconds));
    });
    // Keeps the book before the replay and passes `resume` on, so that the match waits until the
    // record has been played. The next stage compares, and must therefore be added after this one.
    play.GetStages().Add(Stage::Show, play, [&play, check](Resume resume) {
        check->book = WriteJson<InGameDataPrefs>(*play.GetMatchInfo());
        play.PlayRecord(play.GetFlow().GetLastBall(), resume);
    });
    play.GetStages().Add(Stage::Show, play, [&play, check](Resume resume) {
        if (check->book != WriteJson<InGameDataPrefs>(*play.GetMatchInfo()))
            Log::Error("A replay has changed the book.");
        resume();
    });
}

// The teams and the first innings depend on the seed alone: the user bats first with odd seeds,
// such as the default 1.
GameEntryPrefs MakeEntry(const MatchOrder& order)
{
    Random random(order.seed);
    const auto [userTeam, opponentTeam] = DrawTeams(random);
    return { .userTeam      = userTeam,
             .opponentTeam  = opponentTeam,
             .matchSettings = MatchSettings{ .overs              = order.overs,
                                             .difficulty         = order.difficulty,
                                             .difficulty_batting = order.difficulty,
                                             .difficulty_bowling = order.difficulty },
             .isUserBatting = order.seed % 2 == 1 };
}
}

// Shuffles the suitable teams and takes the first two, so a team never meets itself. at() throws
// if there are fewer than two.
std::pair<int, int> DrawTeams(Random& random)
{
    std::vector<int> teams;
    for (const TeamInfo& team : GameManager::Instance()->GetTeams())
        if (team.isTestEligible())
            teams.push_back(team.m_TeamID);
    random.Shuffle(std::span(teams));
    return { teams.at(0), teams.at(1) };
}

std::string DescribeResult(const Settlement& settlement)
{
    const TeamInfo* winner = GameManager::Instance()->GetTeamInfo(settlement.result.winner);
    // Without a winning team, the name stays empty.
    return ToText(settlement.result, winner ? winner->m_DisplayName : std::string());
}

void OpenUnattendedMatch(Engine& engine, const MatchOrder& order)
{
    GameManager& game = GameObject::Create("GameManager").Add<GameManager>();
    engine.RunFrame(0);
    game.SetMatchType(order.isTest ? Defines::MatchType::TEST_MATCH : Defines::MatchType::NORMAL);
    game.ActiveMemoryTier = MemoryTier::MemoryTier2;  // loads the smaller ground, which is faster
    game.SetMatchEntry(MakeEntry(order));

    Scenes::Get().Load("ComputerMatch");
    // Runs without game time, so that the match always begins at the same step, however long loading takes.
    for (int frame = 0; frame < MostFramesToOpen; ++frame)
    {
        // The controller appears some frames after loading begins, and the bowler is chosen later
        // still. The presenters are cleared in each frame until then, and what the order asks for
        // is added once, just before returning. After the last frame this gives up without an
        // error.
        engine.RunFrame(0);
        GamePlayController* play = GamePlayController::Instance();
        if (!play)
            continue;
        play->GetPresenters() = {};  // without presentation
        if (!play->GetMatchInfo() || !play->GetMatchInfo()->isBowlerSelected)
            continue;
        if (order.checksReplays)
            CheckReplays(*play);
        if (order.person)
            HandOverTo(*order.person, *play);
        return;
    }
}

MatchReport PlayUnattendedMatch(const MatchOrder& order, const std::filesystem::path& resources)
{
    MatchReport report;
    // The listener writes into the local report, so it is removed before the report is returned.
    // It is set before the engine exists, and so also hears errors from loading.
    Log::SetListener([&report](Log::Level level, std::string_view message) {
        if (level == Log::Level::Error)
            report.problems.emplace_back(message);
    });
    // Declared before the engine and so destroyed after it: the engine's data folder exists as
    // long as the engine does.
    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { resources }, .dataFolder = folder.GetPath(), .seed = order.seed });
    OpenUnattendedMatch(engine, order);

    GamePlayController* play         = GamePlayController::Instance();
    double              lastBallTime = 0;
    if (play)
        MatchEvents::Get().onBallScored.Add(*play, [&](const BallScored& ball) {
            // Each scored ball restarts the waiting time, even one that isn't booked and gets no
            // row.
            lastBallTime = Clock::Get().GetRealSeconds();
            if (ball.outcome.GetIsBooked())
                report.deliveries.push_back(
                    { ball.match.currentInningsIndex, ball.over, ball.strikerId, ball.match.GetCurrentBowler()->GetIsSpinner(),
                      ball.runsOffBat, ball.runsInAll, GetExtra(ball), GetWayOut(ball), ball.match.GetIsUserBatting(),
                      DescribeStroke(*play->GetBallController()), GetStrokeDegrees(*play->GetBallController()) });
        });
    // Without a controller the loop is skipped, and the missing settlement is reported below as a
    // hang after 0 deliveries.
    while (play && !play->GetFlow().GetSettlement() && Clock::Get().GetRealSeconds() - lastBallTime < LongestWaitForBall)
        engine.RunFrame(UnattendedFrameSeconds);

    report.gameSeconds = Clock::Get().GetRealSeconds();
    if (const Settlement* settlement = play ? play->GetFlow().GetSettlement() : nullptr)
    {
        report.result     = DescribeResult(*settlement);
        report.hasUserWon = settlement->result.winner == GameManager::Instance()->GetMatchEntry().userTeam;
    }
    else
        report.problems.push_back(fmt::format("The match hangs after {} deliveries.", report.deliveries.size()));
    Log::SetListener({});
    return report;
}
