#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class Camera;

// Shows on a canvas what a camera draws into its texture.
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
