/*
 * Turns the gestures, the resting pose and the route of one person into the keys of a clip.
 * Gestures and the rest between them first become body keys in order of time. A curve through
 * these is sampled at moments chosen from route and body, and each sample gets its place, facing
 * and running from the route. Bat and grips come last, because they depend on the finished pose. A
 * waiting scene uses the same body keys, but without a route and as a loop.
 */
#include "baker/timelines/Performance.h"

#include "baker/clips/PoseCurve.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float LeadInSeconds = 0.42f, LeadOutSeconds = 0.55f;
constexpr float BeyondEndSeconds = 0.6f;  // an additional key this long after the end, so that movement doesn't slow down there
constexpr float ClosestKeys      = 0.09f;
constexpr float RaisedMetres     = 1.35f;  // hands above the shoulders

// For walking: arms that a pose leaves hanging keep swinging, and a bat that isn't held is carried.
BodyPose PrepareForWalking(BodyPose pose, bool isPosed, bool hasBat)
{
    constexpr float HangingMetres = 0.06f;

    const BodyPose standing = GetStandingPose();
    pose.posing             = isPosed ? 1 : 0;
    pose.bat.isLeftHanded   = 0;
    for (const Side side : { Side::Right, Side::Left })
    {
        ArmPose&   arm       = pose.arms[static_cast<std::size_t>(side)];
        const bool isHanging = glm::distance(arm.hand, standing.arms[static_cast<std::size_t>(side)].hand) < HangingMetres;
        // Decided before the bat is replaced below. An arm that hangs therefore still counts as
        // swinging when it carries the bat, and LowerBat needs that.
        arm.swings           = isHanging && pose.bat.GetHolding(side) == 0 ? 1 : 0;
    }
    if (hasBat && pose.bat.GetHolding(Side::Right) == 0)
    {
        pose.bat = { .isCarried = 1, .handle = pose.arms[0].hand, .toToe = { 0, -0.9f, 0.4f }, .face = Forward };
        pose.arms[0].curls.fill(76);
    }
    return pose;
}

// A batsman only carries his bat in front of him while he walks. When he stands, he lowers it.
void LowerBat(BodyPose& pose)
{
    // A product of weights, because blended poses have values between 0 and 1. At a running of
    // 0.25 a carried bat in a swinging arm is lowered by 0.75; at 1, or when a gesture uses the
    // arm, it stays as it is.
    const float hanging = pose.bat.isCarried * pose.arms[0].swings * (1 - pose.running);
    if (hanging <= 0)
        return;
    BodyPose lowered        = pose;
    lowered.arms[0].elbow   = { 0.7f, 0, -1 };
    lowered.bat.isCarried   = 0;
    lowered.bat.isHeldByOne = 1;
    lowered.bat.handle      = pose.hips + Vector3(0.31f, -0.02f, 0.08f);
    lowered.bat.toToe       = { 0.14f, -0.97f, 0.2f };
    lowered.bat.face        = { -0.4f, 0.15f, 0.9f };
    pose                    = Blend(pose, lowered, hanging);
}

// Standing people shift their weight from one leg to the other.
void AddResting(std::vector<PoseKey>& keys, const BodyPose& rest, float from, float until, float phase)
{
    constexpr float SwayMetres = 0.025f, SwayDegrees = 2;

    const float period = 1.7f + phase;
    float       side   = phase < 0.5f ? 1 : -1;
    // A last key with less than half a period left moves to the end. With a period of 2 s from 0
    // to 4.5 s the keys are at 0, 2 and 4.5. Until 5.5 s they are at 0, 2 and 4, and the lines
    // below add one at 5.5. If the time is over before it starts, nothing is added.
    for (float at = from; at < until; at += period, side = -side)
    {
        BodyPose pose = rest;
        pose.hips += Vector3(side * SwayMetres, -0.004f, 0) * (1 - rest.isSeated);
        pose.hipsTurn.z += side * SwayDegrees;
        // The spine turns back by the same angle as the hips, so the upper body stays upright.
        pose.spine.z -= side * SwayDegrees;
        keys.push_back({ until - at < period / 2 && at > from ? until : at, pose });
    }
    if (!keys.empty() && until > keys.back().at + ClosestKeys && until > from)
        keys.push_back({ until, keys.back().pose });
}

