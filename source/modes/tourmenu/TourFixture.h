#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;

// All matches of a tour, series by series as they are played.
class TourFixture : public Orvel::UI::AnimatableState
{
    REFLECTED(TourFixture);

protected:
    void OnShow() override;

private:
    std::vector<Handle<GameObject>> m_Series;  // in playing order
};
