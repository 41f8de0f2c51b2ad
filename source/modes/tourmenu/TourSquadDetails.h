#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;

// The announced squads of sixteen, one for each format.
class TourSquadDetails : public Orvel::UI::AnimatableState
{
    REFLECTED(TourSquadDetails);

protected:
    void OnShow() override;

private:
    std::vector<Handle<GameObject>> m_Squads;  // by SeriesSequence
};