// Raised fists and bats shake, and the knees bounce.
void AddShaking(std::vector<PoseKey>& keys, const BodyPose& pose, float until, float phase)
{
    constexpr float ShakeMetres = 0.07f, BounceMetres = 0.025f;

    BodyPose low = pose;
    for (Vector3* hand : { &low.arms[0].hand, &low.arms[1].hand, &low.bat.handle })
        if (hand->y > RaisedMetres)
            hand->y -= ShakeMetres;
    low.hips.y -= BounceMetres;

    const float period = 0.36f + 0.12f * phase;
    // The last key already has the raised pose, so shaking starts with the low one. The keys are
    // 0.36 to 0.48 s apart, depending on the phase.
    bool        isLow  = true;
    for (float at = keys.back().at + period; at < until; at += period, isLow = !isLow)
        keys.push_back({ at, isLow ? low : pose });
}

// The last pose of a gesture, for as long as it is held.
void AddHolding(std::vector<PoseKey>& keys, float until, float phase)
{
    constexpr float StillSeconds = 0.5f;

    // A copy, because the functions below add to the same vector, which can move its elements.
    const BodyPose pose = keys.back().pose;
    if (pose.mood.x > 0 && std::max({ pose.arms[0].hand.y, pose.arms[1].hand.y, pose.bat.handle.y }) > RaisedMetres)
        AddShaking(keys, pose, until, phase);
    else
        AddResting(keys, pose, keys.back().at + StillSeconds, until, phase);
    if (until > keys.back().at + ClosestKeys)
        keys.push_back({ until, pose });
}

std::vector<PoseKey> MakeBodyKeys(const Performance& performance, float end)
{
    std::vector<Gesture> gestures = performance.gestures;
    // The loop below expects gestures in order of time, since each one cuts off the keys of those
    // before it.
    std::ranges::stable_sort(gestures, {}, &Gesture::at);

    const auto prepare = [&](BodyPose pose, bool isPosed) {
        if (pose.mood.x == 0 && pose.mood.y == 0)
            pose.mood += performance.mood;
        return PrepareForWalking(performance.rest.isSeated > 0 ? SitDown(pose) : pose, isPosed, performance.hasBat);
    };
    const BodyPose       rest = prepare(performance.rest, false);
    std::vector<PoseKey> keys;
    float                freeFrom = 0;
    for (const Gesture& gesture : gestures)
    {
        const float leadIn = gesture.at - LeadInSeconds;
        // Ends an earlier gesture that is still going on and leaves time to move into this one.
        // For a gesture at 3 s, keys after 2.67 s are removed. A key at 0 always stays.
        std::erase_if(keys, [&](const PoseKey& key) { return key.at > std::max(0.0f, leadIn + ClosestKeys); });
        // A gesture at 0.3 s leaves no time for resting before it, so the curve needs this key to
        // begin with the resting pose.
        if (keys.empty() && gesture.at > 0 && leadIn <= 0)
            keys.push_back({ 0, rest });
        AddResting(keys, rest, freeFrom, leadIn, performance.phase);
        // Keys that aren't later than the last one are skipped, so the times keep rising.
        for (const PoseKey& key : gesture.keys)
            if (keys.empty() || gesture.at + key.at > keys.back().at)
                keys.push_back({ gesture.at + key.at, prepare(key.pose, true) });
        AddHolding(keys, gesture.GetEnd(), performance.phase);
        freeFrom = gesture.GetEnd() + LeadOutSeconds;
    }
    // The end is at least a little after freeFrom, so there is a resting key after the last
    // gesture even if that lasts beyond the clip. ChooseKeyMoments cuts off what is too late.
    AddResting(keys, rest, freeFrom, std::max(end, freeFrom + ClosestKeys), performance.phase);
    return keys;
}

// The keys of the route, and those of the body that aren't too close to them. A turn on the spot keeps all its steps.
std::vector<float> ChooseKeyMoments(const Route& route, const std::vector<PoseKey>& body, float end)
{
    std::vector<float> moments = route.GetKeyMoments();
    // A body key left out here isn't lost completely: MakeClip samples the body's curve at the
    // neighbouring moment.
    for (const PoseKey& key : body)
        if (!route.GetIsTurningOnSpot(key.at) &&
            std::ranges::none_of(moments, [&](float moment) { return std::abs(moment - key.at) < ClosestKeys; }))
            moments.push_back(key.at);
    // Makes room for a key exactly at the end, without another one just before it.
    std::erase_if(moments, [end](float moment) { return moment > end - ClosestKeys; });
    moments.push_back(end);
    std::ranges::sort(moments);
    return moments;
}

