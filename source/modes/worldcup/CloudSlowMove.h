#pragma once

#include "engine/scenes/Component.h"

// A cloud that moves across the map.
class CloudSlowMove : public Component
{
    REFLECTED(CloudSlowMove);

protected:
    void OnEnable() override;
    void OnFrame() override;

private:
    float m_MinTime        = 20;  // seconds
    float m_MaxTime        = 30;
    float m_UnitsPerSecond = 0;
};
