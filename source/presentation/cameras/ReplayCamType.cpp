#include "presentation/cameras/ReplayCamType.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT_ENUM(CameraSubject, Nobody, Ball, Bowler, Striker, StrikersStumps)
REFLECT_ENUM(CameraSide, AsPlaced, BowlersSide, OffSide, AwayFromNonStriker, BallsSide, AwayFromShot)
REFLECT_ENUM(CameraPlacement, OfScene, OnWire, BesideWicket)
REFLECT_ENUM(BallPickUp, Never, AtRelease, WhenLevel)
REFLECT_ENUM(CameraWearer, Nobody, Striker, Bowler)
REFLECT_ENUM(SeenThrough, Nobody, Striker, Keeper, Umpire, Stewards)

REFLECT(ReplayCamType)
{
    FIELD(m_Views);
    FIELD(placement);
    FIELD(subject);
    FIELD(side);
    FIELD(picksUpBall);
    FIELD(wornBy);
    FIELD(seesThrough);
    FIELD(spiderBeyond);
    FIELD(lingersOnHit);
    FIELD(hidesTrail);
    FIELD(nextAtRelease);
}

bool ReplayCamType::GetShows(Defines::ReplayCameraType view) const
{
    return std::ranges::find(m_Views, view) != m_Views.end();
}

void ReplayCamType::GoHome(float sideX)
{
    const Home home = GetHome(sideX);
    if (!m_Home)
        m_Home = GetHome(0);
    GetTransform().SetPose(home.position, home.rotation);
    GetComponent<VirtualCamera>()->SetFieldOfView(home.lens);
}

ReplayCamType::Home ReplayCamType::GetHome(float sideX) const
{
    Home home = m_Home ? *m_Home
                       : Home{ GetTransform().GetPosition(), GetTransform().GetRotation(),
                               GetComponent<VirtualCamera>()->GetFieldOfView() };
    if (home.position.x * sideX < 0)
    {
        home.position.x = -home.position.x;
        home.rotation   = Quaternion(home.rotation.w, home.rotation.x, -home.rotation.y, -home.rotation.z);
    }
    return home;
}
