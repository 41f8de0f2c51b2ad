/*
 * Tracks how long the control at the player's place has been there, so that presses made too soon
 * can be rejected. Follow must run each frame before GetIsSurprise is asked, which compares a new
 * search with what Follow stored. Times are in real seconds.
 */
#include "engine/ui/PointerWatch.h"

#include "engine/input/Input.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"

namespace
{
constexpr float SamePlaceDistance = 60;  // in canvas units: the two taps of a double tap are never farther apart

Control* FindControl(Vector2 position)
{
    const GameObject* hit = Ui::Get().FindHit(position);
    return hit ? hit->GetInParents<Control>() : nullptr;
}
}

void PointerWatch::Follow(Vector2 position)
{
    WatchHurry();
    // Smaller movements keep the old place, so a trembling finger doesn't count as looking
    // elsewhere.
    const bool hasLeft = glm::distance(position, m_Place) > SamePlaceDistance * Canvas::GetPixelsPerUnit();
    if (hasLeft)
        m_Place = position;
    Control* const now = FindControl(m_Place);
    // Adding the reaction time gives 0, so this start is never too new. After Forget, the same
    // control counts as new again, unless it is expected.
    if (hasLeft || (now && now == m_Expected.Get()))
        m_Since = -ReactionSeconds;  // whoever looks at another place sees what is there
    else if (now != m_Control.Get())
        m_Since = Clock::Get().GetRealSeconds();
    m_Control = now;
}

void PointerWatch::WatchHurry()
{
    const Input& input = Input::Get();
    if (!input.GetConfirmWentDown() && !input.GetPressWentDown())
        return;
    const double now = Clock::Get().GetRealSeconds();
    // A pause of 0.4 seconds starts a new series. Presses at 5.0, 5.3 and 5.6 form one that began
    // at 5.0.
    if (now >= m_PressedAt + HurrySeconds)
        m_HurriedSince = now;
    m_PressedAt = now;
}

bool PointerWatch::GetIsTooNew(double since) const
{
    return Ui::Get().focus.GetIsInMenu() ? GetIsQuestionTooNew(since) : Clock::Get().GetRealSeconds() < since + ReactionSeconds;
}

bool PointerWatch::GetIsQuestionTooNew(double since) const
{
    const double now       = Clock::Get().GetRealSeconds();
    // In that series, something that came at 5.5 is refused at 5.9, as it needs until 6.5. At 6.1
    // the hurry is over, and 0.35 seconds suffice.
    const bool   isHurried = since > m_HurriedSince && now < m_PressedAt + HurrySeconds;
    return now < since + (isHurried ? StopSeconds : ReactionSeconds);
}

void PointerWatch::OnMeaningChanged(Control& control)
{
    if (m_Control == &control)
        Forget();
    // Keys only reach the focused control, so only its change matters to them.
    if (Ui::Get().focus.Get() != &control)
        return;
    m_Changed   = &control;
    m_ChangedAt = Clock::Get().GetRealSeconds();
}

bool PointerWatch::GetIsKeySurprise(const Control& focused) const
{
    return m_Changed == &focused && GetIsTooNew(m_ChangedAt);
}

void PointerWatch::Expect(Control* control)
{
    m_Expected = control;
}

bool PointerWatch::GetIsSurprise(Vector2 position) const
{
    Control* const control = FindControl(position);
    // A press on another control than the one at the watched place is taken as meant.
    if (!control || control != FindControl(m_Place))
        return false;
    // It appeared after the last Follow, so no time is known for it yet.
    const bool isNewer = control != m_Control.Get();  // than the last frame
    return isNewer || GetIsTooNew(m_Since);
}
