#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class OpacityGroup;
class Text;

// Shows four tips for online play at the bottom of a screen, one after the other.
class ShopProgressFooter : public Component
{
    REFLECTED(ShopProgressFooter);

protected:
    void OnEnable() override;

private:
    Routine TipRoutine();

    Handle<Text>             m_TipText;
    std::vector<std::string> m_Messages;
    std::size_t              m_ScrollPosition = 0;  // kept when the screen is left
};
