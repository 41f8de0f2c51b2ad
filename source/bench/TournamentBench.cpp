/*
 * Measures two heavy moments of a tournament: the end of the user's matches with the save, and the
 * scrolling of the fixture list. LargestTournament builds the common state, which is an engine
 * with a temporary data folder, a GameManager, the loaded tables and a started tournament. The
 * benchmarks then work through the same singletons as the game, so that object must live as long
 * as they run.
 */
#include "bench/ProgramFolder.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/script/Script.h"
#include "engine/ui/LongList.h"
#include "engine/ui/ScrollView.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Tournaments.h"
#include "user/manager/GameManager.h"

#include <benchmark/benchmark.h>

namespace
{
// A player in the league with the most fixtures, 76.
class LargestTournament
{
public:
    LargestTournament()
        : m_Engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = m_Folder.GetPath() })
    {
        // The manager exists and has had a frame before the tables load and the tournament is set
        // up.
        GameObject::Create("Manager").Add<GameManager>();
        m_Engine.RunFrame();
        if (!GameDataReader::Instance().LoadData())
            return;
        Tournaments::Instance().setTournamentType(TournamentType::IPL_2013);
        // A reference into the tournament's own state: team and overs are set in place, and must
        // be set before startTournament is called.
        TournamentPrefs& run         = *Tournaments::Instance().GetRun();
        run.userTeam                 = run.teamsInTournament.front();
        run.tournamentSettings.overs = 20;
        Tournaments::Instance().startTournament();
    }

    Engine& GetEngine() { return m_Engine; }

    // Records a defeat in the user's next fixture without playing it. Teams and fixture come from
    // the current run, so repeated calls work through the user's matches in order.
    void LoseNextMatch()
    {
        const TournamentPrefs&          run  = GetShownRun();
        // value() throws if the user has no fixture left, so there must be no more calls than
        // matches.
        const TournamentFactory::Match& next = run.fixtures[TournamentFactory::FindUserFixture(run).value()];
        MatchInfo                       match;
        match.userTeam       = run.userTeam;
        match.opponentTeam   = GetOpponent(next, run.userTeam);
        // 120 balls are the full 20 overs that the constructor sets. The user makes 100 and the
        // opponent 200, which agrees with the verdict below.
        match.inningsData[0] = { .teamId_Batting = match.userTeam, .TotalRuns = 100, .TeamBallsFaced = 120 };
        match.inningsData[1] = { .teamId_Batting = match.opponentTeam, .TotalRuns = 200, .TeamBallsFaced = 120 };
        Tournaments::Instance().RecordMatch(match, { Verdict::WonByWickets, match.opponentTeam, 5 });
    }

private:
    // Declared before the engine, whose initialiser asks for its path. Members are destroyed in
    // reverse order, so the engine also goes before its folder.
    TemporaryFolder m_Folder;
    Engine          m_Engine;
};

// After the player's last match, the game simulates all remaining ones, up to the final, and saves.
void SettleLastMatch(benchmark::State& state)
{
    // The loop below loses matches 1 to 15, untimed; the 16th is the one that is measured.
    constexpr int     Matches = 16;
    LargestTournament tournament;
    for (int match = 1; match < Matches; ++match)
        tournament.LoseNextMatch();
    // A copy, not a reference: each timed pass finishes the tournament, and the next pass needs
    // the unfinished one back.
    const TournamentProgressionData before = Tournaments::Instance().GetCurrent();
    for (auto _ : state)
    {
        // Putting the old state back isn't part of what is measured.
        state.PauseTiming();
        Tournaments::Instance().GetCurrent() = before;
        state.ResumeTiming();
        tournament.LoseNextMatch();
        // Inside the timed part, so that the result includes the save and no save is still under
        // way when the state is put back.
        GamePrefsManager::Instance().WaitUntilSaved();
    }
    // Shows that the last pass really reached the end; otherwise the time would be that of an
    // ordinary match.
    if (!Tournaments::Instance().GetCurrent().isTournamentFinished)
        state.SkipWithError("The tournament didn't end.");
    state.SetLabel("50 ms");
}
BENCHMARK(SettleLastMatch)->Name("end of the largest tournament, with its save")->Unit(benchmark::kMillisecond);

void ScrollFixtures(benchmark::State& state)
{
    LargestTournament tournament;
    // Opens the list through the same taps as a player. A result that converts to true means the
    // script failed.
    if (RunScript("scene UI_TournamentMenuScene\ntap ResumeButton\ntap FixturesButton\nwait MatchCountText", "."))
        return state.SkipWithError("The fixtures didn't open.");
    // The list and its scroll view are components of the same object.
    ScrollView& view  = *GameObject::FindFirst<LongList>()->GetComponent<ScrollView>();
    float       place = 0;
    for (auto _ : state)
    {
        // Moves a hundredth of the way in each frame, so about 100 frames cross the list before it
        // wraps to the other end.
        place = std::fmod(place + 0.01f, 1.0f);
        view.SetPosition({ 0, place });
        tournament.GetEngine().RunFrame(0.016);
    }
    state.SetLabel("16 ms");
}
BENCHMARK(ScrollFixtures)->Name("76 fixtures that are thrown, a frame")->Unit(benchmark::kMillisecond);
}
