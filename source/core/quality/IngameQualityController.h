#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <optional>
#include <vector>

class Light;

// Part of every stadium: hides details that are too slow for a weak device, and reduces the resolution of phones with little
// memory.
class IngameQualityController : public Component
{
    REFLECTED(IngameQualityController);

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    Handle<Light>                   m_directionalLight;
    std::vector<Handle<GameObject>> m_midEndExclusionList;
    std::vector<Handle<GameObject>> m_lowEndExclusionList;
    float                           m_resolutionForBelow2Gb = 0.65f;
    float                           m_resolutionForBelow4Gb = 0.75f;
    float                           m_resolutionForAbove4Gb = 0.85f;
    std::optional<float>            m_ResolutionBefore;  // none if it wasn't changed
};
