#pragma once

#include "baker/clips/BodyPose.h"

#include <vector>

// Where the feet of a runner touch the ground. Each foot stays in its place until it is lifted, so it never slides, even when
// he starts, turns or stops.
class Footsteps
{
public:
    // The body at one moment of a clip, relative to the clip's start.
    struct Moment
    {
        BodyPose pose;  // the clip's pose; its feet count when he doesn't run
        float    strides         = 0;
        float    metresPerSecond = 0;
    };
    explicit Footsteps(std::vector<Moment> moments);

    // The legs relative to the player.
    std::array<LegPose, 2> GetLegs(std::size_t moment) const;
    float                  GetYawOfLegs(std::size_t moment) const;  // in degrees: the way he runs, or its opposite

private:
    struct Contact
    {
        float   lands = 0, leaves = 0;  // counted in moments
        Vector3 place = Zero;
        float   yaw   = 0;
        bool    stays = false;  // until the next run
    };

    struct Body
    {
        Vector3 place  = Zero;
        float   facing = 0, metresPerSecond = 0;
        float   towards = 0;  // the direction of running relative to his view, in degrees
    };

    void                 AddRun(Side side, std::size_t first, std::size_t last);
    std::vector<Contact> FindContacts(Side side, std::size_t first, std::size_t last) const;
    void                 KeepInReach(Contact& contact, float latest) const;
    Contact              GetPosed(Side side, std::size_t moment) const;
    Body                 GetBody(float moment) const;
    float                GetMomentOf(float strides) const;
    LegPose              GetLeg(Side side, std::size_t moment) const;
    LegPose              PlaceFoot(Side side, std::size_t moment, Vector3 place, float yaw, float pitch, float toes) const;

    std::vector<Moment>                 m_Moments;
    std::array<std::vector<Contact>, 2> m_Contacts;
};
