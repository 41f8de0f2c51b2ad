#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "presentation/cameras/Framing.h"

#include <optional>

// Beside a virtual camera: turns it after its target. It may lag behind and make room for a companion, but the target never
// leaves the picture. A CamAutoZoom on the same object sets the lens.
class CameraLookat : public Component
{
    REFLECTED(CameraLookat);

public:
    // The companion is whom the target is about to meet: the striker, or the fielder who goes for the ball.
    void        SetTarget(GameObject* target, GameObject* companion = nullptr);
    GameObject* GetTarget() const { return m_Target.object.Get(); }

    std::optional<Vector3> GetTargetPlace() const;  // of a person: the middle of his body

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
    bool    m_KeepsGround = true;         // in the picture below a ball in the air, as far as the lens allows
    float   m_LongestLead = 20;           // metres of room towards a companion who is further away

    Subject                m_Target, m_Companion;
    std::optional<Vector2> m_Aim;  // none until the first frame, which doesn't lag
};
