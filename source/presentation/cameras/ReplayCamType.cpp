#include "presentation/cameras/ReplayCamType.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT_ENUM(CameraSubject, Nobody, Ball, Bowler, Striker, StrikersStumps)
REFLECT_ENUM(CameraSide, AsPlaced, BowlersSide, OffSide, AwayFromNonStriker, AwayFromBowlersUmpire, AwayFromSquareLegUmpire)
REFLECT_ENUM(BallPickUp, Never, AtRelease, WhenLevel)
REFLECT_ENUM(CameraWearer, Nobody, Striker, Bowler)
REFLECT_ENUM(SeenThrough, Nobody, Striker, Keeper, Umpire)

REFLECT(ReplayCamType)
{
    FIELD(m_Views);
    FIELD(subject);
    FIELD(side);
    FIELD(picksUpBall);
    FIELD(wornBy);
    FIELD(seesThrough);
    FIELD(spiderBeyond);
}

bool ReplayCamType::GetShows(Defines::ReplayCameraType view) const
{
    return std::ranges::find(m_Views, view) != m_Views.end();
}

void ReplayCamType::GoHome(float sideX)
{
    VirtualCamera& camera = *GetComponent<VirtualCamera>();
    if (!m_Home)
        m_Home = Home{ GetTransform().GetPosition(), GetTransform().GetRotation(), camera.GetFieldOfView() };

    auto [position, rotation, lens] = *m_Home;
    if (position.x * sideX < 0)
    {
        position.x = -position.x;
        rotation   = Quaternion(rotation.w, rotation.x, -rotation.y, -rotation.z);
    }
    GetTransform().SetPose(position, rotation);
    camera.SetFieldOfView(lens);
}
