/*
 * Moves bodies through a fixed step by going from one contact to the next in order of time.
 * RunStep gives parts and movers a way for the step, then repeatedly takes the earliest meeting,
 * puts its bodies at that moment, bounces them, tells listeners and plans new ways for whatever
 * was changed. m_Now is the moment within the step, from 0 to 1, and a way runs from its own begin
 * to 1. Parts, movers and meetings refer to each other by index, so during a step entries are only
 * appended or emptied, and Tidy erases and sorts before the next one.
 */
#include "engine/physics/Simulation.h"

#include "engine/Attempt.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/scenes/GameObject.h"

namespace
{
// Faster than everything in play, including the end of a bat. Faster movements count as jumps, without contacts on the way.
constexpr float FastestCarried = 100;
// Takes over where FastestCarried would allow less, in steps shorter than 0.0025 s: at 0.001 s
// that would be just 0.1 m.
constexpr float NearestJump    = 0.25f;  // in metres, because steps are short in slow motion

// Slower balls don't bounce, or they would never come to rest.
constexpr float SlowestBounce = 0.2f;

// Objects that rest on others approach them more slowly than this, because of rounding.
constexpr float SlowestClosing = 0.001f;

// Shapes must separate by this distance before a new contact counts.
constexpr float PartedDistance = 0.001f;

// A ball that is stuck in a corner waits for the next step.
constexpr int MostMeetings = 32;

Pose GetPose(const Body& body)
{
    const Transform& transform = body.GetTransform();
    return { transform.GetPosition(), transform.GetRotation() };
}

Vector3 Without(Vector3 vector, Axes frozen)
{
    return { frozen.x ? 0 : vector.x, frozen.y ? 0 : vector.y, frozen.z ? 0 : vector.z };
}

// The turn is multiplied from the left, so the spin is around world axes: (0, 2, 0) over 0.5 s
// turns by 1 radian around Y.
Pose Fly(const Pose& from, Vector3 velocity, Vector3 spin, float seconds)
{
    Pose        to{ from.position + velocity * seconds, from.rotation };
    const float speed = glm::length(spin);
    // Without spin there is no axis, and the division would give NaN.
    if (speed > 0)
        to.rotation = glm::normalize(glm::angleAxis(speed * seconds, spin / speed) * from.rotation);
    return to;
}

// Covers every rotation on the way, because the reach is the distance to the farthest point. From
// x = 0 to x = 4 with a reach of 0.5, the centre is at 2 and the box extends 2.5 to each side.
Bounds GetSweptBounds(const Motion& way, float reach)
{
    const Vector3 from = way.from.position;
    const Vector3 to   = way.to.position;
    return { (from + to) * 0.5f, glm::abs(from - to) * 0.5f + reach };
}

// Boxes up to TouchDistance apart still count, otherwise pairs that Sweep would report as touching
// could be dropped here.
bool GetOverlap(const Bounds& a, const Bounds& b)
{
    const Vector3 apart = glm::abs(a.center - b.center);
    const Vector3 reach = a.extents + b.extents + TouchDistance;
    return apart.x <= reach.x && apart.y <= reach.y && apart.z <= reach.z;
}

void Send(std::string_view method, const Contact& contact)
{
    GameObject& object = contact.own.GetGameObject();
    const Body* body   = contact.own.GetBody();
    // The collider may sit on a child of the body's object. Then both objects get the message; if
    // they are the same, it is sent once.
    const auto  send   = [&] {
        object.Send(method, &contact);
        if (body && &body->GetGameObject() != &object)
            body->GetGameObject().Send(method, &contact);
    };
    Attempt(send, [&] {
        return std::string(method) + " of \"" + object.GetName() + "\" with \"" + contact.other.GetGameObject().GetName() +
               "\"";
    });
}
}

void Simulation::Add(Collider& collider)
{
    // The number is kept when a collider is removed and added again, so its place in the order of
    // Tidy and GetIsBefore stays the same.
    if (collider.m_Number == 0)
        collider.m_Number = ++m_LastNumber;
    collider.m_Body = FindCarrier(collider);

    Part part;
    part.collider = &collider;
    part.mover    = FindMover(collider.m_Body);
    m_Parts.push_back(part);
    m_IsUntidy = true;
}

