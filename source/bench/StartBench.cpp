#include "bench/ProgramFolder.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/Scenes.h"
#include "frontend/menu/MainMenuStateMachine.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <fmt/format.h>

namespace
{
// The real time from the command to a usable home screen, for a player who has played before.
void StartToMenu(benchmark::State& state)
{
    const TemporaryFolder       folder;
    const std::filesystem::path game = GetProgramFolder() / "ArdentiaCricket";

    const auto play = [&](const char* name, const char* text, const char* options = "") {
        return WriteFile(folder / name, text) &&
               std::system(fmt::format("{} --offscreen --data {} --script {} {} 2> /dev/null", game.string(),
                                       (folder / "data").string(), (folder / name).string(), options)
                               .c_str()) == 0;
    };
    // Plays a new player's lessons until the legend's first innings. After that, the game starts in the menu.
    constexpr const char* FirstSteps = R"(
tap Agree
wait Skip 60
tap Skip
tap LEGEND
tap "Check it out!"
wait 1
tap Era1
tap Play
wait "174/6" 60
watch yes
tap Play
wait TapToContinue 60
tap PauseButton
tap Exit
tap Yes
wait Innings1 20
key Escape
wait Era1
wait 0.5
key Escape
wait ClaimDaily 20
tap ClaimDaily)";
    if (!play("first.script", FirstSteps, "--fast"))
        return state.SkipWithError("the first match does not lead to the menu");
    if (!play("offer.script", "until QuickMatch RemindLater"))
        return state.SkipWithError("the offer that greets him now and then does not go");
    for (auto _ : state)
        if (!play("start.script", "wait QuickMatch"))
            return state.SkipWithError("the menu does not open");
    state.SetLabel("2000 ms");
}
BENCHMARK(StartToMenu)->Name("start to the main menu")->UseRealTime();

// The longest frame while the menu changes its screen, without drawing. A long one is visible as a jerk.
void SwitchScreens(benchmark::State& state)
{
    const TemporaryFolder folder;
    Engine                engine({ .resourceFolders = { GetProgramFolder() / "resources" }, .dataFolder = folder.GetPath() });
    Scenes::Get().Load("Main_Menu");
    const auto runSecond = [&engine] {
        std::chrono::duration<double> longest{ 0 };
        for (int frame = 0; frame < 60; ++frame)
        {
            const auto before = std::chrono::steady_clock::now();
            engine.RunFrame(1.0 / 60);
            longest = std::max<std::chrono::duration<double>>(longest, std::chrono::steady_clock::now() - before);
        }
        return longest.count();
    };
    runSecond();

    bool isHome = true;
    for (auto _ : state)
    {
        isHome = !isHome;
        Orvel::UI::MainMenuStateMachine::Instance()->Open(isHome ? "HomePanelView" : "SettingView");
        state.SetIterationTime(runSecond());
    }
    state.SetLabel("16 ms");
}
BENCHMARK(SwitchScreens)->Name("longest frame of a change of screens")->UseManualTime()->Unit(benchmark::kMillisecond);
}
