/*
 * Enters itself in its object's UiRect while enabled, and when disabled clears only an entry that
 * is still its own.
 */
#include "engine/ui/Mask.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"

void Mask::OnEnable()
{
    UiRect::Of(GetGameObject()).m_Mask = this;
}

void Mask::OnDisable()
{
    UiRect* rect = GetComponent<UiRect>();
    if (rect && rect->m_Mask == this)
        rect->m_Mask = nullptr;
}

REFLECT(Mask)
{}
