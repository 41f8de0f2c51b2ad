#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"

class Collider;
class GameObject;

// Walks and looks around in first person, with two sticks, the keys or a gamepad. Solid objects stop it. It needs no internet,
// because everything in the gallery is on the device.
class FPSController : public Component
{
    REFLECTED(FPSController);

public:
    void SetCanMove(bool canMove) { m_CanMove = canMove; }

    // While a popup is open, the camera shows the item.
    void SetCameraOnShowPopup(bool isFree, bool looksUp);
    // Walks to this point, and takes its direction.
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

    bool    m_CanMove    = true;
    bool    m_CanRotateX = true;
    float   m_RotationX  = 0;  // of the camera, in degrees; positive looks down
    TweenId m_Tilt       = TweenId::None;
};
