#include "ui/widgets/PageSwipe.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/ui/OpacityGroup.h"

REFLECT(PageSwipe)
{
    FIELD(onNext);
    FIELD(onPrevious);
}

void PageSwipe::OnDragEnd(const PointerEvent& event)
{
    constexpr float Shortest = 80;

    const Transform& place = GetTransform();
    const Vector2    way(place.ToLocal({ event.position, 0 }) - place.ToLocal({ event.pressPosition, 0 }));
    const bool       isSwipe = !event.isCancelled && std::abs(way.x) > std::max(Shortest, std::abs(way.y));
    if (isSwipe && OpacityGroup::GetLetsInputTo(GetGameObject()))
        (way.x < 0 ? onNext : onPrevious).Call();
}
