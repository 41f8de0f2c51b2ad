#include "ui/LivePicture.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/UiRect.h"

GameObject* LivePicture::Open(const std::string& models)
{
    if (!m_Loading)
        m_Loading = Resources::Get().StartLoading<Template>(models);
    if (!m_Loading->asset)
        return nullptr;
    m_Models = &m_Loading->asset->Instantiate();
    m_Loading.reset();
    m_Models.Get()->GetBelow<Camera>()->SetEnabled(false);  // until the models have taken their poses
    return m_Models.Get();
}

void LivePicture::Close()
{
    m_Loading.reset();
    if (GameObject* models = m_Models.Get())
        models->Destroy();
}

void LivePicture::Show(RawImage& image)
{
    constexpr float Detail = 1.5f;  // more pixels than on the screen, for smooth edges
    Camera&         camera = *m_Models.Get()->GetBelow<Camera>();
    const Vector2   pixels =
        glm::max(UiRect::Of(image.GetGameObject()).GetSize() * Canvas::GetPixelsPerUnit() * Detail, Vector2(1));
    if (!camera.GetTarget() || camera.GetTarget()->GetWidth() != static_cast<int>(pixels.x))
    {
        const auto picture = std::make_shared<RenderTexture>(static_cast<int>(pixels.x), static_cast<int>(pixels.y));
        camera.SetTarget(picture);
        camera.SetIsPatient(true);
        camera.SetEnabled(true);
        image.SetTexture(picture);
    }
    else if (camera.GetIsComplete())
    {
        camera.SetIsPatient(false);  // a player who is in sight loses no piece, however busy the device is
        image.SetEnabled(true);
    }
}
