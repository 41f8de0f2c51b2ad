#include "app/startup/LoadStartupScene.h"

#include "core/defines/SceneDefines.h"
#include "core/scenes/LoadingBar.h"
#include "engine/Log.h"
#include "engine/device/Machine.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "match/gameplay/InGameDataPrefs.h"
#include "match/statistics/StatisticsPrefs.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "app/startup/SaveTroubleNotice.h"

using Defines::SceneID;

REFLECT(LoadStartupScene)
{
    FIELD(m_ProgressBar);
}

namespace
{
bool GetIsNew(const UserProfile& profile)
{
    return profile.currentFTUEState == FTUEState::None || profile.currentFTUEState == FTUEState::Gameplay_BattingBowling;
}
}

void LoadStartupScene::OnStart()
{
    StartRoutine(LoadGame());
}

Routine LoadStartupScene::LoadGame()
{
    ShowProgress(0.4f);
    co_await Until([] { return GameManager::_IsInitialized; });
    // Before anything is decided, or deleted, on the grounds of a profile that did not load.
    co_await Until([] { return !SaveTroubleNotice::Instance().Tell(); });

    GameManager& game           = *GameManager::Instance();
    game.buttonClickedTimeStamp = static_cast<float>(Clock::Get().GetRealSeconds());
    game.isSplashLoadingInIt    = true;
    game.isLandedOnHomeScreen   = true;
    ShowProgress(0.8f);
    VYIronSourceManager::Instance().Init();
    ShowProgress(1);
    LoadNextScene();
}

void LoadStartupScene::ShowProgress(float part)
{
    if (LoadingBar* bar = m_ProgressBar.Get())
        bar->SetValue(part);
}

void LoadStartupScene::LoadNextScene()
{
    GameManager& game = *GameManager::Instance();
    if (GetIsNew(game.GetUserProfile()))
        LoadFirstMatch();
    else
        game.LoadLevelAsync(SceneID::MAIN_MENU, true);
}

// A new player learns to bat and bowl by playing. He is led there once: who leaves early finds the next match in the menu.
void LoadStartupScene::LoadFirstMatch()
{
    GameManager& game                      = *GameManager::Instance();
    game.GetUserProfile().currentFTUEState = FTUEState::Legend_MainMenu;
    if (!game.SaveUserProfileData())
        Log::Warning("The next start begins with a match again: the player's progress isn't kept.");

    game.SetGameMode(Defines::GameMode::QUICK_MATCH);
    game.SetMatchType(Defines::MatchType::NORMAL);
    game.Initialize(false, {}, true);
    game.skipsFirstSelection = true;
    game.LoadLevelAsync(SceneID::GAMEPLAY, false);
}

void LoadStartupScene::OnFrame()
{
    if (Input::Get().GetBackWentDown())
        Machine::Get().ShowToast("Back key functionality is not available here");
}
