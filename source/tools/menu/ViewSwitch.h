#pragma once

#include "engine/scenes/Component.h"

// A button that switches between cameras. They are its children, and one of them is on.
class ViewSwitch : public Component
{
    REFLECTED(ViewSwitch);

public:
    void OnNextView();

private:
    std::size_t m_View = 0;
};
