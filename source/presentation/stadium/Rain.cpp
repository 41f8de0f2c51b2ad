#include "presentation/stadium/Rain.h"

#include "engine/drawing/Camera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

REFLECT(Rain)
{
    HookOrder(1001);  // after the camera has gone to its place
}

void Rain::OnLateFrame()
{
    // At this distance, divided by its degrees, every lens sees about 5 m from top to bottom.
    constexpr float MetresTimesDegrees = 280;

    const Camera* camera = Camera::GetMain();
    if (!camera || camera->GetFieldOfView() <= 0)
        return;
    const Transform& eye = camera->GetTransform();
    GetTransform().SetPosition(eye.GetPosition() + eye.GetForward() * (MetresTimesDegrees / camera->GetFieldOfView()));
}
