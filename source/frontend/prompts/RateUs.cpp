#include "frontend/prompts/RateUs.h"

#include "core/settings/Release.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Graphic.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ToastView.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(RateUs)
{
    FIELD(m_Stars);
    FIELD(m_DontShowToggle);
    METHOD(OnClickStars);
    METHOD(ToggleChange);
}

namespace
{
constexpr Color Given{ 1, 0.773f, 0.239f, 1 };
constexpr Color NotGiven{ 1, 1, 1, 0.25f };
constexpr int   FirstShowingWithToggle  = 4;
constexpr int   FewestStarsForStorePage = 4;
constexpr float SecondsToSee            = 0.5f;
}

void RateUs::OnEnable()
{
    m_IsRated = false;
    Paint(0);
    SetShown(m_DontShowToggle, Preferences::Get().GetInt(ShowingsKey) >= FirstShowingWithToggle);
}

void RateUs::ToggleChange(bool isOn)
{
    Preferences::Get().SetInt(DontShowAgainKey, isOn ? 1 : 0);
}

void RateUs::Paint(int stars)
{
    for (int i = 0; i < static_cast<int>(m_Stars.size()); ++i)
        if (Graphic* star = m_Stars[static_cast<std::size_t>(i)].Get())
            star->SetColor(i < stars ? Given : NotGiven);
}

void RateUs::OnClickStars(int index)
{
    if (std::exchange(m_IsRated, true))
        return;
    Paint(index + 1);
    Preferences::Get().SetInt(IsRatedKey, 1);
    AnalyticsEvent::Instance().OnRateUsPopupAction(index + 1, false);
    Orvel::UI::PopupBuilder::SetBackHandler({});  // from now on it doesn't mean "not now"
    Scheduler::Get().AfterReal(SecondsToSee, [stars = index + 1] {
        Orvel::UI::PopupBuilder::Hide();
        ResuableUIContainer::Show<Orvel::UI::ToastView>()->UpdateMessage(
            "Rating successfully recorded. Thank you for rating us!");
        if (const std::string page = Release::Load().storePage; stars >= FewestStarsForStorePage && !page.empty())
            Machine::Get().OpenAddress(page);
    });
}
