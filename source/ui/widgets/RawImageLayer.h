#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Camera;

// Shows the texture of a camera on a canvas.
class RawImageLayer : public Component
{
    REFLECTED(RawImageLayer);

public:
    void SetTargetCamera(Camera* camera);

protected:
    void OnLateFrame() override;

private:
    Handle<Camera> m_TargetCamera;
};
