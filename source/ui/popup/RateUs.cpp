/*
 * Paints the tapped stars, stores that the player has rated, and for the first tap after each
 * enabling also reports the rating, closes the popup and thanks the player in a toast.
 */
#include "ui/popup/RateUs.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Graphic.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ToastView.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(RateUs)
{
    FIELD(m_Stars);
    METHOD(OnClickStars);
}

namespace
{
constexpr Color Given{ 1, 0.773f, 0.239f, 1 };
constexpr Color NotGiven{ 1, 1, 1, 0.25f };
constexpr float SecondsToSee = 0.5f;
}

void RateUs::OnEnable()
{
    m_IsRated = false;
    Paint(0);
}

void RateUs::Paint(int stars)
{
    for (int i = 0; i < static_cast<int>(m_Stars.size()); ++i)
        if (Graphic* star = m_Stars[static_cast<std::size_t>(i)].Get())
            star->SetColor(i < stars ? Given : NotGiven);
}

void RateUs::OnClickStars(int index)
{
    // The index counts from zero: a tap on index 2 paints three stars and is reported as 3.
    Paint(index + 1);
    Preferences::Get().SetInt("IsRated", 1);
    // Later taps still repaint the stars, but don't report or close again.
    if (std::exchange(m_IsRated, true))
        return;
    AnalyticsEvent::Instance().OnRateUsPopupAction(index + 1, false);
    Scheduler::Get().AfterReal(SecondsToSee, [] {
        Orvel::UI::PopupBuilder::Hide();
        ResuableUIContainer::Show<Orvel::UI::ToastView>()->UpdateMessage("Thank you for rating us!");
    });
}
