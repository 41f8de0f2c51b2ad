#pragma once

#include "engine/scenes/Component.h"

// Moves the VirtualCamera on its object slowly round the ground, in real time. Used behind the pause menu.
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