// May run inside a message, while RunStep holds indices, so the part is only emptied. Its touches
// are dropped without an exit message. Entries of m_Ended are blanked instead of erased, because
// EndTouches may be walking through that list.
void Simulation::Remove(Collider& collider)
{
    for (Part& part : m_Parts)
        if (part.collider == &collider)
            part.collider = nullptr;
    const auto concerns = [&](const Touch& touch) { return touch.own == &collider || touch.other == &collider; };
    std::erase_if(m_Touches, concerns);
    std::ranges::replace_if(m_Ended, concerns, Touch{});
    collider.m_Body = nullptr;
    m_IsUntidy      = true;
}

void Simulation::Add(Body& body)
{
    Mover mover;
    mover.body = &body;
    m_Movers.push_back(mover);
    // Must follow the push, because FindCarrier passes over bodies that have no mover.
    FindCarriers(body);
}

void Simulation::Remove(Body& body)
{
    for (Mover& mover : m_Movers)
        if (mover.body == &body)
            mover.body = nullptr;
    // The mover is already emptied, so no collider can be assigned to this body again.
    FindCarriers(body);
}

std::size_t Simulation::FindMover(const Body* body) const
{
    if (body)
        for (std::size_t i = 0; i < m_Movers.size(); ++i)
            if (m_Movers[i].body == body)
                return i;
    return Scenery;
}

// The nearest registered body on the object or its parents carries the collider. Without one, the
// collider is scenery.
Body* Simulation::FindCarrier(const Collider& collider) const
{
    for (const GameObject* object = &collider.GetGameObject(); object; object = object->GetParent())
        if (Body* body = object->Get<Body>(); FindMover(body) != Scenery)
            return body;
    return nullptr;
}

// For all colliders that belong to a body, or did so before.
void Simulation::FindCarriers(const Body& body)
{
    for (Part& part : m_Parts)
        if (part.collider &&
            (part.collider->m_Body == &body || part.collider->GetGameObject().GetIsBelow(body.GetGameObject())))
        {
            // The old way belonged to the former mover. As long as the part is marked as new,
            // FindNext leaves it out.
            part.collider->m_Body = FindCarrier(*part.collider);
            part.mover            = FindMover(part.collider->m_Body);
            part.isNew            = true;
        }
    m_IsUntidy = true;
}

// Must not run between the meetings of a step, because it shifts the indices they hold.
void Simulation::Tidy()
{
    if (!m_IsUntidy)
        return;
    m_IsUntidy = false;
    std::erase_if(m_Movers, [](const Mover& mover) { return !mover.body; });
    // Before sorting, which reads the number of every collider.
    std::erase_if(m_Parts, [](const Part& part) { return !part.collider; });
    std::ranges::sort(m_Parts, {}, [](const Part& part) { return part.collider->m_Number; });
    // Erasing movers has shifted the indices of those behind them.
    for (Part& part : m_Parts)
        part.mover = FindMover(part.collider->m_Body);
}

void Simulation::RunStep(Vector3 gravity, float seconds)
{
    Tidy();
    if (m_Movers.empty())
    {
        // Without moving bodies there are no contacts, so the movement of scenery isn't tracked.
        for (Part& part : m_Parts)
            part.isNew = true;
        return;
    }

    // Both are needed by the planning below: GetIsCarried and Plan use the length of the step, and
    // SetWay stores m_Now as the begin.
    m_Seconds = seconds;
    m_Now     = 0;
    // Meetings found in the last step have outdated moments, and their part indices may be wrong
    // after Tidy.
    for (Mover& mover : m_Movers)
        mover.isNextKnown = false;
    StartScenery();
    for (Mover& mover : m_Movers)
        Start(mover, gravity);
    // Works on a copy, because a listener that adds a body can move m_Movers to other memory.
    // Stand counts a meeting for the mover each time, and FindNext gives up at MostMeetings, so a
    // body can't hold up the step forever.
    while (const Mover* earliest = FindEarliest())
        Handle(Meeting(*earliest->next));
    // A body that was enabled during a contact doesn't move in this step.
    for (Mover& mover : m_Movers)
        if (mover.body && !mover.isNew)
            Finish(mover);
    // Needs the final poses: shapes that part and meet again within the step are still touching.
    EndTouches();
}

