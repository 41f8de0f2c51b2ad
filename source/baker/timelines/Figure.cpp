#include "baker/timelines/Figure.h"

#include "baker/timelines/Route.h"

#include <algorithm>
#include <cmath>

namespace
{
struct FigurePose
{
    Vector3    position = Zero;
    Quaternion rotation = NoRotation;
};

// A clip at a certain time.
struct ClipMoment
{
    const TimelineClip& entry;
    const Clip&         clip;
    float               seconds;

    FigurePose Sample(const std::string& path, Vector3 restingPlace, float at) const
    {
        FigurePose pose{ restingPlace };
        const auto track = std::ranges::find(clip.tracks, path, &ClipTrack::path);
        if (track == clip.tracks.end())
            return pose;

        const float keys = std::clamp(at, 0.0f, clip.seconds) / clip.secondsPerKey, part = keys - std::floor(keys);
        const auto  get = [keys](const auto& list, std::size_t later) {
            return list[std::min(static_cast<std::size_t>(keys) + later, list.size() - 1)];
        };
        if (!track->positions.empty())
            pose.position = glm::mix(get(track->positions, 0), get(track->positions, 1), part);
        if (!track->rotations.empty())
            pose.rotation = glm::slerp(get(track->rotations, 0), get(track->rotations, 1), part);
        return pose;
    }

    // Relative to the start of the clip, before mirroring.
    FigurePose GetBone(Bone bone) const
    {
        const RestingBone& resting = Skeleton::Get(bone);
        if (bone == Bone::MainRoot)
        {
            const FigurePose first = Sample(resting.path, Zero, 0), now = Sample(resting.path, Zero, seconds);
            const Quaternion back = glm::conjugate(first.rotation);
            return { back * (now.position - first.position), back * now.rotation };
        }
        const FigurePose parent = GetBone(resting.parent);
        const FigurePose own    = Sample(resting.path, resting.place - Skeleton::Get(resting.parent).place, seconds);
        return { parent.position + parent.rotation * own.position, parent.rotation * own.rotation };
    }
};

ClipMoment FindMoment(const StagedFigure& figure, float seconds)
{
    std::size_t index = 0;
    while (index + 1 < figure.clips.size() && figure.track.clips[index + 1].at <= seconds)
        ++index;
    const TimelineClip& entry  = figure.track.clips[index];
    const Clip&         clip   = figure.clips[index];
    const float         played = entry.from + std::max(0.0f, seconds - entry.at) * entry.speed;
    return { entry, clip, clip.isLooping ? std::fmod(played, clip.seconds) : played };
}
}

TimelinePlace StagedFigure::GetPlace(float seconds) const
{
    if (clips.empty())
        return track.places.empty() ? TimelinePlace{} : track.places.front();
    if (track.GetIsRole())
    {
        const Vector3 place = GetBone(Bone::MainRoot, seconds);
        return { seconds, place, GetBearing(GetBone(Bone::MainRoot, seconds, Forward) - place) };
    }
    const ClipMoment moment = FindMoment(*this, seconds);
    const FigurePose pose   = moment.Sample("", Zero, moment.seconds);
    return { seconds, pose.position, GetBearing(pose.rotation * Right) - 90 };  // a prop spins around its right axis
}

bool StagedFigure::GetIsShown(float seconds) const
{
    return track.shown.empty() || std::ranges::any_of(track.shown, [=](const TimelineSpan& span) {
               return seconds >= span.from && seconds < span.until;
           });
}

Vector3 StagedFigure::GetBone(Bone bone, float seconds, Vector3 onBone) const
{
    const ClipMoment     moment     = FindMoment(*this, seconds);
    const bool           isMirrored = moment.entry.isMirrored;
    const FigurePose     pose       = moment.GetBone(isMirrored ? Skeleton::GetMirrored(bone) : bone);
    const Vector3        place      = pose.position + pose.rotation * (isMirrored ? MirrorX(onBone) : onBone);
    const TimelinePlace& start      = *moment.entry.start;
    return start.position + FromEulerDegrees({ 0, start.yawDegrees, 0 }) * (isMirrored ? MirrorX(place) : place);
}

Vector3 StagedFigure::GetPalm(Side side, float seconds) const
{
    constexpr Vector3 InRightHand(0.03f, -0.095f, 0);  // from the wrist, as the arm hangs at rest
    return GetBone(Skeleton::OnSide(Bone::RightHand, side), seconds, side == Side::Right ? InRightHand : MirrorX(InRightHand));
}

Vector3 StagedFigure::GetEyes(float seconds) const
{
    constexpr Vector3 OnHead(0, 0.09f, 0.05f);
    return track.GetIsRole() ? GetBone(Bone::Head, seconds, OnHead) : GetPlace(seconds).position;
}

const StagedFigure* FindFigure(const std::vector<StagedFigure>& figures, std::string_view name)
{
    const auto found = std::ranges::find(figures, name, [](const StagedFigure& figure) { return figure.track.name; });
    return found == figures.end() ? nullptr : &*found;
}
