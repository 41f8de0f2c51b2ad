#pragma once

#include "engine/scenes/Component.h"

// Creates a team with many cards, duplicates, tired and injured players, and a newly reached level. It runs before the screens
// of its scene.
class RankedSample : public Component
{
    REFLECTED(RankedSample);

protected:
    void OnStart() override;

private:
    int m_Cards      = 30;
    int m_Experience = 60;
    int m_Season     = 1;
    int m_Gems       = 500;
};