void Simulation::StartScenery()
{
    for (Part& part : m_Parts)
    {
        if (part.mover != Scenery)
            continue;
        const Collider& collider = *part.collider;
        collider.Read();
        // Scenery that moved in the last step isn't still, so it passes here once more and gets a
        // way with equal ends. Otherwise GetVelocity would go on reporting its old speed.
        if (part.isStill && !part.isNew && part.reading == collider.m_Reading)
            continue;
        const Pose& from  = part.way.to;
        // Scenery that moved a plausible distance sweeps from its last pose and can hit a ball on
        // the way. After a jump it simply appears at its new place.
        const bool  isPut = part.isNew || !GetIsCarried(from, collider.m_Pose, collider.m_Shape.GetReach());
        SetWay(part, { isPut ? collider.m_Pose : from, collider.m_Pose });
    }
}

// Scenery that was changed during a contact has its new place from now on.
void Simulation::FollowScenery()
{
    for (Part& part : m_Parts)
    {
        if (!part.collider || part.mover != Scenery)
            continue;
        part.collider->Read();
        if (part.isNew || part.reading != part.collider->m_Reading)
            SetWay(part, { part.collider->m_Pose, part.collider->m_Pose });
    }
}

void Simulation::Start(Mover& mover, Vector3 gravity)
{
    Body& body = *mover.body;
    if (mover.isNew)
        body.m_Order = Body::Order::Place;
    mover.isNew    = false;
    mover.meetings = 0;

    // The end of the last way. A transform that differs from it was changed by code since then.
    const Pose before = mover.way.to;
    if (!body.m_IsKinematic && !GetIsGuided(body, before))
    {
        // The pull for the whole step is added before the way is planned: with a gravity of 9.81,
        // a resting body starts a step of 0.02 s at 0.196 m/s downwards.
        const Vector3 pull = (body.m_UsesGravity ? gravity : Zero) + body.m_Force / body.m_Mass;
        // The factor stops at 0, so strong drag halts a body but doesn't reverse it: a drag of 60
        // over 0.02 s would otherwise give -0.2.
        body.m_Velocity    = (body.m_Velocity + pull * m_Seconds) * std::max(0.0f, 1 - body.m_Drag * m_Seconds);
        body.m_Spin *= std::max(0.0f, 1 - body.m_SpinDrag * m_Seconds);
    }
    // A force lasts for one step, and is also used up if the body was guided or kinematic.
    body.m_Force = Zero;
    Plan(static_cast<std::size_t>(&mover - m_Movers.data()), before);
}

// The movement from now to the end of the step, for a body that code has moved.
void Simulation::Plan(std::size_t index, const Pose& before)
{
    Mover&           mover     = m_Movers[index];
    Body&            body      = *mover.body;
    const Transform& transform = body.GetTransform();
    const Pose       now       = GetPose(body);
    // Without an order, a distance too great for carrying counts as placing, and nothing on the
    // way is touched.
    const bool       isPut =
        body.m_Order == Body::Order::Place || (body.m_Order == Body::Order::None && !GetIsCarried(before, now, 0));
    // Before the order is cleared below, because GetIsGuided reads it.
    mover.isGuided    = GetIsGuided(body, before);
    mover.localTarget = { transform.GetLocalPosition(), transform.GetLocalRotation() };
    mover.begin       = m_Now;
    mover.stand       = now.position;
    mover.changes     = body.m_Changes;
    body.m_Order      = Body::Order::None;
    // The transform is already at the target, so the way replays the movement that led there.
    // Stand may set the object back to a place on it, and Finish returns it to localTarget.
    if (mover.isGuided || body.m_IsKinematic)
        mover.way = { isPut ? now : before, now };
    else
    {
        body.m_Velocity  = Without(body.m_Velocity, body.m_FrozenPlaces);
        body.m_Spin      = Without(body.m_Spin, body.m_FrozenTurns);
        // Only the rest of the step: at m_Now = 0.25 in a step of 0.02 s, 0.015 s are left. A body
        // with too many meetings stays where it is.
        const float left = mover.meetings < MostMeetings ? (1 - m_Now) * m_Seconds : 0;
        mover.way        = { now, Fly(now, body.m_Velocity, body.m_Spin, left) };
    }

    for (Part& part : m_Parts)
    {
        if (!part.collider || part.mover != index)
            continue;
        part.collider->Read();
        const Pose& pose = part.collider->m_Pose;
        // The parts of a kinematic body may also have moved relative to it.
        const Pose  from = part.isNew || isPut ? pose : part.way.to;
        // Keeps the collider's pose relative to the body and carries it to the end of the body's
        // way. For guided and kinematic bodies that end is the present pose, so the collider ends
        // where it is now.
        SetWay(part, { from, mover.way.to.ToWorld(now.ToLocal(pose)) });
    }
}