// What depends on the whole body: the bat, and balls in the hands.
BodyPose Complete(BodyPose pose, const std::vector<Grip>& grips, float moment)
{
    // The bat goes first, because it blends the whole pose, fingers included. The grips then set
    // the fingers outright.
    LowerBat(pose);
    for (const Grip& grip : grips)
        if (moment >= grip.from && moment < grip.until)
        {
            ArmPose& arm = pose.arms[static_cast<std::size_t>(grip.side)];
            arm.curls    = grip.fingers.curls;
            arm.spread   = grip.fingers.spread;
        }
    return pose;
}

float GetBreath(const Performance& performance)
{
    return 0.7f + 0.4f * performance.phase;
}
}

void Gesture::Stretch(float seconds, bool isRepeated)
{
    // Each round is added from this copy, since keys grows meanwhile. Another round follows only
    // if more than half of one is missing. A gesture of 2 s stretched to 5 s is done twice and
    // held for 1 s; stretched to 5.5 s it is done three times and ends at 6 s.
    const std::vector<PoseKey> once = keys;
    while (isRepeated && once.size() > 1 && keys.back().at + once.back().at / 2 < seconds)
    {
        // The first key is left out, because the gesture ends in the same pose as it begins.
        const float start = keys.back().at;
        for (std::size_t i = 1; i < once.size(); ++i)
            keys.push_back({ start + once[i].at, once[i].pose });
    }
    heldSeconds = std::max(0.0f, seconds - keys.back().at);
}

MadeClip MakeClip(const Performance& performance, float seconds)
{
    const float                end   = seconds + BeyondEndSeconds;
    const Route&               route = performance.route;
    const std::vector<PoseKey> body  = MakeBodyKeys(performance, end);
    const PoseCurve            curve(body, false);

    std::vector<PoseKey> keys;
    for (const float moment : ChooseKeyMoments(route, body, end))
    {
        BodyPose pose = curve.GetAt(moment);
        // Places in the clip are relative to the start of the route; the facing isn't.
        pose.place    = route.GetPlace(moment) - route.GetPlace(0);
        pose.facing   = route.GetFacing(moment);
        pose.running  = route.GetRunning(moment);
        // Needs the running set above, which decides how far the bat is lowered.
        pose          = Complete(pose, performance.grips, moment);
        keys.push_back({ .at = moment, .pose = pose, .flows = GetIsRunning(pose) });
    }
    return MakeClip(ClipPlan{ .seconds = seconds, .stride = { 0, performance.phase }, .breathes = GetBreath(performance) },
                    keys);
}

MadeClip MakeWait(const Performance& performance, float at)
{
    constexpr float FirstActAt = 1, StandsAboutSeconds = 8, ClosingSeconds = 1.2f;

    Performance wait{ .route  = Route(Zero),
                      .rest   = performance.rest,
                      .mood   = performance.mood,
                      .hasBat = performance.hasBat,
                      .phase  = performance.phase };
    float       seconds = StandsAboutSeconds + performance.phase;
    for (Gesture gesture : performance.gestures)
    {
        if (gesture.at > at || gesture.GetEnd() < at)
            continue;
        // A gesture with a single key is just a pose, so it becomes the resting pose of the loop.
        // Others are played once per round. With a phase of 0.5, one of 2 s starts at 1.5 s, ends
        // at 3.5 s and makes the loop 8.5 + 3.5 = 12 s long.
        if (gesture.keys.size() == 1)
        {
            const BodyPose& pose = gesture.keys[0].pose;
            wait.rest            = wait.rest.isSeated > 0 ? SitDown(pose) : pose;
            continue;
        }
        gesture.at = FirstActAt + performance.phase;
        seconds += gesture.GetEnd();
        wait.gestures = { std::move(gesture) };
    }

    std::vector<PoseKey> keys = MakeBodyKeys(wait, seconds);
    // Leaves the last 1.2 s free of keys, as time for the way back to the first pose.
    std::erase_if(keys, [=](const PoseKey& key) { return key.at > seconds - ClosingSeconds; });
    // The grips are those of the moment at which the scene waits, not of the time within the loop.
    for (PoseKey& key : keys)
        key.pose = Complete(key.pose, performance.grips, at);
    return MakeClip(ClipPlan{ .seconds = seconds, .isLooping = true, .breathes = GetBreath(performance) }, keys);
}
