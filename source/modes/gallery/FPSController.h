#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

class Collider;
class GameObject;

// Walks and looks around in first person, by two sticks, the keys or a gamepad. What is solid stops it.
class FPSController : public Component
{
    REFLECTED(FPSController);

public:
    void SetCanMove(bool canMove) { m_CanMove = canMove; }

    // While a popup is read, the eyes rest on the item.
    void SetCameraOnShowPopup(bool isFree, bool looksUp);
    // To a place from which something is seen well, and turned as that place is.
    void WalkTo(const GameObject& point);

protected:
    void OnFrame() override;

private:
    void Walk(Vector3 way);
    void Look(float seconds);

    Handle<GameObject> m_PlayerCamera;
    Handle<Collider>   m_Body;
    float              m_WalkingSpeed     = 7.5f;  // m/s
    float              m_LookSpeed        = 120;   // degrees a second
    float              m_LookXLimit       = 45;    // degrees, up and down
    float              m_LowerBoundCamera = 5;
    float              m_UpperBoundCamera = -5;

    bool  m_CanMove    = true;
    bool  m_CanRotateX = true;
    float m_RotationX  = 0;  // of the eyes, in degrees; positive looks down
    float m_RestingX   = 0;  // where they turn to while a popup is open
};