void Simulation::Finish(Mover& mover)
{
    Transform& transform = mover.body->GetTransform();
    if (mover.isGuided || mover.body->m_IsKinematic)
    {
        // Uses the local pose, because converting it to world space and back would slowly move a glove on its hand.
        const Pose& target = mover.localTarget;
        if (target != Pose{ transform.GetLocalPosition(), transform.GetLocalRotation() })
            transform.SetLocalPose(target.position, target.rotation);
    }
    else if (mover.way.to != GetPose(*mover.body))
        transform.SetPose(mover.way.to.position, mover.way.to.rotation);
    // Read back, because the transform may return slightly different values. Start compares
    // positions exactly, and a rounding difference would make a free body look guided.
    mover.way.to = GetPose(*mover.body);
}

// Expects that the collider has just been read, since it uses its shape and reading. Every change
// of a way must go through here, so that the meetings stored in movers stay correct.
void Simulation::SetWay(Part& part, const Motion& way)
{
    const Shape& shape = part.collider->m_Shape;
    part.way           = way;
    part.begin         = m_Now;
    part.reading       = part.collider->m_Reading;
    part.isNew         = false;
    part.isStill       = way.from == way.to;
    // The box around a moving part allows for any rotation and is therefore larger than the exact
    // bounds of a still one.
    part.swept         = part.isStill ? GetBounds(shape, way.to) : GetSweptBounds(way, shape.GetReach());

    const std::size_t index = static_cast<std::size_t>(&part - m_Parts.data());
    // A stored meeting stays the earliest unless the part belongs to that mover, takes part in the
    // meeting, or now sweeps through space that the mover's own parts also sweep. Only then must
    // FindNext search again.
    for (std::size_t i = 0; i < m_Movers.size(); ++i)
    {
        Mover& mover = m_Movers[i];
        if (!mover.isNextKnown)
            continue;
        if (part.mover == i || (mover.next && mover.next->other == index))
            mover.isNextKnown = false;
        else
            mover.isNextKnown = std::ranges::none_of(
                m_Parts, [&](const Part& own) { return own.mover == i && own.collider && GetOverlap(own.swept, part.swept); });
    }
}

Simulation::Mover* Simulation::FindEarliest()
{
    const auto isThere  = [&](std::size_t part) { return m_Parts[part].collider != nullptr; };
    Mover*     earliest = nullptr;
    for (std::size_t i = 0; i < m_Movers.size(); ++i)
    {
        Mover& mover = m_Movers[i];
        if (!mover.body)
            continue;
        // A listener may have removed a collider of the stored meeting. This must be found out
        // before GetIsBefore reads the numbers of both.
        if (!mover.isNextKnown || (mover.next && !(isThere(mover.next->own) && isThere(mover.next->other))))
            mover.next = FindNext(i);
        mover.isNextKnown = true;
        if (mover.next && (!earliest || GetIsBefore(*mover.next, *earliest->next)))
            earliest = &mover;
    }
    return earliest;
}

