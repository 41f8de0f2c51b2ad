#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

class VirtualCamera;

// Moves its camera, after the late hooks, to a virtual camera: the one that a director shows, otherwise the latest one of its
// channel that was enabled. Without any, the camera isn't moved.
class CameraBrain : public Component
{
public:
    // Null: the channel's camera again.
    void Show(VirtualCamera* camera, float blendSeconds = 0);

    VirtualCamera* GetLive() const { return m_Live.Get(); }

protected:
    void OnEnable() override;
    void OnLateFrame() override;

private:
    REFLECTED(CameraBrain);

    struct Shot
    {
        Vector3    position           = Zero;
        Quaternion rotation           = NoRotation;
        float      fieldOfViewDegrees = 60;
    };

    VirtualCamera* Choose() const;

    int m_Channel = 0;

    Handle<VirtualCamera> m_Directed;
    Handle<VirtualCamera> m_Live;
    Shot                  m_From;  // the view at the start of the blend
    float                 m_BlendSeconds   = 0;
    float                 m_BlendedSeconds = 0;
};
