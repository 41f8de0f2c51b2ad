#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// Turns evenly about its own axes, by so many degrees a second.
class AxisRotator : public Component
{
    REFLECTED(AxisRotator);

protected:
    void OnFrame() override;

private:
    Vector3 m_Axis{ 0, 100, 0 };
};

// Keeps a rotation in the world, whatever carries it.
class LockRotation : public Component
{
    REFLECTED(LockRotation);

public:
    enum class To {
        Start,   // as it was in the beginning
        None,    // upright, looking forward
        FlatUp,  // lies on its back
        Left,
        Right,
    };

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    To         m_To       = To::Start;
    Quaternion m_Rotation = NoRotation;
};
