#pragma once

#include "baker/clips/BodyPose.h"

#include <vector>

// Where the feet of somebody who runs come down. Each stays where it has landed until it leaves the ground, so that none
// slides: not at a start, a turn or a stop either.
class Footsteps
{
public:
    // The body at one moment of a clip, from where the clip began.
    struct Moment
    {
        BodyPose pose;  // as the clip has it: its feet count where he doesn't run
        float    strides         = 0;
        float    metresPerSecond = 0;
    };
    explicit Footsteps(std::vector<Moment> moments);

    // As the player sees his legs.
    std::array<LegPose, 2> GetLegs(std::size_t moment) const;
    float                  GetYawOfLegs(std::size_t moment) const;  // in degrees: where he runs, unless it is backwards

private:
    struct Contact
    {
        float   lands = 0, leaves = 0;  // counted in moments
        Vector3 place = Zero;
        float   yaw   = 0;
        bool    stays = false;  // until he runs again
    };

    struct Body
    {
        Vector3 place  = Zero;
        float   facing = 0, metresPerSecond = 0;
        float   towards = 0;  // where he runs, from where he looks: degrees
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
