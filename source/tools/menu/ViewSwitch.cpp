/*
 * Turns on the next child and turns off the others, starting over after the last: of three, 2 is
 * followed by 0.
 */
#include "tools/menu/ViewSwitch.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(ViewSwitch)
{
    METHOD(OnNextView);
}

void ViewSwitch::OnNextView()
{
    const std::vector<GameObject*> views = GetGameObject().GetChildren();
    m_View                               = (m_View + 1) % views.size();
    for (std::size_t i = 0; i < views.size(); ++i)
        views[i]->SetActive(i == m_View);
}
