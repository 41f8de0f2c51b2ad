/*
 * Keeps the player at a progress bar until his first scene can open. LoadGame waits for the
 * GameManager and then for the notice about save trouble, and only afterwards touches the
 * profile's owner, the ads and the notifications. Meanwhile OnFrame answers the back key with a
 * toast.
 */
#include "app/startup/LoadStartupScene.h"

#include "app/startup/SaveTroubleNotice.h"
#include "core/defines/SceneDefines.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/loading/LoadingBar.h"
#include "ui/notices/ShowToast.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"

using Defines::SceneID;

REFLECT(LoadStartupScene)
{
    FIELD(m_ProgressBar);
}

void LoadStartupScene::OnStart()
{
    StartRoutine(LoadGame());
}

Routine LoadStartupScene::LoadGame()
{
    // Taken before the waits, so that the time stamp below marks the start of this scene and not
    // the end of its loading.
    const auto begunAt = static_cast<float>(Clock::Get().GetRealSeconds());
    // The bar moves in fixed steps and measures nothing: 0.4 during both waits, 0.8 after them,
    // and 1 just before the next scene.
    ShowProgress(0.4f);
    co_await Until([] { return GameManager::_IsInitialized; });
    // If the profile couldn't be loaded, the player must know before the game decides or deletes anything because of it.
    co_await Until([] { return !SaveTroubleNotice::Instance().Tell(); });

    GameManager& game           = *GameManager::Instance();
    game.buttonClickedTimeStamp = begunAt;
    game.isSplashLoadingInIt    = true;
    game.isLandedOnHomeScreen   = true;
    ShowProgress(0.8f);
    VYIronSourceManager::Instance().Init();
    MobileNotificationManager::Instance();  // it also shows the reminders that were set before the last exit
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
    // Begin runs only if the tutorial is due. If it returns false, the menu opens instead, so the
    // player isn't left at a full bar.
    if (!GameplayTutorial::GetIsDue() || !GameplayTutorial::Begin())
        GameManager::Instance()->LoadLevelAsync(SceneID::MAIN_MENU, true);
}

void LoadStartupScene::OnFrame()
{
    if (Input::Get().GetBackWentDown())
        ShowToast::ShowToastOnUiThread("Back key functionality is not available here");
}
