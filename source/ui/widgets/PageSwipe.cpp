/*
 * Judges a drag when it ends and turns it into one step forward or back, for the listeners and for
 * the tabs if there are any.
 */
#include "ui/widgets/PageSwipe.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Toggle.h"

REFLECT(PageSwipe)
{
    FIELD(onNext);
    FIELD(onPrevious);
    OPTIONAL_FIELD(m_Tabs);
}

void PageSwipe::OnDragEnd(const PointerEvent& event)
{
    constexpr float Shortest = 80;

    const Transform& place = GetTransform();
    const Vector2    way(place.ToLocal({ event.position, 0 }) - place.ToLocal({ event.pressPosition, 0 }));
    // The way must be longer than 80 and more sideways than upright: (-100, 60) calls onNext,
    // (-100, 120) does nothing.
    const bool       isSwipe = !event.isCancelled && std::abs(way.x) > std::max(Shortest, std::abs(way.y));
    if (!isSwipe || !OpacityGroup::GetLetsInputTo(GetGameObject()))
        return;
    (way.x < 0 ? onNext : onPrevious).Call();
    if (m_Tabs)
        TurnTab(way.x < 0 ? 1 : -1);
}

void PageSwipe::TurnTab(int step)
{
    const std::vector<Toggle*> tabs = m_Tabs.Get()->GetToggles();
    // If no tab is on, the search yields the number of tabs: with three, a step of -1 turns on the
    // last and +1 does nothing. It doesn't wrap round at the ends.
    const auto                 next = std::ranges::find_if(tabs, &Toggle::GetIsOn) - tabs.begin() + step;
    if (next >= 0 && next < std::ssize(tabs))
        tabs[static_cast<std::size_t>(next)]->SetIsOn(true);
}