std::optional<Simulation::Meeting> Simulation::FindNext(std::size_t mover) const
{
    std::optional<Meeting> next;
    if (m_Movers[mover].meetings >= MostMeetings)
        return next;

    // The swept boxes sort out most pairs cheaply before FindMeeting has to sweep the real shapes.
    // Parts of the same body never meet each other.
    for (std::size_t own = 0; own < m_Parts.size(); ++own)
    {
        const Part& ownPart = m_Parts[own];
        if (ownPart.mover != mover || !ownPart.collider || ownPart.isNew)
            continue;
        for (std::size_t other = 0; other < m_Parts.size(); ++other)
        {
            const Part& otherPart = m_Parts[other];
            if (!GetOverlap(ownPart.swept, otherPart.swept) || otherPart.mover == mover || !otherPart.collider ||
                otherPart.isNew)
                continue;
            const std::optional<Meeting> meeting = FindMeeting(own, other);
            if (meeting && (!next || GetIsBefore(*meeting, *next)))
                next = meeting;
        }
    }
    return next;
}

std::optional<Simulation::Meeting> Simulation::FindMeeting(std::size_t ownIndex, std::size_t otherIndex) const
{
    const Part& own   = m_Parts[ownIndex];
    const Part& other = m_Parts[otherIndex];

    // Each contact of two bodies is found only once: by the free one, otherwise by the earlier one.
    if (other.mover != Scenery && std::pair(!GetIsFree(other), other.mover) < std::pair(!GetIsFree(own), own.mover))
        return std::nullopt;

    // A known touch needs no second message, so it matters again only where a free body must be
    // kept from sinking in. Meshes are excluded because Sweep can't take one as its first shape.
    const bool isTouching = FindTouch(*own.collider, *other.collider) != nullptr;
    if (own.collider->m_Shape.mesh || (isTouching && !(GetIsFree(own) && GetIsSolid(own, other))))
        return std::nullopt;

    const Motion                ownRest{ GetPoseNow(own.way, own.begin), own.way.to };
    const Motion                otherRest{ GetPoseNow(other.way, other.begin), other.way.to };
    const std::optional<Impact> impact = Sweep(own.collider->m_Shape, ownRest, other.collider->m_Shape, otherRest);
    if (!impact)
        return std::nullopt;
    if (isTouching)
    {
        // They may rest on each other, but not sink in.
        const Vector3 closing = GetVelocity(other, impact->gap.point) - GetVelocity(own, impact->gap.point);
        // A ball lying on the ground gains 0.196 m/s from gravity in a step of 0.02 s, so it meets
        // the ground again and Bounce takes that speed away. Its closing speed is then about 0,
        // and this check ends the matter.
        if (glm::dot(closing, impact->gap.normal) < SlowestClosing)
            return std::nullopt;
    }
    // Sweep counts from now to the end of the step: an impact at 0.4 when m_Now is 0.5 happens at
    // 0.5 + 0.4 * 0.5 = 0.7.
    return Meeting{ m_Now + impact->part * (1 - m_Now), impact->gap, ownIndex, otherIndex };
}

void Simulation::Handle(const Meeting& meeting)
{
    m_Now                 = meeting.moment;
    const Part&   own     = m_Parts[meeting.own];
    const Part&   other   = m_Parts[meeting.other];
    // Taken before Bounce changes the velocities, so listeners get the speed of the impact. It is
    // positive while the two approach: a ball falling at 5 m/s onto a floor gives 5.
    const Vector3 closing = GetVelocity(other, meeting.gap.point) - GetVelocity(own, meeting.gap.point);

    // A ball that was placed inside a solid object leaves it by the shortest way.
    const bool bounces = GetIsFree(own) && GetIsSolid(own, other);
    // Both bodies must stand at the moment of contact before listeners see them. An overlap has a
    // negative distance: -0.02 with a normal pointing up lifts the ball by 0.02.
    Stand(own.mover, bounces && meeting.gap.distance < 0 ? meeting.gap.normal * -meeting.gap.distance : Zero);
    if (other.mover != Scenery)
        Stand(other.mover, Zero);
    if (bounces)
        Bounce(own, other, meeting.gap);
    // After the bounce, so listeners see the new velocities and can override them.
    Tell(meeting, glm::dot(closing, meeting.gap.normal));

    // A listener may have changed anything, including other bodies.
    FollowScenery();
    for (std::size_t i = 0; i < m_Movers.size(); ++i)
        if (m_Movers[i].body && !m_Movers[i].isNew)
            GoOn(i);
}

