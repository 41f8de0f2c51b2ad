#pragma once

#include "engine/scenes/Component.h"

// Carries the VirtualCamera beside it slowly round the ground, in real time: the view behind the pause menu.
class CameraMove : public Component
{
    REFLECTED(CameraMove);

protected:
    void OnEnable() override { Place(); }
    void OnFrame() override;

private:
    void Place();

    float m_Degrees = 35;
};
