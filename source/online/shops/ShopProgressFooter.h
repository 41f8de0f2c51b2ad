#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class OpacityGroup;
class Text;

// Four tips for online play at the foot of a screen, one after the other.
class ShopProgressFooter : public Component
{
    REFLECTED(ShopProgressFooter);

protected:
    void OnEnable() override;

private:
    Routine TipRoutine();

    Handle<Text>             m_TipText;
    std::vector<std::string> m_Messages;
    std::size_t              m_ScrollPosition = 0;  // it goes on where it was left
};
