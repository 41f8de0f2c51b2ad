#include "ui/loading/LoadingScreens.h"

#include "engine/reflection/Reflect.h"
#include "engine/time/Routine.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/loading/LoadingBar.h"

#include <fmt/format.h>

REFLECT(Orvel::UI::DefaultLoadingBehaviour)
{
    FIELD(m_ProgressFill);
    FIELD(m_LoadingText);
    FIELD(m_Tip);
}

REFLECT(Orvel::UI::CloudLoadingBehaviour)
{
    FIELD(m_LeftClouds);
    FIELD(m_RightClouds);
    FIELD(m_ProgressText);
    FIELD(m_MoveSeconds);
}

namespace Orvel::UI
{
namespace
{
constexpr float HeldProgress = 0.9f;  // of a load that only waits to be let in

float GetAggregateProgress(const ILoadingScreen::Loads& loads)
{
    float sum = 0;
    for (const std::shared_ptr<SceneLoad>& load : loads)
        sum += load->GetProgress();
    return loads.empty() ? 1 : sum / static_cast<float>(loads.size());
}

// Shows the progress, then lets the scenes in, one after the other.
Routine Follow(Handle<ILoadingScreen> screen, ILoadingScreen::Loads loads)
{
    while (GetAggregateProgress(loads) < HeldProgress)
    {
        screen.Get()->SetProgress(GetAggregateProgress(loads));
        co_await NextPass();
    }
    screen.Get()->SetProgress(HeldProgress);
    for (const std::shared_ptr<SceneLoad>& load : loads)
    {
        load->Allow();
        while (!load->GetIsDone())
            co_await NextPass();
    }
}

std::string MakeProgressText(float progress)
{
    return fmt::format("LOADING...{:.0f}%", 100 * Clamp01(progress / HeldProgress));
}
}

void DefaultLoadingBehaviour::SetProgress(float progress)
{
    if (LoadingBar* bar = m_ProgressFill.Get())
        bar->SetValue(progress / HeldProgress);
    if (Text* text = m_LoadingText.Get())
        text->SetText(MakeProgressText(progress));
}

void DefaultLoadingBehaviour::SetTip(std::string_view tip)
{
    if (Text* text = m_Tip.Get())
        text->SetText(tip);
}

void DefaultLoadingBehaviour::Show(Loads loads, std::function<void()> done)
{
    GetGameObject().SetActive(true);
    StopAllRoutines();
    StartRoutine(FollowLoads(std::move(loads), std::move(done)));
}

Routine DefaultLoadingBehaviour::FollowLoads(Loads loads, std::function<void()> done)
{
    co_await Follow(this, std::move(loads));
    Hide();
    if (done)
        done();
}

void DefaultLoadingBehaviour::Hide()
{
    GetGameObject().SetActive(false);
}

void CloudLoadingBehaviour::SetProgress(float progress)
{
    if (Text* text = m_ProgressText.Get())
        text->SetText(MakeProgressText(progress));
}

void CloudLoadingBehaviour::Show(Loads loads, std::function<void()> done)
{
    GetGameObject().SetActive(true);
    MoveClouds(0);
    SetProgress(0);
    StopAllRoutines();
    StartRoutine(FollowLoads(std::move(loads), std::move(done)));
}

Routine CloudLoadingBehaviour::FollowLoads(Loads loads, std::function<void()> done)
{
    const auto move = [this](float covered) {
        Tweens::Get().Start({ *this,
                              &CloudLoadingBehaviour::GetCovered,
                              &CloudLoadingBehaviour::MoveClouds,
                              covered,
                              m_MoveSeconds,
                              { .ease = Ease::InOutQuad } });
    };
    move(1);
    while (m_Covered < 1)
        co_await NextPass();
    co_await Follow(this, std::move(loads));
    move(0);
    while (m_Covered > 0)
        co_await NextPass();

    Hide();
    if (done)
        done();
}

void CloudLoadingBehaviour::MoveClouds(float covered)
{
    m_Covered         = covered;
    const float aside = (1 - covered) * Canvas::GetScreenUnits().x;
    if (UiRect* clouds = m_LeftClouds.Get())
        clouds->SetPosition({ -aside, 0 });
    if (UiRect* clouds = m_RightClouds.Get())
        clouds->SetPosition({ aside, 0 });
    if (Text* text = m_ProgressText.Get())
        text->SetColor({ 1, 1, 1, covered < 1 ? 0.f : 1.f });
}

void CloudLoadingBehaviour::Hide()
{
    GetGameObject().SetActive(false);
}
}
