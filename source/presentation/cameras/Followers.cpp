#include "presentation/cameras/Followers.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "presentation/cameras/CameraLookat.h"

namespace
{
constexpr int FollowerOrder = 940;  // after the actors have moved in this frame

std::optional<Vector3> GetFollowedPlace(const Component& follower)
{
    const CameraLookat* look = follower.GetComponent<CameraLookat>();
    return look ? look->GetTargetPlace() : std::nullopt;
}
}

REFLECT(FollowCam)
{
    HookOrder(FollowerOrder);
    FIELD(zDistance);
    FIELD(m_FurthestZ);
}

REFLECT(RigController)
{
    HookOrder(FollowerOrder);
}

REFLECT(CloseUpDolly)
{
    HookOrder(FollowerOrder);
}

void FollowCam::OnLateFrame()
{
    constexpr float Lift = 0.3f, Lowest = 0.5f;

    if (const std::optional<Vector3> place = GetFollowedPlace(*this))
        GetTransform().SetPosition(
            { place->x, std::max(place->y + Lift, Lowest), std::min(place->z - zDistance, m_FurthestZ) });
}

void RigController::OnLateFrame()
{
    if (const GameObject* rig = m_Rig.Get())
        GetTransform().SetPosition(rig->GetTransform().GetPosition());
}

void CloseUpDolly::Begin(const Standpoint& standpoint, std::vector<Handle<GameObject>> others)
{
    m_Standpoint = standpoint;
    m_Others     = std::move(others);
    if (const std::optional<Vector3> subject = GetFollowedPlace(*this))
        m_Standpoint.bearing = FindClearBearing(*subject, standpoint, GetPlacesOf(m_Others));
}

void CloseUpDolly::OnLateFrame()
{
    constexpr float DegreesPerSecond = 45;

    const std::optional<Vector3> subject = GetFollowedPlace(*this);
    if (!subject)
        return;
    const float clear    = FindClearBearing(*subject, m_Standpoint, GetPlacesOf(m_Others));
    m_Standpoint.bearing = MoveTowards(m_Standpoint.bearing, clear, DegreesPerSecond * Clock::Get().GetFrameSeconds());
    GetTransform().SetPosition(GetPlaceOfStandpoint(*subject, m_Standpoint));
}

std::vector<Vector3> GetPlacesOf(const std::vector<Handle<GameObject>>& objects)
{
    std::vector<Vector3> places;
    for (const Handle<GameObject>& object : objects)
        if (object)
            places.push_back(object.Get()->GetTransform().GetPosition());
    return places;
}
