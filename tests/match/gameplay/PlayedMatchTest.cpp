#include "core/events/EventManager.h"
#include "engine/Log.h"
#include "engine/app/Engine.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/manager/GameManager.h"
#include "tests/BakedResources.h"
#include "tests/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace
{
struct End
{
    bool hasCome = false;
    void OnEnd() { hasCome = true; }
};

// An innings of limited overs ends with its balls, its wickets, or the runs that win.
void ExpectLawful(const MatchInfo& match, int innings, int target)
{
    const InningsData& book  = match.inningsData[static_cast<std::size_t>(innings)];
    const int          balls = (innings < 2 ? match.laws.overs : 1) * BallsPerOver;
    const int          most  = innings < 2 ? 10 : SuperOverWickets;
    EXPECT_LE(book.TeamBallsFaced, balls);
    EXPECT_LE(book.TeamWickets, most);
    EXPECT_TRUE(book.TeamBallsFaced == balls || book.TeamWickets == most || (target >= 0 && book.TotalRuns > target));

    int runs  = book.Extras;
    int faced = 0;
    for (const BatsmanStats& batsman : match.GetBatsmen(innings))
    {
        runs += batsman.runScored;
        faced += batsman.ballFaced;
    }
    EXPECT_EQ(runs, book.TotalRuns);
    EXPECT_GE(faced, book.TeamBallsFaced);
}
}

// Bowlers bowl, batsmen bat and run, fielders field: nothing is made up, and nobody has to end a ball for them.
TEST(PlayedMatch, ComputerAgainstComputerEndsWithALawfulResult)
{
    for (const std::uint64_t seed : { 1, 2, 3 })
    {
        SCOPED_TRACE(seed);
        const TemporaryFolder folder;
        Engine                engine(
                           { .resourceFolders = { GetBakedResources() }, .dataFolder = folder.GetPath(), .seed = seed, .frameSeconds = 0.1 });
        GameManager::_IsInitialized = false;
        Log::SetListener([](Log::Level level, std::string_view message) {
            if (level == Log::Level::Error)
                ADD_FAILURE() << message;
        });
        End end;
        EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &end, &End::OnEnd);

        Scenes::Get().Load("ComputerMatch");
        constexpr int LongestMatch = 12000;  // frames: twenty minutes
        for (int frame = 0; frame < LongestMatch && !end.hasCome; ++frame)
            engine.RunFrame();
        EventManager::StopListening(GameEvents::ON_MATCH_ENDED, &end, &End::OnEnd);
        Log::SetListener({});
        ASSERT_TRUE(end.hasCome);

        const MatchInfo&  match  = *GamePlayController::Instance()->GetMatchInfo();
        const FinalResult result = GetFinalResult(match);
        EXPECT_NE(result.verdict, Verdict::Undecided);
        for (int innings = 0; innings <= match.currentInningsIndex; ++innings)
            ExpectLawful(match, innings,
                         innings % 2 == 0 ? -1 : match.inningsData[static_cast<std::size_t>(innings - 1)].TotalRuns);
        const int first = match.inningsData[0].TotalRuns, second = match.inningsData[1].TotalRuns;
        EXPECT_TRUE(first == second || result.winner == match.inningsData[first > second ? 0 : 1].teamId_Batting);
    }
}
