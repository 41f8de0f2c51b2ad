/*
 * Builds complete poses from short descriptions of changes, and blends, mirrors or seats them.
 * ResolvePose follows the names in a change back to a pose that names no other, then applies the
 * changes on the way back, so that later ones win. GetStandingPose is the base of named poses, and
 * SitDown also compares hands with it. Mirror serves both the descriptions and the left half of
 * the built-in poses, so its signs and its exchange of sides affect them too.
 */
#include "baker/clips/BodyPose.h"

#include "baker/clips/PoseSolver.h"
#include "engine/reflection/Reflect.h"

#include <algorithm>
#include <bit>

REFLECT(ArmChange)
{
    FIELD(at);
    FIELD(stretched);
    FIELD(elbow);
    FIELD(fingers);
    FIELD(palm);
    FIELD(curl);
    FIELD(curls);
    FIELD(spread);
}

REFLECT(LegChange)
{
    FIELD(at);
    FIELD(turn);
    FIELD(knee);
    FIELD(toes);
}

REFLECT(BatChange)
{
    FIELD(isHeld);
    FIELD(isHeldByOne);
    FIELD(isCarried);
    FIELD(handle);
    FIELD(toToe);
    FIELD(face);
}

REFLECT(PoseChange)
{
    FIELD(from);
    FIELD(isMirrored);
    FIELD(sits);
    FIELD(place);
    FIELD(facing);
    FIELD(hips);
    FIELD(hipsTurn);
    FIELD(spine);
    FIELD(chest);
    FIELD(neck);
    FIELD(head);
    FIELD(gaze);
    FIELD(isGazing);
    FIELD(rightHand);
    FIELD(leftHand);
    FIELD(rightFoot);
    FIELD(leftFoot);
    FIELD(bat);
    FIELD(running);
    FIELD(posing);
    FIELD(joy);
    FIELD(dismay);
    FIELD(mouth);
}

namespace
{
using Numbers = std::array<float, sizeof(BodyPose) / sizeof(float)>;

// A reflection from left to right keeps the pitch and reverses yaw and roll. The same signs hold
// for a wrist, which is an axis multiplied by an angle.
Vector3 MirrorTurn(Vector3 turn)
{
    return Vector3(turn.x, -turn.y, -turn.z);
}

template <class T>
void Apply(T& value, const std::optional<T>& change)
{
    if (change)
        value = *change;
}

void Apply(ArmPose& arm, const ArmChange& change)
{
    Apply(arm.hand, change.at);
    Apply(arm.elbow, change.elbow);
    Apply(arm.fingers, change.fingers);
    Apply(arm.palm, change.palm);
    // The common curl comes first, so that `curls` wins if a text gives both.
    if (change.curl)
        arm.curls.fill(*change.curl);
    Apply(arm.curls, change.curls);
    Apply(arm.spread, change.spread);
}

void Apply(LegPose& leg, const LegChange& change)
{
    Apply(leg.foot, change.at);
    Apply(leg.footTurn, change.turn);
    Apply(leg.knee, change.knee);
    Apply(leg.toes, change.toes);
}

void Apply(BodyPose& pose, const PoseChange& change)
{
    Apply(pose.place, change.place);
    Apply(pose.facing, change.facing);
    Apply(pose.hips, change.hips);
    Apply(pose.hipsTurn, change.hipsTurn);
    Apply(pose.spine, change.spine);
    Apply(pose.chest, change.chest);
    Apply(pose.neck, change.neck);
    Apply(pose.head, change.head);
    Apply(pose.gaze, change.gaze);
    // Naming a target is enough to make him look at it. `isGazing` is applied afterwards, so a
    // text can still set a target with a weaker gaze or none.
    if (change.gaze)
        pose.isGazing = 1;
    Apply(pose.isGazing, change.isGazing);
    Apply(pose.arms[0], change.rightHand);
    Apply(pose.arms[1], change.leftHand);
    // Stretching needs the whole pose, so it waits until hips and trunk have their new turns. It
    // also comes after `at`, which it replaces.
    if (change.rightHand.stretched)
        StretchArm(pose, Side::Right, *change.rightHand.stretched);
    if (change.leftHand.stretched)
        StretchArm(pose, Side::Left, *change.leftHand.stretched);
    Apply(pose.legs[0], change.rightFoot);
    Apply(pose.legs[1], change.leftFoot);
    Apply(pose.bat.isHeld, change.bat.isHeld);
    Apply(pose.bat.isHeldByOne, change.bat.isHeldByOne);
    Apply(pose.bat.isCarried, change.bat.isCarried);
    Apply(pose.bat.handle, change.bat.handle);
    Apply(pose.bat.toToe, change.bat.toToe);
    Apply(pose.bat.face, change.bat.face);
    Apply(pose.running, change.running);
    Apply(pose.posing, change.posing);
    Apply(pose.mood.x, change.joy);
    Apply(pose.mood.y, change.dismay);
    Apply(pose.mood.z, change.mouth);
}

std::optional<BodyPose> Resolve(const PoseChange& change, const PoseLibrary& library, std::string& problem,
                                const BodyPose& start, std::size_t depth)
{
    // `start` counts for a change without a name. A named pose replaces it, and is itself built
    // from the standing pose.
    BodyPose pose = start;
    if (!change.from.empty())
    {
        const auto base = library.find(change.from);
        // A chain without a loop uses a pose of the library at most once. With three poses it ends
        // by depth 3, so a name at depth 4 proves a loop.
        if (base == library.end() || depth > library.size())
        {
            problem = base == library.end()
                          ? "There is no pose \"" + change.from + "\". Add it to content/Poses, or correct the name."
                          : "The pose \"" + change.from + "\" begins with itself. Let one of them begin elsewhere.";
            return std::nullopt;
        }
        const std::optional<BodyPose> from = Resolve(base->second, library, problem, GetStandingPose(), depth + 1);
        if (!from)
            return std::nullopt;
        // Mirroring affects the base alone: the changes below are written for the sides of the
        // finished pose. Without a base, `isMirrored` has no effect.
        pose = change.isMirrored ? Mirror(*from) : *from;
    }
    // He sits down before the changes are applied, so that a text can still move hands, feet and
    // hips on the chair.
    if (change.sits)
        pose = SitDown(pose);
    Apply(pose, change);
    return pose;
}
}

