#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

class VirtualCamera;

// Stands on a real camera and takes it, after the late hooks, to where a virtual one is: to the one that a director
// shows, else to the one of its channel that was switched on last. Without any, the camera is left alone.
class CameraBrain : public Component
{
public:
    // None: back to the channel's own.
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
    Shot                  m_From;  // where the blend began
    float                 m_BlendSeconds   = 0;
    float                 m_BlendedSeconds = 0;
};
