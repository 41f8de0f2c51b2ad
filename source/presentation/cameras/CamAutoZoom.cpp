#include "presentation/cameras/CamAutoZoom.h"

#include "engine/Math.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

REFLECT(CamAutoZoom)
{
    FIELD(m_BoundSize);
    FIELD(m_FovAdjustTime);
    FIELD(m_Narrowest);
    FIELD(m_Widest);
}

void CamAutoZoom::OnEnable()
{
    Zoom(m_FovAdjustTime);
}

void CamAutoZoom::OnLateFrame()
{
    Zoom(Clock::Get().GetFrameSeconds());
}

void CamAutoZoom::Zoom(float seconds)
{
    VirtualCamera*    camera = GetComponent<VirtualCamera>();
    const GameObject* target = camera ? camera->GetLookAt() : nullptr;
    if (!target)
        return;
    const Vector3 place    = target->GetTransform().GetPosition();
    const float   distance = std::max(glm::distance(place, GetTransform().GetPosition()), 1.0f);
    const float   size     = m_BoundSize + std::max(place.y, 0.0f);
    const float   wanted   = std::clamp(2 * std::atan(size / 2 / distance) / RadiansPerDegree, m_Narrowest, m_Widest);
    const float   now      = camera->GetFieldOfView();
    camera->SetFieldOfView(std::lerp(now, wanted, std::min(seconds / m_FovAdjustTime, 1.0f)));
}
