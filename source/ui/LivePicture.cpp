#include "ui/LivePicture.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/UiRect.h"

void ShowLivePicture(Camera& camera, RawImage& image)
{
    constexpr float Detail = 1.5f;  // more pixels than the screen's make smooth edges
    const Vector2   pixels =
        glm::max(UiRect::Of(image.GetGameObject()).GetSize() * Canvas::GetPixelsPerUnit() * Detail, Vector2(1));
    if (camera.GetTarget() && camera.GetTarget()->GetWidth() == static_cast<int>(pixels.x))
        return;
    const auto picture = std::make_shared<RenderTexture>(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
    camera.SetTarget(picture);
    camera.SetEnabled(true);
    image.SetTexture(picture);
    image.SetEnabled(true);
}
