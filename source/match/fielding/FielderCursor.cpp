#include "match/fielding/FielderCursor.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(FielderCursor)
{
    Base<Control>();
}

PressListener* FielderCursor::FindGround() const
{
    const GameObject* parent = GetGameObject().GetParent();
    return parent ? parent->GetInParents<PressListener>() : nullptr;
}

void FielderCursor::OnPointerDown(const PointerEvent& event)
{
    if (PressListener* ground = FindGround())
        ground->OnPointerDown(event);
}

void FielderCursor::OnPointerUp(const PointerEvent& event)
{
    if (PressListener* ground = FindGround())
        ground->OnPointerUp(event);
}
