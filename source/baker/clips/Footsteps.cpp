/*
 * Computes where the feet of a running player are, so that they stay in place on the ground while
 * the body moves over them. The constructor looks for runs of consecutive running moments, and
 * AddRun lists for each foot when and where it stands, fitted to the poses before and after the
 * run. GetLeg then looks up the contact for a moment and either holds the foot there or swings it
 * to the next one. Times are indices of moments and can have fractions. Contacts must be in order
 * of landing, because GetLeg searches them from the start.
 */
#include "baker/clips/Footsteps.h"

#include "baker/Curves.h"
#include "baker/clips/Gait.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace
{
constexpr float HalfStep   = 0.085f;  // the distance of each foot from the line on which he runs
constexpr float OnGround   = 0.12f;   // an ankle's height
constexpr float Backwards  = 115;     // beyond this angle from his view he runs backwards, in degrees
// Stands for a time far outside the clip, in moments. A contact that lands at minus this value was
// there from the start, and one that leaves at this value stays until the end.
constexpr float EdgeOfClip = 1e6f;

std::size_t IndexOf(Side side)
{
    return static_cast<std::size_t>(side);
}

Vector3 TurnAround(float degrees, Vector3 vector)
{
    return FromEulerDegrees({ 0, degrees, 0 }) * vector;
}

// The shorter way round, between -180 and 180: from 350 to 10 it is 20, not -340.
float GetTurn(float from, float to)
{
    return std::remainder(to - from, 360.0f);
}

// Where the feet and knees point, relative to his view. Running towards 100, they point to 100;
// towards 170 they point to -10, because he runs backwards and his feet still point roughly
// forwards.
float GetYaw(float towards)
{
    return std::abs(towards) > Backwards ? GetTurn(180, towards) : towards;
}
}

Footsteps::Footsteps(std::vector<Moment> moments)
    : m_Moments(std::move(moments))
{
    for (std::size_t first = 0; first < m_Moments.size(); ++first)
    {
        if (!GetIsRunning(m_Moments[first].pose))
            continue;
        std::size_t last = first;
        while (last + 1 < m_Moments.size() && GetIsRunning(m_Moments[last + 1].pose))
            ++last;
        for (const Side side : { Side::Right, Side::Left })
            AddRun(side, first, last);
        // Continues after this run. The loop adds one, which skips the moment that ended it.
        first = last;
    }
}

// The body at any time, also between moments or outside the clip. Places continue in a straight
// line, while facing and speed keep their last value. With a last moment of 10, a time of 12 gives
// the last place plus twice the final step.
Footsteps::Body Footsteps::GetBody(float moment) const
{
    const float     last  = static_cast<float>(m_Moments.size() - 1);
    const float     held  = std::clamp(moment, 0.0f, last);
    // The index stops one before the last moment, so that there is still a step to the next one
    // from which the direction can be taken.
    const auto      index = std::min(static_cast<std::size_t>(held), m_Moments.size() > 1 ? m_Moments.size() - 2 : 0);
    const auto      next  = std::min(index + 1, m_Moments.size() - 1);
    const float     part  = held - static_cast<float>(index);
    const BodyPose &a = m_Moments[index].pose, &b = m_Moments[next].pose;

    // Before its start and after its end, the clip continues in the same direction.
    const Vector3 way = b.place - a.place;
    Body          body{ .place           = glm::mix(a.place, b.place, part) + way * (moment - held),
                        .facing          = a.facing + (b.facing - a.facing) * part,
                        .metresPerSecond = Lerp(m_Moments[index].metresPerSecond, m_Moments[next].metresPerSecond, part) };
    // Someone who hardly moves has no direction, so the default remains.
    if (glm::length(way) > 1e-3f)
        body.towards = GetTurn(body.facing, std::atan2(way.x, way.z) * DegreesPerRadian);
    return body;
}

// The reverse of the strides stored in the moments: when has he done this many? With 0, 0.1 and
// 0.2 strides at moments 0, 1 and 2, 0.15 gives 1.5. Strides must not decrease. Values outside
// continue the first or last pair, so the result can be negative or after the end.
float Footsteps::GetMomentOf(float strides) const
{
    const std::size_t last = m_Moments.size() - 1;
    std::size_t       next = 1;
    while (next < last && m_Moments[next].strides < strides)
        ++next;
    const float from = m_Moments[next - 1].strides, to = m_Moments[next].strides;
    return static_cast<float>(next - 1) + (strides - from) / std::max(1e-5f, to - from);
}

// A contact taken from a pose instead of the gait. The caller sets its times.
Footsteps::Contact Footsteps::GetPosed(Side side, std::size_t moment) const
{
    const BodyPose& pose = m_Moments[moment].pose;
    const LegPose&  leg  = pose.legs[IndexOf(side)];
    return { .place = FromPlayer(pose, leg.foot), .yaw = pose.facing + leg.footTurn.y, .stays = true };
}

