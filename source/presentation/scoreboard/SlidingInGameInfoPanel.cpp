#include "presentation/scoreboard/SlidingInGameInfoPanel.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiRect.h"
#include "ui/SceneParts.h"

REFLECT(SlidingInGameInfoPanel)
{
    FIELD(panelMain);
    FIELD(textField);
    FIELD(hideDelay);
}

namespace
{
constexpr float SecondsToCome = 1.5f, SecondsToGo = 1;
}

void SlidingInGameInfoPanel::UpdateView(const std::string& data)
{
    if (!data.empty() && !std::ranges::count(m_Waiting, data))
        m_Waiting.push_back(data);
}

void SlidingInGameInfoPanel::OnStart()
{
    if (UiRect* panel = panelMain.Get())
        panelStartPosX = panel->GetPosition().x;
    SetIsPanelActive(false);
}

// Deactivated while it is outside the screen, because its shadow would still be visible.
void SlidingInGameInfoPanel::SetIsPanelActive(bool isActive)
{
    isPanelActive = isActive;
    if (UiRect* panel = panelMain.Get())
        panel->GetGameObject().SetActive(isActive);
}

void SlidingInGameInfoPanel::OnFrame()
{
    UiRect* panel = panelMain.Get();
    if (isPanelActive || m_Waiting.empty() || !panel)
        return;
    SetIsPanelActive(true);
    SetWords(textField, m_Waiting.front());
    m_Waiting.pop_front();
    SlideTo(panelStartPosX + panel->GetSize().x, SecondsToCome, Ease::InOutExpo, 0);
    SlideTo(panelStartPosX, SecondsToGo, Ease::InExpo, SecondsToCome + hideDelay);
}

void SlidingInGameInfoPanel::SlideTo(float place, float seconds, Ease ease, float delay)
{
    UiRect&      panel = *panelMain.Get();
    TweenOptions options{ .delaySeconds = delay, .ease = ease, .clock = TweenOptions::Clock::Game };
    options.target = &panel;
    options.group  = this;
    if (delay > 0)
        options.onEnd = [this] { SetIsPanelActive(false); };
    Tweens::Get().Start([&panel] { return panel.GetPosition().x; }, place, seconds,
                        [&panel](float x) { panel.SetPosition({ x, panel.GetPosition().y }); }, options);
}

// A message that is interrupted by another view isn't shown again.
void SlidingInGameInfoPanel::OnDisable()
{
    if (UiRect* panel = panelMain.Get(); panel && isPanelActive)
        panel->SetPosition({ panelStartPosX, panel->GetPosition().y });
    SetIsPanelActive(false);
    Tweens::Get().StopGroup(this);
}
