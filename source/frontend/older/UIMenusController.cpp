/*
 * Shows one of m_MenuScreens at a time and steps through them with m_MenuIndex, stopping at both
 * ends.
 */
#include "frontend/older/UIMenusController.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "ui/SceneParts.h"
#include "ui/widgets/Carousel.h"

REFLECT(UIMenusController)
{
    FIELD(m_MenuScreens);
    METHOD(OnNext);
    METHOD(OnBack);
}

void UIMenusController::OnStart()
{
    Show(0);
}

void UIMenusController::OnNext()
{
    // Adds to the index because size() - 1 would wrap around on an empty list.
    if (m_MenuIndex + 1 < m_MenuScreens.size())
        Show(m_MenuIndex + 1);
}

void UIMenusController::OnBack()
{
    if (m_MenuIndex > 0)
        Show(m_MenuIndex - 1);
}

void UIMenusController::Show(std::size_t page)
{
    m_MenuIndex = page;
    for (std::size_t i = 0; i < m_MenuScreens.size(); ++i)
        SetShown(m_MenuScreens[i], i == page);
    // OnStart asks for page 0 even if there are no pages, hence the range check.
    if (GameObject* shown = page < m_MenuScreens.size() ? m_MenuScreens[page].Get() : nullptr)
        if (Carousel* help = shown->GetBelow<Carousel>())
            help->JumpTo(0);
}