// Moves its object to the current place, shifted by `aside` if necessary.
void Simulation::Stand(std::size_t index, Vector3 aside)
{
    Mover& mover = m_Movers[index];
    Pose   pose  = GetPoseNow(mover.way, mover.begin);
    pose.position += aside;
    if (pose != GetPose(*mover.body))
        mover.body->GetTransform().SetPose(pose.position, pose.rotation);
    // Makes GoOn plan a new way, because the old one starts at the place before the shift.
    if (aside != Zero)
        ++mover.body->m_Changes;
    // Read back from the transform, because GoOn compares the position with stand exactly to find
    // out whether a listener has moved the object.
    mover.way.from = GetPose(*mover.body);
    mover.stand    = mover.way.from.position;
    mover.begin    = m_Now;
    ++mover.meetings;

    for (Part& part : m_Parts)
    {
        if (!part.collider || part.mover != index)
            continue;
        part.collider->Read();
        // The end of the way stays the same and less time is left for it, so the speed doesn't
        // change.
        SetWay(part, { part.collider->m_Pose, part.way.to });
    }
}

// Continues on its way, or on a new one if it was deflected.
void Simulation::GoOn(std::size_t index)
{
    Mover&     mover         = m_Movers[index];
    const bool isMoved       = mover.body->GetTransform().GetPosition() != mover.stand;
    const bool isTurnedAside = isMoved || mover.body->m_Changes != mover.changes;
    // The object still stands where its way began, while time has gone on. Plan starts from the
    // transform, so it must first be brought to the present place, unless a listener chose another
    // one.
    if (isTurnedAside && !isMoved && mover.begin < m_Now)
        Stand(index, Zero);

    for (Part& part : m_Parts)
    {
        if (!part.collider || part.mover != index)
            continue;
        // Its size may also have changed.
        const Pose now = GetPoseNow(part.way, part.begin);
        part.collider->Read();
        // After a deflection the part is parked at its present pose, because Plan takes the end of
        // the old way as the start of the new one. If only the collider changed, it continues to
        // the same end.
        if (isTurnedAside || part.reading != part.collider->m_Reading)
            SetWay(part, { now, isTurnedAside ? now : part.way.to });
    }
    if (isTurnedAside)
        Plan(index, GetPoseNow(mover.way, mover.begin));
}

// The normal points from the other part to the body, so a negative speed along it means approach.
// If they already separate, nothing happens.
void Simulation::Bounce(const Part& own, const Part& other, const Gap& gap)
{
    Body&         body     = *own.collider->m_Body;
    const Vector3 relative = body.m_Velocity - GetVelocity(other, gap.point);
    const float   closing  = -glm::dot(relative, gap.normal);
    if (closing <= 0)
        return;

    const float bounciness = closing < SlowestBounce ? 0 : (own.collider->m_Bounciness + other.collider->m_Bounciness) / 2;
    const float friction   = (own.collider->m_Friction + other.collider->m_Friction) / 2;
    Body*       struck     = GetIsFree(other) ? other.collider->m_Body : nullptr;
    // The part of the change that this body takes; the struck one takes the rest. With equal
    // masses each gets half, and against anything that isn't free this body takes all of it.
    const float share      = struck ? struck->m_Mass / (struck->m_Mass + body.m_Mass) : 1;
    // Falling at 5 m/s with a bounciness of 0.5 gives a change of 7.5, so the body leaves at 2.5
    // m/s.
    const float change     = closing * (1 + bounciness);
    if (struck)
        struck->SetVelocity(struck->m_Velocity - gap.normal * (change * (1 - share)));

    // Friction slows the ball's surface until the ball rolls, if it is strong enough. A solid ball then loses two sevenths of
    // that speed, and turns the rest into spin.
    const Shape&  shape  = own.collider->m_Shape;
    const bool    isBall = shape.halfSize == Zero && shape.radius > 0;
    const Vector3 arm    = gap.normal * -shape.radius;
    Vector3       slip   = isBall ? relative + glm::cross(body.m_Spin, arm) : relative;
    slip -= gap.normal * glm::dot(slip, gap.normal);
    const float   slipSpeed = glm::length(slip);
    // A ball sliding at 7 m/s without spin loses 2 m/s if friction allows that much. The spin
    // added below then moves its surface at 5 m/s, the speed it has left, so it rolls.
    const float   grip      = std::min(friction * change * share, slipSpeed * (isBall ? 2.0f / 7 : 1));
    const Vector3 hold      = slipSpeed > 0 ? slip * (-grip / slipSpeed) : Zero;
    body.SetVelocity(body.m_Velocity + gap.normal * (change * share) + hold);
    if (isBall)
        body.SetSpin(body.m_Spin + glm::cross(arm, hold) * (2.5f / (shape.radius * shape.radius)));
}

