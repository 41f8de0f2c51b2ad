#include "frontend/older/LoadHome.h"

#include "core/util/EventRelays.h"
#include "engine/WhileAlive.h"
#include "engine/animation/Animator.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "frontend/login/AccountFormView.h"
#include "online/accounts/AccountManager.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/loading/LoadingBar.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"

REFLECT(LoadHome)
{
    FIELD(m_ProgressBar);
    FIELD(m_Stumps);
    FIELD(m_ProgressiveAnim);
    FIELD(m_LoadingPanel);
    FIELD(m_LoginPanel);
    METHOD(SignInAsGuest);
    METHOD(SignInWithAccount);
}

void LoadHome::OnStart()
{
    Preferences::Get().SetInt("KEY_IS_GAME_LAUNCHED", 1);
    Preferences::Get().SetInt("KEY_IS_HOME_SCREEN_LOADED", 0);
    m_Stumps.Get()->onAnimationFinishedEvent.Add(this, &LoadHome::OnStumpAnimFinished);
    StartRoutine(Run());
}

Routine LoadHome::Run()
{
    constexpr float StepSeconds = 0.2f;

    m_ProgressBar.Get()->SetValue(0.8f);
    VYIronSourceManager::Instance().Init();
    co_await RealSeconds(StepSeconds);
    m_ProgressBar.Get()->SetValue(1);
    m_Stumps.Get()->GetComponent<Animator>()->SetTrigger("Fall");
}

void LoadHome::OnStumpAnimFinished()
{
    SetShown(m_ProgressiveAnim, false);
    OnLoginStatusChangeEvent(Accounts::Instance().GetUser() != nullptr);
}

void LoadHome::OnLoginStatusChangeEvent(bool isSignedIn)
{
    SetShown(m_LoadingPanel, isSignedIn);
    SetShown(m_LoginPanel, !isSignedIn);
    if (isSignedIn)
        GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU, true);
    else
        Ui::Get().focus.Set(m_LoginPanel.Get()->GetBelow<Button>());
}

void LoadHome::SignInAsGuest()
{
    Accounts::Instance().SignInAsGuest();
    OnLoginStatusChangeEvent(true);
}

void LoadHome::SignInWithAccount()
{
    AccountFormView::Open(LoginProcessType::NewAccount, WhileAlive(*this, [this] { OnLoginStatusChangeEvent(true); }));
}
