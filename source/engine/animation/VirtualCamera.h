#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

// A place to film from. It draws nothing: the real camera goes there that has a CameraBrain of the same channel.
class VirtualCamera : public Component
{
public:
    // Those that are switched on, the latest last.
    static const std::vector<VirtualCamera*>& GetActive();

    // Turns to it, wherever it goes; none: it looks as its object does. Several at once: give it a TargetGroup.
    void        SetLookAt(GameObject* target);
    GameObject* GetLookAt() const { return m_LookAt.Get(); }

    float GetFieldOfView() const { return m_FieldOfViewDegrees; }  // vertical
    void  SetFieldOfView(float degrees) { m_FieldOfViewDegrees = degrees; }
    float GetFocus() const { return m_FocusMetres; }  // as a Camera has it
    void  SetFocus(float metres) { m_FocusMetres = metres; }
    int   GetChannel() const { return m_Channel; }

    // Where it looks in this frame. Turning takes time, so it is asked once a frame, by its brain.
    Quaternion Turn(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(VirtualCamera);

    Handle<GameObject> m_LookAt;
    float              m_FieldOfViewDegrees = 40;
    float              m_FocusMetres        = 0;
    float              m_LagSeconds         = 0;  // how far it stays behind a target that moves evenly
    int                m_Channel            = 0;

    Quaternion m_Rotation  = NoRotation;
    bool       m_HasTurned = false;
};

// Keeps its object in the middle of others, for cameras that look at several.
class TargetGroup : public Component
{
public:
    struct Member
    {
        Handle<GameObject> object;
        float              weight = 1;
    };

    std::vector<Member>&       GetMembers() { return m_Members; }
    const std::vector<Member>& GetMembers() const { return m_Members; }

protected:
    void OnLateFrame() override;

private:
    REFLECTED(TargetGroup);

    std::vector<Member> m_Members;
};