void Simulation::Tell(const Meeting& meeting, float closingSpeed)
{
    const Part& ownPart   = m_Parts[meeting.own];
    const Part& otherPart = m_Parts[meeting.other];
    Collider&   own       = *ownPart.collider;
    Collider&   other     = *otherPart.collider;
    if (FindTouch(own, other))
        return;

    const Touch touch{ &own, &other, !GetIsSolid(ownPart, otherPart) };
    // Checked before the touch is added, or it would find itself. The touch is recorded even if
    // the body has already been told, because EndTouches must know when its last collider has
    // parted.
    const bool  isTold = GetIsAmong(touch, m_Touches);
    m_Touches.push_back(touch);
    if (isTold)
        return;

    const Pose ownPose    = GetPoseNow(ownPart.way, ownPart.begin);
    const Pose otherPose  = GetPoseNow(otherPart.way, otherPart.begin);
    // Converts a world place to the unscaled space of the collider's object: 1 m from the centre
    // at a scale of 2 becomes 0.5, added to m_Center. An axis with a scale of 0 gives no offset
    // instead of a division by zero.
    const auto getPlaceIn = [](const Collider& collider, const Pose& pose, Vector3 place) {
        const Vector3 local = pose.ToLocal(place);
        const Vector3 scale = collider.m_Scale;
        return collider.m_Center + Vector3(scale.x != 0 ? local.x / scale.x : 0, scale.y != 0 ? local.y / scale.y : 0,
                                           scale.z != 0 ? local.z / scale.z : 0);
    };
    const Contact forOwn{
        own,          other, meeting.gap.point, meeting.gap.normal, getPlaceIn(other, otherPose, ownPose.position),
        closingSpeed, m_Now, touch.isTrigger
    };
    const Contact forOther{
        other,        own,   meeting.gap.point, -meeting.gap.normal, getPlaceIn(own, ownPose, otherPose.position),
        closingSpeed, m_Now, touch.isTrigger
    };

    const std::string_view method = touch.isTrigger ? "OnTriggerEnter" : "OnCollisionEnter";
    Send(method, forOwn);
    // Looks the parts up again, because the first message may have removed a collider or moved
    // m_Parts to other memory.
    if (m_Parts[meeting.own].collider && m_Parts[meeting.other].collider)
        Send(method, forOther);
}

void Simulation::EndTouches()
{
    m_Ended.clear();
    // No messages are sent in here, because a listener that removes a collider would change
    // m_Touches during the erasure. PartedDistance is ten times TouchDistance, so a gap that
    // varies slightly doesn't end and restart a contact.
    std::erase_if(m_Touches, [&](const Touch& touch) {
        const Collider& own   = *touch.own;
        const Collider& other = *touch.other;
        own.Read();
        other.Read();
        if (MeasureGap(own.m_Shape, own.m_Pose, other.m_Shape, other.m_Pose, PartedDistance))
            return false;
        m_Ended.push_back(touch);
        return true;
    });

    for (std::size_t i = 0; i < m_Ended.size(); ++i)
    {
        const Touch touch = m_Ended[i];
        // No exit is told while another collider of the body still touches the same one. If
        // several parted in this step, only the last in the list reports it.
        if (!touch.own || GetIsAmong(touch, m_Touches) || GetIsAmong(touch, std::span(m_Ended).subspan(i + 1)))
            continue;
        const std::string_view method = touch.isTrigger ? "OnTriggerExit" : "OnCollisionExit";
        Contact                forOwn{ *touch.own, *touch.other };
        Contact                forOther{ *touch.other, *touch.own };
        forOwn.flownPart = forOther.flownPart = 1;
        forOwn.isTrigger = forOther.isTrigger = touch.isTrigger;
        Send(method, forOwn);
        // The first message may have removed one of the colliders, which blanks this entry.
        if (m_Ended[i].own)
            Send(method, forOther);
    }
}

