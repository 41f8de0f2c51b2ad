#pragma once

#include "engine/scenes/Component.h"

// Makes a team with many cards, second copies, tired players, somebody hurt, and a level that was just reached. Stands before the
// screens of its scene.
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
