/*
 * Measures two parts of the multiplayer screens: a frame of scrolling through a long list of
 * cards, and opening the hub. Both benchmarks start an engine with a temporary data folder and let
 * a script create a user there before the timing begins. ScrollCards then fills the team and moves
 * the list itself, while OpenHub times a script that loads the scene again. A script that fails
 * ends its benchmark with an error.
 */
#include "bench/ProgramFolder.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/script/Script.h"
#include "engine/ui/LongList.h"
#include "engine/ui/ScrollView.h"

#include <benchmark/benchmark.h>

namespace
{
// Scrolls through the whole list of a team with this many cards, without drawing.
void ScrollCards(benchmark::State& state)
{
    constexpr int Frames = 120;

    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = folder.GetPath() });
    const std::string     walk = "scene UI_Multiplayer_Home\ntap START\ntap NameField\ntype Scrollers\ntap Create\n"
                                 "until TeamSelection NextButton 30\n";
    if (const std::optional<std::string> problem = RunScript(walk, folder.GetPath()))
        return state.SkipWithError(problem->c_str());
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    // Goes through the whole player list but stops adding once the model holds the wanted number.
    // A shorter list leaves the team with fewer cards.
    team.Change([&](RankedUserModel& model) {
        for (const RankedPlayerDatum& card : team.GetPlayerList())
            if (std::ssize(model.i_players) < state.range(0))
                model.Add(card.ID, card.CardType);
    });
    // With more cards than a team may have, the game opens their list first.
    const std::string list = "tap TeamSelection\nwait DiscardButton\nwait 1\n";
    if (const std::optional<std::string> problem = RunScript(list, folder.GetPath()))
        return state.SkipWithError(problem->c_str());

    ScrollView& view    = *GameObject::FindFirst<LongList>()->GetComponent<ScrollView>();
    int         frame   = 0;
    double      slowest = 0;
    for (auto _ : state)
    {
        // Runs from 120 down to 0 and up again: frame 0 gives 120, position 1; frame 120 gives 0;
        // frame 180 gives 60, position 0.5. The 240 iterations are exactly one such round.
        const int part = std::abs(frame++ % (2 * Frames) - Frames);  // there and back
        view.SetPosition({ 0, static_cast<float>(part) / Frames });
        const auto start = std::chrono::steady_clock::now();
        engine.RunFrame(0.016);
        // Kept apart from the measured time, which is an average over all frames and would hide a
        // single long one.
        slowest =
            std::max(slowest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    state.counters["slowest_ms"] = slowest;
    state.SetLabel("16 ms");
}
BENCHMARK(ScrollCards)->Name("a frame of scrolling 300 cards")->Arg(300)->Iterations(240)->Unit(benchmark::kMillisecond);

// With loading its scene, as after a match.
void OpenHub(benchmark::State& state)
{
    const TemporaryFolder folder;
    // Not used by name again, but it must live until the last script has run.
    const Engine          engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = folder.GetPath() });
    const std::string     scene = "scene UI_Multiplayer_Home\n";
    const std::string walk = scene + "tap START\ntap NameField\ntype Visitors\ntap Create\nuntil TeamSelection NextButton 30\n";
    if (const std::optional<std::string> problem = RunScript(walk, folder.GetPath()))
        return state.SkipWithError(problem->c_str());
    // The timed script neither taps START nor enters a name, because the walk above has done both.
    // Only loading the scene and waiting for its button are left.
    for (auto _ : state)
        if (const std::optional<std::string> problem = RunScript(scene + "wait TeamSelection\n", folder.GetPath()))
            return state.SkipWithError(problem->c_str());
    state.SetLabel("500 ms");
}
BENCHMARK(OpenHub)->Name("opening the multiplayer hub")->Iterations(10)->Unit(benchmark::kMillisecond);
}