bool Simulation::GetIsCarried(const Pose& from, const Pose& to, float reach) const
{
    // Close to the angle in radians for small turns: twice the distance between the quaternions,
    // whose sign doesn't matter. The maximum keeps rounding from putting a negative number under
    // the root.
    const float turned = 2 * std::sqrt(std::max(0.0f, 2 - 2 * std::abs(glm::dot(from.rotation, to.rotation))));
    const float moved  = glm::distance(from.position, to.position) + turned * reach;
    return moved <= std::max(FastestCarried * m_Seconds, NearestJump);
}

// Turning alone doesn't make a body guided; without an order its position must have changed, by no
// more than carrying allows.
bool Simulation::GetIsGuided(const Body& body, const Pose& before) const
{
    const Pose now = GetPose(body);
    return body.m_Order == Body::Order::Move ||
           (body.m_Order == Body::Order::None && now.position != before.position && GetIsCarried(before, now, 0));
}

bool Simulation::GetIsFree(const Part& part) const
{
    if (part.mover == Scenery)
        return false;
    const Mover& mover = m_Movers[part.mover];
    return !mover.isGuided && !mover.body->m_IsKinematic;
}

bool Simulation::GetIsSolid(const Part& own, const Part& other) const
{
    return !own.collider->m_IsTrigger && !other.collider->m_IsTrigger;
}

// Meetings at the same moment are ordered by collider numbers, so that equal scenes give equal
// results.
bool Simulation::GetIsBefore(const Meeting& a, const Meeting& b) const
{
    const auto getNumber = [&](std::size_t part) { return m_Parts[part].collider->m_Number; };
    return std::tuple(a.moment, getNumber(a.other), getNumber(a.own)) <
           std::tuple(b.moment, getNumber(b.other), getNumber(b.own));
}

Pose Simulation::GetPoseNow(const Motion& way, float begin) const
{
    // A way begun at 0.5 is half done when m_Now is 0.75. One begun at the very end has no time
    // left to divide by.
    return begin < 1 ? way.At((m_Now - begin) / (1 - begin)) : way.to;
}

// The velocity of a point on this part.
Vector3 Simulation::GetVelocity(const Part& part, Vector3 place) const
{
    // Leaves out the spin, which Bounce adds itself for the ball that bounces.
    if (GetIsFree(part))
        return part.collider->m_Body->m_Velocity;
    const float seconds = (1 - part.begin) * m_Seconds;
    if (part.isStill || seconds <= 0)
        return Zero;
    // Follows the same spot of the part from the start to the end of its way, so turning counts: a
    // spot that moves 0.4 m in 0.02 s has 20 m/s.
    const Vector3 local = GetPoseNow(part.way, part.begin).ToLocal(place);
    return (part.way.to.ToWorld(local) - part.way.from.ToWorld(local)) / seconds;
}

// Accepts both orders, because which of two bodies finds a contact depends on which is free at the
// time.
const Simulation::Touch* Simulation::FindTouch(const Collider& own, const Collider& other) const
{
    for (const Touch& touch : m_Touches)
        if ((touch.own == &own && touch.other == &other) || (touch.own == &other && touch.other == &own))
            return &touch;
    return nullptr;
}

// If several colliders of one body touch the same object, that counts as one contact.
bool Simulation::GetIsAmong(const Touch& touch, std::span<const Touch> touches)
{
    return std::ranges::any_of(touches, [&](const Touch& one) {
        // Blanked entries have no own collider and must be skipped before its body is read.
        return one.own && one.own->m_Body == touch.own->m_Body && one.other == touch.other && one.isTrigger == touch.isTrigger;
    });
}
