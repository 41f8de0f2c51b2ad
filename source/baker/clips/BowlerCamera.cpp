/*
 * Turns a plan of camera views into clips that show a bowler's run-up and delivery. A Move gives a
 * view for a moment, Film samples it at regular keys, and AddKey converts the view into position,
 * rotation and field of view. Follow takes its progress from the bowler's finished clip, so that
 * clip must be made first.
 */
#include "baker/clips/BowlerCamera.h"

#include "baker/Curves.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Stumps.h"

#include <cmath>
#include <functional>

REFLECT(BowlerCameraPlan::View)
{
    FIELD(place);
    FIELD(near);
    FIELD(nearAt);
    FIELD(farAt);
}

REFLECT(BowlerCameraPlan::RunUp)
{
    FIELD(atMark);
    FIELD(atCrease);
    FIELD(onStriker);
}

REFLECT(BowlerCameraPlan)
{
    FIELD(aimingSeconds);
    FIELD(closingSeconds);
    FIELD(aiming);
    FIELD(bowling);
    FIELD(batting);
}

namespace
{
using View = BowlerCameraPlan::View;

struct Move
{
    float                      seconds = 0;
    std::function<View(float)> getView;  // the view at a time in seconds
};

View Blend(const View& from, const View& to, float part)
{
    return { glm::mix(from.place, to.place, part), Lerp(from.near, to.near, part), Lerp(from.nearAt, to.nearAt, part),
             Lerp(from.farAt, to.farAt, part) };
}

// Views at the mark are written relative to it along the pitch. The stumps stay where they are, so
// just the camera and the near point move.
View GetAtMark(View view, Vector3 mark)
{
    view.place.z += mark.z;
    view.near += mark.z;
    return view;
}

// Tilts and zooms the camera until both places appear where they should.
void AddKey(Clip& clip, const View& view)
{
    // The angle from the horizon down to a point on the ground.
    const auto  below  = [&](float along) { return std::atan2(view.place.y, along - view.place.z); };
    // Takes height in the picture as proportional to the angle. With the near point 30 degrees
    // down at 0.1 and the stumps 10 degrees down at 0.9, the lens is 20 / 0.8 = 25 degrees and the
    // pitch 10 + 0.4 * 25 = 20. `nearAt` and `farAt` must differ.
    const float lens   = (below(view.near) - below(StumpsZ)) / (view.farAt - view.nearAt);
    const float pitch  = below(StumpsZ) + (view.farAt - 0.5f) * lens;
    // Keeps the middle of the stumps in the middle of the picture, from whichever side the camera
    // looks.
    const float yaw    = std::atan2(-view.place.x, StumpsZ - view.place.z);
    ClipTrack&  camera = clip.tracks.front();
    camera.positions.push_back(view.place);
    camera.rotations.push_back(FromEulerDegrees(Vector3(pitch, yaw, 0) * DegreesPerRadian));
    clip.curves.front().values.push_back(lens * DegreesPerRadian);
}

Clip Film(const Move& move, bool isMirrored)
{
    constexpr float KeysPerSecond = 30;

    // Rounds up and shortens the interval, so that the last key falls on the end: 1.01 seconds
    // give 31 intervals and 32 keys. The length must be above zero.
    const int keys = static_cast<int>(std::ceil(move.seconds * KeysPerSecond));
    Clip      clip{ .seconds       = move.seconds,
                    .secondsPerKey = move.seconds / static_cast<float>(keys),
                    .tracks        = { ClipTrack() },
                    .curves        = { { .method = "SetFieldOfView" } } };
    for (int key = 0; key <= keys; ++key)
    {
        View view  = move.getView(clip.secondsPerKey * static_cast<float>(key));
        // Mirroring the place is enough, as AddKey derives the yaw from it.
        view.place = isMirrored ? MirrorX(view.place) : view.place;
        AddKey(clip, view);
    }
    return clip;
}

// The camera moves with the bowler's progress, not with time, so that he stays in the picture at any speed. After the release,
// it closes in on the striker.
Move Follow(const BowlerCameraPlan::RunUp& plan, float closingSeconds, const MadeClip& action, Vector3 mark)
{
    // Finds how far along the pitch the bowler is, between two keys of his first track. At the end
    // of the clip it stays with the last pair, so the track needs at least two keys. It refers to
    // `action`, which must outlive the Move.
    const auto getWay = [&action](float seconds) {
        const std::vector<Vector3>& places = action.clip.tracks.front().positions;
        const float                 keys   = seconds / action.clip.secondsPerKey;
        const auto                  key    = std::min(static_cast<std::size_t>(keys), places.size() - 2);
        return Lerp(places[key].z, places[key + 1].z, keys - static_cast<float>(key));
    };
    const float release = action.facts.contactSeconds, whole = getWay(release);
    return { release + closingSeconds, [=](float seconds) {
                return seconds < release
                           ? Blend(GetAtMark(plan.atMark, mark), plan.atCrease, SmoothStep(0, whole, getWay(seconds)))
                           : Blend(plan.atCrease, plan.onStriker, SmoothStep(0, closingSeconds, seconds - release));
            } };
}
}

std::map<std::string, Clip> FilmBowlingAction(const BowlerCameraPlan& plan, const MadeClip& action, Vector3 mark)
{
    const Move follow = Follow(plan.bowling, plan.closingSeconds, action, mark);
    // Ends its start-up at `aiming` but begins with the same view as the bowling clip. It refers
    // to the arguments, so it must be filmed before this function returns.
    const Move aim{ plan.aimingSeconds, [&](float seconds) {
                       return Blend(GetAtMark(plan.bowling.atMark, mark), plan.aiming,
                                    SmoothStep(0, plan.aimingSeconds, seconds));
                   } };
    return { { "Idle_RO_LR", Film(aim, false) },
             { "Idle_RR_LO", Film(aim, true) },
             { "Follow_RO_LR", Film(follow, false) },
             { "Follow_RR_LO", Film(follow, true) },
             { "BattingCam", Film(Follow(plan.batting, plan.closingSeconds, action, mark), false) } };
}
