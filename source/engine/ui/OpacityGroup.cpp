/*
 * Enters itself in its object's UiRect while enabled, and clears only its own entry.
 */
#include "engine/ui/OpacityGroup.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"

void OpacityGroup::OnEnable()
{
    UiRect::Of(GetGameObject()).m_Opacity = this;
}

void OpacityGroup::OnDisable()
{
    UiRect* rect = GetComponent<UiRect>();
    if (rect && rect->m_Opacity == this)
        rect->m_Opacity = nullptr;
}

bool OpacityGroup::GetLetsInputTo(const GameObject& object)
{
    // Starts at the object itself. One enabled group that refuses is enough; a nearer one that
    // accepts can't overrule it.
    for (const GameObject* above = &object; above; above = above->GetParent())
        if (const OpacityGroup* group = above->Get<OpacityGroup>(); group && group->GetIsEnabled() && !group->m_TakesInput)
            return false;
    return true;
}

REFLECT(OpacityGroup)
{
    FIELD(m_Alpha);
    FIELD(m_TakesInput);
    FIELD(m_BlocksInput);
    METHOD(SetAlpha);
}
