#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class GameObject;

// Pages of the older menus: leads through them one after the other, and back again. The help begins with its
// first page each time.
class UIMenusController : public Component
{
    REFLECTED(UIMenusController);

protected:
    void OnStart() override;

private:
    void OnNext();
    void OnBack();
    void Show(std::size_t page);

    std::vector<Handle<GameObject>> m_MenuScreens;
    std::size_t                     m_MenuIndex = 0;
};
