#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "presentation/cameras/Framing.h"

#include <vector>

// Components that move a camera. Each stands on the object of a CameraLookat, which then turns the camera.

// Follows its target down the pitch, from behind.
class FollowCam : public Component
{
    REFLECTED(FollowCam);

protected:
    void OnLateFrame() override;

private:
    float zDistance   = 2.5f;
    float m_FurthestZ = 5.5f;  // it stops short of the striker
};

// Attaches the camera to a helmet or a cap.
class RigController : public Component
{
    REFLECTED(RigController);

public:
    void setRig(GameObject* rig) { m_Rig = rig; }

protected:
    void OnLateFrame() override;

private:
    Handle<GameObject> m_Rig;
};

// Keeps the same distance from a person who moves, and turns aside if somebody comes in between.
class CloseUpDolly : public Component
{
    REFLECTED(CloseUpDolly);

public:
    void Begin(const Standpoint& standpoint, std::vector<Handle<GameObject>> others);

protected:
    void OnLateFrame() override;

private:
    Standpoint                      m_Standpoint;
    std::vector<Handle<GameObject>> m_Others;
};

std::vector<Vector3> GetPlacesOf(const std::vector<Handle<GameObject>>& objects);