// Treats a pose as a row of floats, so BodyPose must hold nothing but floats, without padding.
// `part` isn't clamped: 0 gives `from`, 1 gives `to`, and values beyond them overshoot. Turns are
// blended as plain numbers, not by the shortest way: halfway from 350 to 10 degrees is 180.
BodyPose Blend(const BodyPose& from, const BodyPose& to, float part)
{
    const Numbers a = std::bit_cast<Numbers>(from), b = std::bit_cast<Numbers>(to);
    Numbers       blended{};
    for (std::size_t i = 0; i < blended.size(); ++i)
        blended[i] = a[i] + (b[i] - a[i]) * part;
    return std::bit_cast<BodyPose>(blended);
}

BodyPose Mirror(const BodyPose& pose)
{
    BodyPose mirrored = pose;
    mirrored.place    = MirrorX(pose.place);
    mirrored.facing   = -pose.facing;
    mirrored.hips     = MirrorX(pose.hips);
    mirrored.hipsTurn = MirrorTurn(pose.hipsTurn);
    mirrored.spine    = MirrorTurn(pose.spine);
    mirrored.chest    = MirrorTurn(pose.chest);
    mirrored.neck     = MirrorTurn(pose.neck);
    mirrored.head     = MirrorTurn(pose.head);
    mirrored.gaze     = MirrorX(pose.gaze);

    // Reflected limbs must also change their index: a right hand at x = 0.29 becomes the left hand
    // at x = -0.29. Curls, spread and toes have no side and move along unchanged.
    std::swap(mirrored.arms[0], mirrored.arms[1]);
    for (ArmPose& arm : mirrored.arms)
    {
        for (Vector3* place : { &arm.hand, &arm.elbow, &arm.fingers, &arm.palm })
            *place = MirrorX(*place);
        arm.wrist = MirrorTurn(arm.wrist);
    }
    std::swap(mirrored.legs[0], mirrored.legs[1]);
    for (LegPose& leg : mirrored.legs)
    {
        leg.foot     = MirrorX(leg.foot);
        leg.knee     = MirrorX(leg.knee);
        leg.footTurn = MirrorTurn(leg.footTurn);
    }
    for (Vector3* direction : { &mirrored.bat.handle, &mirrored.bat.toToe, &mirrored.bat.face })
        *direction = MirrorX(*direction);
    // As a number from 0 to 1 it is turned round by subtraction, so mirroring twice restores it.
    mirrored.bat.isLeftHanded = 1 - pose.bat.isLeftHanded;
    return mirrored;
}

