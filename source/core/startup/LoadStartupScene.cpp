/*
 * Takes the game from launch to its first real scene. A routine waits until the GameManager is
 * initialized, sets its startup flags, initializes the adverts and moves the progress bar along.
 * It then reads the user profile to choose between the main menu and a tutorial match, which is
 * set up completely before its scene is loaded.
 */
#include "core/startup/LoadStartupScene.h"

#include "core/defines/SceneDefines.h"
#include "core/scenes/LoadingBar.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "match/gameplay/InGameDataPrefs.h"
#include "match/manager/GameManager.h"
#include "match/statistics/StatisticsPrefs.h"
#include "online/accounts/UserProfile.h"
#include "presentation/commentary/CommentaryManager.h"
#include "telemetry/ads/VYIronSourceManager.h"

using Defines::SceneID;

REFLECT(LoadStartupScene)
{
    FIELD(m_ProgressBar);
}

namespace
{
// A new player first learns to bat and bowl, in a match of its own.
bool GetNeedsTutorial(const UserProfile& profile)
{
    // A player whose state is still Gameplay_BattingBowling gets the match again. Without a
    // GAMEPLAY scene, even a new player goes to the main menu.
    return (profile.currentFTUEState == FTUEState::None || profile.currentFTUEState == FTUEState::Gameplay_BattingBowling) &&
           Scenes::Get().GetExists(Defines::GetSceneName(SceneID::GAMEPLAY));
}
}

void LoadStartupScene::OnStart()
{
    StartRoutine(LoadGame());
}

Routine LoadStartupScene::LoadGame()
{
    ShowProgress(0.4f);
    // Everything below works on the GameManager, so this wait has to come first.
    co_await Until([] { return GameManager::_IsInitialized; });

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
    // The bar is optional: without one, loading goes on unseen.
    if (LoadingBar* bar = m_ProgressBar.Get())
        bar->SetValue(part);
}

void LoadStartupScene::LoadNextScene()
{
    GameManager& game = *GameManager::Instance();
    if (GetNeedsTutorial(game.GetUserProfile()))
        LoadTutorialMatch();
    else
        game.LoadLevelAsync(SceneID::MAIN_MENU, true);
}

void LoadStartupScene::LoadTutorialMatch()
{
    GameManager& game  = *GameManager::Instance();
    game.isFTUEPlaying = true;
    Preferences::Get().SetInt("IsNewUser", 1);
    Preferences::Get().SetInt("PlayCommentary", 1);  // off, until he has learned: the coach speaks instead
    CommentaryManager::Instance().isCommentaryButtonOn = false;

    game.SetGameMode(Defines::GameMode::QUICK_MATCH);
    game.SetMatchType(Defines::MatchType::NORMAL);
    // Data saved by an earlier match is deleted before Initialize, so that the tutorial starts
    // with none of it.
    GamePrefsManager::Instance().Delete<GameEntryPrefs>();
    GamePrefsManager::Instance().Delete<StatisticsPrefs>();
    GamePrefsManager::Instance().Delete<InGameDataPrefs>();
    game.Initialize(false, {}, false);
    game.LoadLevelAsync(SceneID::GAMEPLAY, false);
}

void LoadStartupScene::OnFrame()
{
    if (Input::Get().GetBackWentDown())
        Machine::Get().ShowToast("Back key functionality is not available here");
}
