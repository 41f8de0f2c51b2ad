#pragma once

#include "engine/scenes/Component.h"

// Its children are cameras on one scene, of which one is on: a button shows the next.
class ViewSwitch : public Component
{
    REFLECTED(ViewSwitch);

public:
    void OnNextView();

private:
    std::size_t m_View = 0;
};
