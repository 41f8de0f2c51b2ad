#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "presentation/cameras/Framing.h"

#include <vector>

// What moves a camera. Each stands beside a CameraLookat, which then turns it.

// Flies behind its target, down the pitch.
class FollowCam : public Component
{
    REFLECTED(FollowCam);

protected:
    void OnLateFrame() override;

private:
    float zDistance   = 2.5f;
    float m_FurthestZ = 5.5f;  // it stops short of the striker
};

// Sits on a helmet or a cap.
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

// Stays at the same distance from a person wherever he goes, and circles away from whoever steps between them.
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
