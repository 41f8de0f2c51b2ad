#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// Rotates the object around its own axes, in degrees per second.
class AxisRotator : public Component
{
    REFLECTED(AxisRotator);

protected:
    void OnFrame() override;

private:
    Vector3 m_Axis{ 0, 100, 0 };
};

// Keeps the object's rotation in the world, even if its parent turns.
class LockRotation : public Component
{
    REFLECTED(LockRotation);

public:
    enum class To {
        Start,   // as at the start
        None,    // upright, looking forward
        FlatUp,  // lying on its back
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
