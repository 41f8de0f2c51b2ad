/*
 * Checks that the game's memory doesn't keep growing over a long session in one engine. Each
 * evening visits the scenes of a list with a Monkey acting in every frame, plays a match to its
 * end, returns to the main menu and measures the heap there. Measuring in the same scene each time
 * makes the numbers comparable.
 */
#include "tools/monkey/Evenings.h"

#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "tools/monkey/Monkey.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>
#include <malloc.h>

namespace
{
constexpr double EveningFrameSeconds = 0.05;
// With 400 MB after the first evening, up to 412 MB pass after the last.
constexpr double MostGrowth          = 1.03;
constexpr int    FramesOfAVisit      = 200;
// 72000 frames of 0.05 s are an hour of game time.
constexpr int    MostFramesOfAMatch  = 20 * 60 * 60;

constexpr const char* Visits[] = { "UI_MenuScreens",
                                   "UI_TournamentMenuScene",
                                   "UI_ChallengeMode",
                                   "Auction",
                                   "Quiz",
                                   "Museum_Day",
                                   "Mode_Nets",
                                   "RoundtableSceneCopy",
                                   "Mode_Gameplay",
                                   "UI_Multiplayer_Home",
                                   "PreMatchPressConf" };

// What the game holds. The memory of the process also counts what was freed in between, whose amount is random.
double GetMegabytes()
{
    // Adds large blocks, which malloc maps separately, to those in use in its arenas.
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / (1 << 20);
}

void GoTo(Engine& engine, const char* scene)
{
    for (const std::shared_ptr<SceneLoad> load = Scenes::Get().Load(scene); !load->GetIsDone();)
        engine.RunFrame();
}

// Gives background loading time to finish.
void LetSettle(Engine& engine)
{
    for (int frame = 0; frame < FramesOfAVisit; ++frame)
        engine.RunFrame();
}

// True only if the match is settled. False if its controller is gone or the frames run out.
bool PlayMatch(Engine& engine)
{
    GameManager::Instance()->Reset();
    GameManager::Instance()->SetUpQuickMatch();
    GoTo(engine, "ComputerBroadcast");
    for (int frame = 0; frame < MostFramesOfAMatch; ++frame)
    {
        engine.RunFrame();
        const GamePlayController* play = GamePlayController::Instance();
        if (!play || play->GetFlow().GetSettlement())
            return play != nullptr;
    }
    return false;
}
}

bool PlayEvenings(int count, const std::filesystem::path& resources)
{
    const TemporaryFolder folder;
    Engine engine({ .resourceFolders = { resources }, .dataFolder = folder.GetPath(), .frameSeconds = EveningFrameSeconds });
    GameObject::Create("GameManager").Add<GameManager>();
    engine.RunFrame();
    if (!GameDataReader::Instance().LoadData())
        return false;

    GoTo(engine, "Main_Menu");
    double first = 0, last = 0;
    for (int evening = 1; evening <= count; ++evening)
    {
        for (const char* scene : Visits)
        {
            GoTo(engine, scene);
            Monkey monkey(1, "");
            for (int frame = 0; frame < FramesOfAVisit; ++frame)
            {
                monkey.Act();
                engine.RunFrame();
            }
        }
        if (!PlayMatch(engine))
        {
            fmt::print(stderr, "Evening {}: the match didn't end.\n", evening);
            return false;
        }
        GoTo(engine, "Main_Menu");
        LetSettle(engine);
        last  = GetMegabytes();
        // The first evening sets the measure, so what is loaded once and kept doesn't count as
        // growth. It takes at least two evenings to find any.
        first = evening == 1 ? last : first;
        fmt::print("Evening {}: {:.0f} MB\n", evening, last);
        std::fflush(stdout);
    }
    if (last > first * MostGrowth)
        fmt::print(stderr, "The game has grown from {:.0f} to {:.0f} MB.\n", first, last);
    return last <= first * MostGrowth;
}