BodyPose GetStandingPose()
{
    BodyPose pose;
    pose.hips    = { 0, 0.965f, 0 };
    pose.spine.x = 2;
    pose.chest.x = -3;
    pose.arms[0] = { .hand = { 0.29f, 0.935f, 0.09f }, .elbow = { 0.5f, 0, -1 }, .curls = { 25, 25, 27, 30, 33 } };
    pose.legs[0] = { .foot = { 0.15f, 0.088f, 0 }, .footTurn = { 0, 6, 0 }, .knee = { 0.12f, 0, 1 } };
    pose.bat     = { .handle = { 0, 0.9f, 0.3f }, .toToe = -Up, .face = Right };

    // Just the right limbs are written above. Mirror puts them at index 1 and the still empty left
    // ones at index 0, so index 1 alone is copied.
    const BodyPose mirrored = Mirror(pose);
    pose.arms[1]            = mirrored.arms[1];
    pose.legs[1]            = mirrored.legs[1];
    return pose;
}

BodyPose SitDown(const BodyPose& pose)
{
    constexpr Vector3 Hips(0, 0.60f, -0.04f);
    constexpr float   HangingMetres = 0.06f;
    // Sitting down twice must not move hips, hands and bat a second time, for example when a pose
    // with `sits` starts from another one that has it.
    if (pose.isSeated > 0)
        return pose;

    BodyPose onLap = GetStandingPose();
    onLap.arms[0]  = { .hand    = { 0.19f, 0.71f, 0.19f },
                       .elbow   = { 0.8f, -0.2f, -0.8f },
                       .fingers = { -0.2f, -0.2f, 1 },
                       .palm    = -Up,
                       .curls   = { 10, 14, 16, 18, 20 } };
    onLap.legs[0]  = { .foot = { 0.17f, 0.088f, 0.40f }, .footTurn = { 0, 8, 0 }, .knee = { 0.12f, 0.6f, 1 } };
    // Index 1 of the mirrored pose comes from index 0, which is already complete here.
    onLap.arms[1]  = Mirror(onLap).arms[1];
    onLap.legs[1]  = Mirror(onLap).legs[1];

    BodyPose seated = pose;
    seated.isSeated = 1;
    seated.hips     = Hips;
    seated.legs     = onLap.legs;
    // The bat keeps its place relative to the hips. From the standing hips, the shift is 0.365
    // down and 0.04 back, so a handle at a height of 0.9 comes to 0.535.
    seated.bat.handle += Hips - pose.hips;
    // A hand within 6 cm of its place in the standing pose counts as hanging, and is laid on the
    // lap. Another one is making a gesture, which moves down with the hips.
    for (std::size_t side = 0; side < pose.arms.size(); ++side)
        if (glm::distance(pose.arms[side].hand, GetStandingPose().arms[side].hand) < HangingMetres)
            seated.arms[side] = onLap.arms[side];
        else
            seated.arms[side].hand += Hips - pose.hips;
    return seated;
}

Vector3 FromPlayer(const BodyPose& pose, Vector3 place)
{
    return pose.place + FromEulerDegrees({ 0, pose.facing, 0 }) * place;
}

// The inverse of FromPlayer: it must take off the player's place before it turns back.
Vector3 ToPlayer(const BodyPose& pose, Vector3 place)
{
    return FromEulerDegrees({ 0, -pose.facing, 0 }) * (place - pose.place);
}

// `problem` is written on failure alone, so callers should look at the returned pose first.
std::optional<BodyPose> ResolvePose(const PoseChange& change, const PoseLibrary& library, std::string& problem,
                                    const BodyPose& start)
{
    return Resolve(change, library, problem, start, 0);
}