// In the middle of a contact, the body is above the foot.
std::vector<Footsteps::Contact> Footsteps::FindContacts(Side side, std::size_t first, std::size_t last) const
{
    // The right foot lands at whole strides and the left one half a stride later.
    const float          shift = side == Side::Right ? 0.0f : 0.5f;
    const float          sign  = side == Side::Right ? 1.0f : -1.0f;
    std::vector<Contact> contacts;
    const float          end = m_Moments[last].strides + 2;
    // Starts more than a stride before the run and ends up to two after it, so that swings at its
    // edges also have a contact on either side.
    for (float step = std::floor(m_Moments[first].strides - shift) - 1; step + shift < end; ++step)
    {
        const float   share = Gait::GetContactShare(GetBody(GetMomentOf(step + shift)).metresPerSecond);
        // With a share of 0.3, the left foot's step 4 lands at 4.5 strides and leaves at 4.8.
        const float   lands = GetMomentOf(step + shift), leaves = GetMomentOf(step + shift + share);
        const Body    body  = GetBody((lands + leaves) / 2);
        const float   yaw   = body.facing + GetYaw(body.towards);
        const float   along = Gait::GetStandingFoot(0.5f, body.metresPerSecond).along;
        // The distance to the side depends on where the feet point, the distance along on where he
        // moves. These differ when he runs backwards.
        const Vector3 offset =
            TurnAround(yaw, Vector3(HalfStep * sign, 0, 0)) + TurnAround(body.facing + body.towards, Vector3(0, 0, along));
        // Toes point 4 degrees outwards.
        contacts.push_back({ lands, leaves, body.place + offset, yaw + 4 * sign });
    }
    return contacts;
}

// If the run starts or ends with the clip, the contacts beyond that edge remain as computed.
// Otherwise the poses next to the run replace or join them.
void Footsteps::AddRun(Side side, std::size_t first, std::size_t last)
{
    constexpr float ShortestSwing = 3;  // moments

    std::vector<Contact> contacts = FindContacts(side, first, last);
    const auto           start = static_cast<float>(first), end = static_cast<float>(last);

    // The first contact is where he stands at the start.
    if (first > 0)
    {
        Contact posed = GetPosed(side, first - 1);
        posed.lands   = -EdgeOfClip;
        // Contacts that end this early leave no time to lift the foot, swing it and stand on it.
        std::erase_if(contacts, [&](const Contact& contact) { return contact.leaves < start + ShortestSwing * 2; });
        const bool landsSoon = !contacts.empty() && contacts.front().lands < start + ShortestSwing;
        // The foot is on the ground and would land again at once, so it just stays where it is
        // until that contact ends. With a start of 10 and a contact from 8 to 18, it stands until
        // 18.
        if (landsSoon && posed.place.y < OnGround)
        {
            posed.leaves     = contacts.front().leaves;
            contacts.front() = posed;
        }
        else
        {
            // A foot that is in the air in the pose still needs the shortest swing before it
            // lands.
            if (landsSoon)
                contacts.front().lands = start + ShortestSwing;
            posed.leaves = start;
            contacts.insert(contacts.begin(), posed);
        }
    }
    // The last contact is where he will stand. A foot that is still in the air follows the pose.
    if (last + 1 < m_Moments.size())
    {
        Contact posed = GetPosed(side, last + 1);
        posed.leaves  = EdgeOfClip;
        std::erase_if(contacts, [&](const Contact& contact) { return contact.lands > end - 1; });
        const bool stands = posed.place.y < OnGround;
        // The foot is still down near the end of the run, or only just left.
        if (!contacts.empty() && contacts.back().leaves > end - ShortestSwing && (stands || contacts.back().leaves > end))
        {
            // That contact moves to where he will stand and keeps its landing time. If it is the
            // one from before the run, it can't be moved, because the foot would jump from one
            // standing place to the other.
            if (stands && !contacts.back().stays)
            {
                posed.lands     = contacts.back().lands;
                contacts.back() = posed;
            }
            else
            {
                // Leaves early enough for a swing to the pose, but never before it has landed.
                contacts.back().leaves = std::max(contacts.back().lands, end - ShortestSwing);
                posed.lands            = end + 1;
                contacts.push_back(posed);
            }
        }
        else
        {
            // Without a late contact, the foot swings on. It lands just before the run ends if it
            // will stand, or meets the pose at the next moment if it is in the air.
            posed.lands = stands ? end - 0.5f : end + 1;
            contacts.push_back(posed);
        }
    }
    for (Contact& contact : contacts)
    {
        KeepInReach(contact, end + 1);
        // Must follow KeepInReach, which recognises a standing foot by its landing at the edge of
        // the clip. An earlier landing would hide the contacts of a previous run from the search
        // in GetLeg.
        if (first > 0)  // not before the end of an earlier run in this clip
            contact.lands = std::max(contact.lands, start - 1);
    }
    std::vector<Contact>& all = m_Contacts[IndexOf(side)];
    all.insert(all.end(), contacts.begin(), contacts.end());
}

