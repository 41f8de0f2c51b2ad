/*
 * Two loading screens that wait until each scene load has reached the held progress, then allow
 * the activations in order, and finally hide and call the handler. The default screen does all
 * this in one routine. The cloud screen is driven by its animation: the event Covered starts the
 * routine, which ends by opening the clouds, and the event after that hides the screen and calls
 * the handler.
 */
#include "ui/loading/LoadingScreens.h"

#include "core/util/EventRelays.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/ui/Text.h"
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
    FIELD(m_ProgressText);
}

namespace Orvel::UI
{
namespace
{
constexpr float HeldProgress = 0.9f;  // the progress of a loaded scene that isn't activated yet
constexpr float FullSeconds  = 0.5f;  // a small scene loads within a frame, and the bar would only flash up

float GetAggregateProgress(const ILoadingScreen::Loads& loads)
{
    float sum = 0;
    for (const std::shared_ptr<SceneLoad>& load : loads)
        sum += load->GetProgress();
    // No loads count as complete, which also avoids a division by zero.
    return loads.empty() ? 1 : sum / static_cast<float>(loads.size());
}

Routine ShowProgress(Handle<ILoadingScreen> screen, ILoadingScreen::Loads loads)
{
    const auto isLoading = [](const std::shared_ptr<SceneLoad>& load) { return load->GetProgress() < HeldProgress; };
    // Looks at each load and not at the average: 1.0 and 0.8 average 0.9 while the second is still
    // loading.
    while (std::ranges::any_of(loads, isLoading))
    {
        screen.Get()->SetProgress(GetAggregateProgress(loads));
        co_await NextPass();
    }
    // The loop ends without showing its last step, so the full value is set here: 0.9 / 0.9 is
    // 100%.
    screen.Get()->SetProgress(HeldProgress);
}

// One after the other
Routine Activate(ILoadingScreen::Loads loads)
{
    for (const std::shared_ptr<SceneLoad>& load : loads)
    {
        load->Allow();
        while (!load->GetIsDone())
            co_await NextPass();
    }
}

std::string MakeProgressText(float progress)
{
    // A progress of 0.45 gives 50%. The clamp is needed because loads beyond 0.9 can lift the
    // average above it.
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
    // Jumps back to the start, since SetValue would let the ball roll back visibly from the
    // previous load.
    if (LoadingBar* bar = m_ProgressFill.Get())
        bar->PlaceAt(0);
    // The routine of an earlier load would otherwise go on and hide the screen during the new one.
    StopAllRoutines();
    StartRoutine(FollowLoads(std::move(loads), std::move(done)));
}

Routine DefaultLoadingBehaviour::FollowLoads(Loads loads, std::function<void()> done)
{
    co_await ShowProgress(this, loads);
    co_await RealSeconds(FullSeconds);
    co_await Activate(loads);
    Hide();
    if (done)
        done();
}

void DefaultLoadingBehaviour::Hide()
{
    GetGameObject().SetActive(false);
}

void CloudLoadingBehaviour::OnCreate()
{
    GetComponent<OnAnimationEvent>()->onAnimEvent.Add(this, &CloudLoadingBehaviour::OnAnimEvent);
}

void CloudLoadingBehaviour::SetProgress(float progress)
{
    if (Text* text = m_ProgressText.Get())
        text->SetText(MakeProgressText(progress));
}

void CloudLoadingBehaviour::Show(Loads loads, std::function<void()> done)
{
    m_Loads = std::move(loads);
    m_Done  = std::move(done);
    Hide();  // starts the clouds again if they still cover an earlier load
    GetGameObject().SetActive(true);
    SetProgress(0);
    GetComponent<Animator>()->SetBool("isCovered", true);
}

void CloudLoadingBehaviour::OnAnimEvent(const std::string& event)
{
    if (event == "Covered")
    {
        StartRoutine(FollowLoads());
        return;
    }
    Hide();
    // m_Done is emptied before the call, so the handler can start another load through Show and
    // its new handler is kept.
    if (const auto done = std::exchange(m_Done, nullptr))
        done();
}

Routine CloudLoadingBehaviour::FollowLoads()
{
    // The routine takes the loads as its own, so a later Show can fill m_Loads without changing
    // the list being followed.
    const Loads loads = std::exchange(m_Loads, {});
    co_await ShowProgress(this, loads);
    co_await Activate(loads);
    GetComponent<Animator>()->SetBool("isCovered", false);
}

void CloudLoadingBehaviour::Hide()
{
    GetGameObject().SetActive(false);
}
}
