#include "frontend/older/LoadHome.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/SceneParts.h"
#include "ui/loading/LoadingBar.h"
#include "user/manager/GameManager.h"

REFLECT(LoadHome)
{
    FIELD(m_ProgressBar);
    FIELD(m_Stumps);
    FIELD(m_ProgressiveAnim);
    FIELD(m_Loader);
}

void LoadHome::OnStart()
{
    Preferences::Get().SetInt("KEY_IS_GAME_LAUNCHED", 1);
    Preferences::Get().SetInt("KEY_IS_HOME_SCREEN_LOADED", 0);
    StartRoutine(Run());
}

Routine LoadHome::Run()
{
    constexpr float StepSeconds = 0.2f, FallSeconds = 0.5f, FallDegrees = -70;

    m_ProgressBar.Get()->SetValue(0.8f);
    VYIronSourceManager::Instance().Init();
    co_await RealSeconds(StepSeconds);
    m_ProgressBar.Get()->SetValue(1);
    Tweens::Get().Start({ m_Stumps.Get()->GetTransform(),
                          &Transform::GetLocalRotation,
                          &Transform::SetLocalRotation,
                          FromEulerDegrees({ 0, 0, FallDegrees }),
                          FallSeconds,
                          { .delaySeconds = StepSeconds, .ease = Ease::OutBounce } });
    co_await RealSeconds(StepSeconds + FallSeconds);

    SetShown(m_ProgressiveAnim, false);
    SetShown(m_Loader, true);
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU, true);
}
