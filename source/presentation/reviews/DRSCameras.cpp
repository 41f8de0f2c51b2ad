#include "presentation/reviews/DRSCameras.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/PictureEffects.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"
#include "match/ball/BallContact.h"
#include "ui/widgets/RawImageLayer.h"

REFLECT(DRSCameras)
{
    FIELD(m_FrontView);
    FIELD(m_SideView);
    FIELD(m_Panes);
}

namespace
{
constexpr float EdgeCameraMetres = 6;

void AimAt(const Camera& camera, Vector3 place, Vector3 from)
{
    camera.GetTransform().SetPosition(place + from * EdgeCameraMetres);
    camera.GetTransform().LookAt(place);
}
}

void DRSCameras::ShowCamera(DRSCameraTypes type, const BallContact& contact, bool isRightHanded)
{
    const float   toOff   = isRightHanded ? -1 : 1;
    const float   toEdge  = contact.batSide == BatCollisionType::INSIDE_EDGE ? -toOff : toOff;
    const Vector3 subject = { contact.place.x, std::max(contact.place.y, 0.5f), contact.place.z };
    AimAt(*m_FrontView.Get(), subject, { 0.04f * toOff, 0.12f, -1 });
    AimAt(*m_SideView.Get(), subject, { toEdge, 0.08f, 0 });
    m_PaneCameras = { isRightHanded ? m_SideView : m_FrontView, isRightHanded ? m_FrontView : m_SideView };

    for (std::size_t side = 0; side < m_PaneCameras.size(); ++side)
    {
        Camera&        camera  = *m_PaneCameras[side].Get();
        RawImageLayer& picture = *m_Panes.at(side).Get()->GetBelow<RawImageLayer>(true);
        if (!camera.GetTarget())
        {
            const Vector2    size   = UiRect::Of(picture.GetGameObject()).GetSize();
            const glm::ivec2 pixels = glm::max(size * Canvas::GetPixelsPerUnit(), 1.f);
            camera.SetTarget(std::make_shared<RenderTexture>(pixels.x, pixels.y));
        }
        camera.GetGameObject().SetActive(true);
        picture.SetTargetCamera(&camera);
        camera.GetComponent<ThermalVision>()->SetEnabled(type == DRSCameraTypes::HotSpot);
    }
    ShowHeat({});

    if (Camera* main = Camera::GetMain())
    {
        m_MatchCamera = main;
        main->SetEnabled(false);
    }
}

void DRSCameras::ShowHeat(std::span<const Vector3> places)
{
    constexpr std::array<const char*, 2> Glows{ "Heat", "SecondHeat" };

    for (std::size_t side = 0; side < m_PaneCameras.size(); ++side)
        for (std::size_t i = 0; i < Glows.size(); ++i)
        {
            GameObject& glow = *m_Panes.at(side).Get()->FindBelow(Glows[i]);
            glow.SetActive(i < places.size());
            if (i >= places.size())
                continue;
            const Vector2 seen = m_PaneCameras[side].Get()->WorldToViewport(places[i]);
            UiRect::Of(glow).SetPosition((seen - 0.5f) * UiRect::Of(*glow.GetParent()).GetSize());
        }
}

void DRSCameras::Hide()
{
    for (const Handle<Camera>& camera : { m_FrontView, m_SideView })
    {
        camera.Get()->GetGameObject().SetActive(false);
        camera.Get()->SetTarget(nullptr);
    }
    if (Camera* main = std::exchange(m_MatchCamera, nullptr).Get())
        main->SetEnabled(true);
}
