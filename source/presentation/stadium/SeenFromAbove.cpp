/*
 * Switches a Drawable, which its object must have, by the height of the main camera. Without a
 * camera the last state stays.
 */
#include "presentation/stadium/SeenFromAbove.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawable.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(SeenFromAbove)
{
    HookOrder(1001);  // after the camera has moved
}

void SeenFromAbove::OnLateFrame()
{
    constexpr float LowestMetres = 12;
    if (const Camera* camera = Camera::GetMain())
        GetComponent<Drawable>()->SetEnabled(camera->GetTransform().GetPosition().y > LowestMetres);
}
