#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

// A ball that follows a computed path until it is close to the ground. After that, physics moves it.
class SimplePhysics : public Component
{
    REFLECTED(SimplePhysics);

protected:
    void OnCreate() override;
    void OnStep() override;

private:
    void Throw();

    static constexpr Vector3 Velocity{ 0, 2, -8 };

    Vector3 m_InitialPos = Zero;
    float   m_Seconds    = 0;
    bool    m_IsFlying   = true;  // on the computed path
};
