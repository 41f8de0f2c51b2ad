#include "presentation/screens/FirstHints.h"

#include "core/settings/Settings.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Ball.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "presentation/screens/GamePlayUIController.h"

#include <string>

REFLECT(FirstHints)
{}

namespace
{
constexpr int Enough = 2;  // times

enum class Task { None = -1, Bat, Run };
constexpr std::array Hints{
    "Play when the marker is in the green",
    "Run if you think you make it",
};

Task GetTask(const GamePlayController& play)
{
    const BowlerController* bowler = play.GetBowlerController();
    const Ball*             ball   = play.GetBallController();
    if (!bowler || !ball)
        return Task::None;
    if (play.GetIsUserBatting())
        return !bowler->GetIsBowlingStarted() ? Task::None : ball->GetHasHitBat() ? Task::Run : Task::Bat;
    return Task::None;
}
}

void FirstHints::OnFrame()
{
    const GamePlayController* play    = GamePlayController::Instance();
    GamePlayUIController*     screens = GamePlayUIController::Instance();
    if (!play || !screens || play->GetIsGamePaused())
        return;
    const int task = static_cast<int>(GetTask(*play));
    if (std::exchange(m_Last, task) == task || task < 0 || !Settings::GetIsOn(Settings::Switch::Tutorial))
        return;

    const std::string key  = "Hint" + std::to_string(task);
    const int         seen = Preferences::Get().GetInt(key);
    if (seen >= Enough)
        return;
    Preferences::Get().SetInt(key, seen + 1);
    screens->ShowInGameInfo.Call(Hints[static_cast<std::size_t>(task)]);
}
