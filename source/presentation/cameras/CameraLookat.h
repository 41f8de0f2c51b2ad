#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "presentation/cameras/Framing.h"

#include <limits>
#include <optional>

// Turns the virtual camera on its object to a target. It may lag a little and leave room for a companion, but the target never
// leaves the picture. A CamAutoZoom on the same object sets the field of view.
class CameraLookat : public Component
{
    REFLECTED(CameraLookat);

public:
    // The companion is the person whom the target will reach next: the striker, or the fielder who goes for the ball. `room` may
    // shorten the camera's longest lead.
    void        SetTarget(GameObject* target, GameObject* companion = nullptr, float room = std::numeric_limits<float>::max());
    GameObject* GetTarget() const { return m_Target.object.Get(); }

    std::optional<Vector3> GetTargetPlace() const;  // for a person, the middle of the body

    static float GetAspect();  // of the screen

protected:
    void OnEnable() override { m_Aim.reset(); }
    void OnLateFrame() override;

private:
    struct Subject
    {
        Handle<GameObject> object;
        bool               isPerson = false;
    };

    static Subject MakeSubject(GameObject* object);
    Framing        FrameSubjects(Vector3 target, float aspect) const;

    float   m_LagSeconds = 0.15f;
    Vector2 m_ElevationRange{ -80, 80 };  // degrees
    bool    m_KeepsGround = true;         // below a ball in the air, the ground stays in the picture as far as possible
    float   m_LongestLead = 20;           // metres of room towards a companion who is farther away

    Subject                m_Target, m_Companion;
    float                  m_Room = 0;  // metres, towards the companion
    std::optional<Vector2> m_Aim;       // none before the first frame, in which the camera doesn't lag
};