// When a runner speeds up or turns, he must lift a foot earlier, or put it down later.
void Footsteps::KeepInReach(Contact& contact, float latest) const
{
    constexpr float Behind = 0.56f, InFront = 0.44f, Step = 0.5f;  // behind him it reaches further, because the heel is raised

    const auto isFar = [&](float moment, float reach) {
        const Vector3 away = GetBody(moment).place - contact.place;
        return glm::length(Vector2(away.x, away.z)) > reach;
    };
    while (contact.leaves < EdgeOfClip && contact.leaves - contact.lands > 2 && isFar(contact.leaves, Behind))
        contact.leaves -= Step;
    while (contact.lands > -EdgeOfClip && contact.lands < latest && contact.leaves - contact.lands > 2 &&
           isFar(contact.lands, InFront))
        contact.lands += Step;
}

// Place and yaw are in the world, and the result is relative to the player, as poses need it.
LegPose Footsteps::PlaceFoot(Side side, std::size_t moment, Vector3 place, float yaw, float pitch, float toes) const
{
    const BodyPose& pose = m_Moments[moment].pose;
    const float     sign = side == Side::Right ? 1.0f : -1.0f;
    const float     turn = GetTurn(pose.facing, yaw);
    const Vector3   foot = ToPlayer(pose, place);
    // The knee bends in one plane, even if the foot is far in front or behind.
    const Vector3   knee = glm::normalize(glm::cross(foot - pose.hips, TurnAround(turn, Right)));
    return {
        .foot = foot, .footTurn = { pitch, turn, 0 }, .knee = knee + TurnAround(turn, Right * (0.08f * sign)), .toes = toes
    };
}

// Finds the last contact that has landed. Before the first landing, the first contact is used.
LegPose Footsteps::GetLeg(Side side, std::size_t moment) const
{
    const std::vector<Contact>& contacts = m_Contacts[IndexOf(side)];
    const auto                  now      = static_cast<float>(moment);
    std::size_t                 index    = 0;
    while (index + 1 < contacts.size() && contacts[index + 1].lands <= now)
        ++index;
    const Contact& contact = contacts[index];
    const Body     body    = GetBody(now);
    const bool     isBack  = std::abs(body.towards) > Backwards;
    if (now <= contact.leaves || index + 1 == contacts.size())
    {
        // A foot that has been standing there already rolls off at the end.
        const float lands = contact.stays ? contact.leaves - 6 : contact.lands;
        const float part =
            contact.leaves >= EdgeOfClip ? 0.3f : Clamp01((now - lands) / std::max(0.5f, contact.leaves - lands));
        // Running backwards, the foot keeps one position without rolling.
        const Gait::Foot foot = Gait::GetStandingFoot(isBack          ? 0.3f
                                                      : contact.stays ? std::max(0.3f, part)
                                                                      : part,
                                                      body.metresPerSecond);
        // Only height and pitch come from the gait. The place on the ground is the contact's, so
        // the foot doesn't slide.
        return PlaceFoot(side, moment, { contact.place.x, foot.height, contact.place.z }, contact.yaw, foot.pitch, foot.toes);
    }

    const Contact&   next = contacts[index + 1];
    // The search above makes sure that the next landing is later than now, so this is below 1 and
    // never divides by zero.
    const float      part = (now - contact.leaves) / (next.lands - contact.leaves);
    const Gait::Foot foot = Gait::GetSwingingFoot(part, body.metresPerSecond);

    // Computed relative to the hips, but starts and ends where the foot really stands.
    const auto getFree = [&](float at, float partThen) {
        const Body  then  = GetBody(at);
        const float along = Gait::GetSwingingFoot(partThen, then.metresPerSecond).along;
        return then.place + TurnAround(then.facing + then.towards, { 0, 0, along });
    };
    // The correction is the whole difference to the old contact at part 0 and to the next one at
    // part 1, so the foot leaves and lands exactly there, even if his speed or direction changes
    // in between.
    const Vector3 place = getFree(now, part) + glm::mix(contact.place - getFree(contact.leaves, 0),
                                                        next.place - getFree(next.lands, 1), SmoothStep(0, 1, part));
    // If he bends down, there is less room for lifting his heels.
    const float   lift    = isBack ? 0.45f : Lerp(0.35f, 1, SmoothStep(0.5f, 0.85f, m_Moments[moment].pose.hips.y));
    const float   yaw     = contact.yaw + GetTurn(contact.yaw, next.yaw) * part;
    // Raises the swing if it starts or ends at a foot held high in a pose: at a height of 0.5 by
    // 0.3, and not at all up to 0.2.
    const auto    getBase = [](const Contact& end) { return std::max(0.0f, end.place.y - 0.2f); };
    const float   base    = Lerp(getBase(contact), getBase(next), part);
    // Only the height above 0.088 is scaled, so less lift never pushes the foot into the ground.
    return PlaceFoot(side, moment, { place.x, 0.088f + (foot.height - 0.088f) * lift + base, place.z }, yaw, foot.pitch * lift,
                     foot.toes);
}

float Footsteps::GetYawOfLegs(std::size_t moment) const
{
    return GetYaw(GetBody(static_cast<float>(moment)).towards);
}

std::array<LegPose, 2> Footsteps::GetLegs(std::size_t moment) const
{
    return { GetLeg(Side::Right, moment), GetLeg(Side::Left, moment) };
}
