#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class Routine;

// The announced squads of sixteen, one for each format.
class TourSquadDetails : public Orvel::UI::AnimatableState
{
    REFLECTED(TourSquadDetails);

protected:
    void OnShow() override;

private:
    Routine ListSquads();

    std::vector<Handle<GameObject>> m_Squads;  // by SeriesSequence
};
