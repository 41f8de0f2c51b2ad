#pragma once

#include "engine/scenes/Component.h"

// Tells a new player what to do with the controls, each time that he sees one of them for the first or second time.
class FirstHints : public Component
{
    REFLECTED(FirstHints);

protected:
    void OnFrame() override;

private:
    int m_Last = -1;  // what was to be done last
};
