#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <array>
#include <span>
#include <vector>

class Camera;
struct BallContact;

// Two pictures of the bat beside each other: from the bowler's end, and from the side where the ball touched it.
class DRSCameras : public Component
{
    REFLECTED(DRSCameras);

public:
    enum class DRSCameraTypes { Snicko, HotSpot };

    void ShowCamera(DRSCameraTypes type, const BallContact& contact, bool isRightHanded);
    void ShowHeat(std::span<const Vector3> places);  // shows up to two warm spots in both pictures
    void Hide();

private:
    Handle<Camera>                  m_FrontView;
    Handle<Camera>                  m_SideView;
    std::vector<Handle<GameObject>> m_Panes;  // left and right

    std::array<Handle<Camera>, 2> m_PaneCameras;
    Handle<Camera>                m_MatchCamera;  // switched off meanwhile
};
