#include "presentation/stadium/Rain.h"

#include "engine/drawing/Camera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT(Rain)
{
    HookOrder(1001);  // after the camera has moved
}

void Rain::OnLateFrame()
{
    // With this distance, divided by the field of view in degrees, every camera sees about 5 m from top to bottom.
    constexpr float MetresTimesDegrees = 280;

    const Camera* camera = Camera::GetMain();
    if (!camera || camera->GetFieldOfView() <= 0)
        return;
    const Transform& eye = camera->GetTransform();
    GetTransform().SetPosition(eye.GetPosition() + eye.GetForward() * (MetresTimesDegrees / camera->GetFieldOfView()));
}
