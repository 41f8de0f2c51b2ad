#pragma once

#include "core/defines/CameraDefines.h"
#include "engine/scenes/Component.h"

#include <vector>

// Beside a virtual camera of the match: the views that it shows.
class ReplayCamType : public Component
{
    REFLECTED(ReplayCamType);

public:
    bool GetShows(Defines::ReplayCameraType view) const;

private:
    std::vector<Defines::ReplayCameraType> m_Views;
};
