#include "match/fielding/FielderCursor.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/fielding/FieldPlacesView.h"

REFLECT(FielderCursor)
{
    Base<Control>();
}

void FielderCursor::TellGround(void (FieldPlacesView::*handler)(const PointerEvent&), const PointerEvent& event) const
{
    if (FieldPlacesView* ground = GetGameObject().GetInParents<FieldPlacesView>())
        (ground->*handler)(event);
}

void FielderCursor::OnPointerDown(const PointerEvent& event)
{
    TellGround(&FieldPlacesView::OnPointerDown, event);
}

void FielderCursor::OnPointerUp(const PointerEvent& event)
{
    TellGround(&FieldPlacesView::OnPointerUp, event);
}

void FielderCursor::OnDrag(const PointerEvent& event)
{
    TellGround(&FieldPlacesView::OnDrag, event);
}
