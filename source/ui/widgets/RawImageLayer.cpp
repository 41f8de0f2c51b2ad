/*
 * Hands the target of a camera to the RawImage on the same object. It checks in each late frame,
 * so a new target or camera is picked up by itself.
 */
#include "ui/widgets/RawImageLayer.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/RawImage.h"

REFLECT(RawImageLayer)
{
    OPTIONAL_FIELD(m_TargetCamera);
}

void RawImageLayer::SetTargetCamera(Camera* camera)
{
    m_TargetCamera = camera;
}

void RawImageLayer::OnLateFrame()
{
    const Camera* camera = m_TargetCamera.Get();
    RawImage*     image  = GetComponent<RawImage>();
    // Sets the texture only when it differs; without a camera the image keeps its last one.
    if (camera && image && image->GetTexture() != camera->GetTarget())
        image->SetTexture(camera->GetTarget());
}
