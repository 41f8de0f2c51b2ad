#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

// A place for a camera. It draws nothing itself: a real camera with a CameraBrain of the same channel moves there.
class VirtualCamera : public Component
{
public:
    // All enabled ones, the latest last.
    static const std::vector<VirtualCamera*>& GetActive();

    // Keeps looking at the target; null: in the direction of its object.
    void        SetLookAt(GameObject* target);
    GameObject* GetLookAt() const { return m_LookAt.Get(); }

    float GetFieldOfView() const { return m_FieldOfViewDegrees; }  // vertical
    void  SetFieldOfView(float degrees) { m_FieldOfViewDegrees = degrees; }
    float GetFocus() const { return m_FocusMetres; }  // see Camera
    void  SetFocus(float metres) { m_FocusMetres = metres; }
    int   GetChannel() const { return m_Channel; }

    // The view's direction in this frame. Call it only once per frame, because turning takes time.
    Quaternion Turn(float seconds);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(VirtualCamera);

    Handle<GameObject> m_LookAt;
    float              m_FieldOfViewDegrees = 40;
    float              m_FocusMetres        = 0;
    float              m_LagSeconds         = 0;  // how many seconds it stays behind a moving target
    int                m_Channel            = 0;

    Quaternion m_Rotation  = NoRotation;
    bool       m_HasTurned = false;
};
