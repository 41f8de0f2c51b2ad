#pragma once

#include "engine/physics/Shape.h"

#include <limits>
#include <optional>
#include <span>
#include <vector>

class Body;
class Collider;

// Moves all bodies through a fixed step, and reports their contacts. Part of Physics, and only for this folder.
//
// Each object has a movement for the step: scenery from its last place, bodies by their velocity or to where code puts them.
// The earliest contact is found and reported, again and again, and a body that it deflects gets a new movement for the rest of
// the step.
class Simulation
{
public:
    // These can also be called while contacts are reported.
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Add(Body& body);
    void Remove(Body& body);

    void RunStep(Vector3 gravity, float seconds);

    template <class Visit>
    void ForEachCollider(const Visit& visit) const
    {
        for (const Part& part : m_Parts)
            if (part.collider)
                visit(*part.collider);
    }

private:
    static constexpr std::size_t Scenery = std::numeric_limits<std::size_t>::max();

    // A moving collider. Times go from 0 to 1 through the step.
    struct Part
    {
        Collider*     collider = nullptr;  // null after it was disabled
        std::size_t   mover    = Scenery;
        bool          isNew    = true;  // it had no place before
        bool          isStill  = true;
        std::uint32_t reading  = 0;  // the version of the collider's transform for this movement
        float         begin    = 0;
        Motion        way;
        Bounds        swept;
    };

    struct Meeting
    {
        float       moment = 0;
        Gap         gap;
        std::size_t own   = 0;  // index of a part
        std::size_t other = 0;
    };

    // A moving body.
    struct Mover
    {
        Body*                  body     = nullptr;  // null after it was disabled
        bool                   isNew    = true;
        bool                   isGuided = false;  // moved by code, not by its velocity
        float                  begin    = 0;
        Motion                 way;
        Vector3                stand   = Zero;  // the last place of its object
        std::uint32_t          changes = 0;     // the version of its motion for this movement
        Pose                   localTarget;     // the exact final pose of a kinematic body
        int                    meetings    = 0;
        bool                   isNextKnown = false;
        std::optional<Meeting> next;
    };

    // A reported contact.
    struct Touch
    {
        Collider* own       = nullptr;
        Collider* other     = nullptr;
        bool      isTrigger = false;
    };

    std::size_t FindMover(const Body* body) const;
    Body*       FindCarrier(const Collider& collider) const;
    void        FindCarriers(const Body& body);
    void        Tidy();

    void StartScenery();
    void FollowScenery();
    void Start(Mover& mover, Vector3 gravity);
    void Plan(std::size_t index, const Pose& before);
    void Finish(Mover& mover);
    void SetWay(Part& part, const Motion& way);

    Mover*                 FindEarliest();
    std::optional<Meeting> FindNext(std::size_t mover) const;
    std::optional<Meeting> FindMeeting(std::size_t own, std::size_t other) const;
    void                   Handle(const Meeting& meeting);
    void                   Stand(std::size_t index, Vector3 aside);
    void                   GoOn(std::size_t index);
    void                   Bounce(const Part& own, const Part& other, const Gap& gap);
    void                   Tell(const Meeting& meeting, float closingSpeed);
    void                   EndTouches();

    bool         GetIsCarried(const Pose& from, const Pose& to, float reach) const;
    bool         GetIsGuided(const Body& body, const Pose& before) const;
    bool         GetIsFree(const Part& part) const;
    bool         GetIsSolid(const Part& own, const Part& other) const;
    bool         GetIsBefore(const Meeting& a, const Meeting& b) const;
    Pose         GetPoseNow(const Motion& way, float begin) const;
    Vector3      GetVelocity(const Part& part, Vector3 place) const;
    const Touch* FindTouch(const Collider& own, const Collider& other) const;
    static bool  GetIsAmong(const Touch& touch, std::span<const Touch> touches);

    std::vector<Part>  m_Parts;  // by number, except for those added during the step
    std::vector<Mover> m_Movers;
    std::vector<Touch> m_Touches;
    std::vector<Touch> m_Ended;
    std::uint32_t      m_LastNumber = 0;
    bool               m_IsUntidy   = false;
    float              m_Seconds    = 0;
    float              m_Now        = 0;  // the current time in the step
};
