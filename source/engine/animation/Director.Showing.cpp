/*
 * Brings the scene to the state that the timeline has at m_Seconds. Show goes through the tracks
 * and applies places, clips, camera cuts and visibility, then turns the heads, and finally sets
 * the cutscene's own camera. Most of this is computed from the time alone, but clip blends and the
 * sway during a pause also depend on earlier frames, through the data in m_Parts. Places and yaw
 * angles pass through ToWorld and Place, which apply the mirroring.
 */
#include "engine/animation/Director.h"
#include "engine/animation/CameraBrain.h"
#include "engine/animation/Clip.h"
#include "engine/animation/LookAt.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

namespace
{
// The last entry that has begun; null before the first.
template <class Entry>
const Entry* FindEntryAt(const std::vector<Entry>& entries, double seconds)
{
    // Needs entries sorted by time. With entries at 0, 2 and 5, a time of exactly 2 already finds
    // the second one; of several at the same time, the last one wins.
    const auto next = std::ranges::upper_bound(entries, static_cast<float>(seconds), {}, &Entry::at);
    return next == entries.begin() ? nullptr : &*std::prev(next);
}

// On a narrow screen, people at the sides would be cut off.
float WidenForScreen(float fieldOfViewDegrees)
{
    const Vector2 screen = Canvas::GetScreenUnits();
    // Never below 1, so wide screens keep the angle. The tangent is scaled, not the angle, because
    // the visible width grows with it: on a screen half as wide as the shot's shape, 40 degrees
    // become about 72.
    const float   lacks  = std::max(1.0f, TimelineShot::WidthPerHeight * screen.y / screen.x);
    return 2 * std::atan(std::tan(fieldOfViewDegrees / 2 * RadiansPerDegree) * lacks) * DegreesPerRadian;
}
}

void Director::Show()
{
    // Showing or hiding an object runs its hooks, which may replace the timeline.
    const std::shared_ptr<Timeline> timeline = m_Timeline;
    // The local pointer keeps the tracks alive if a hook replaces the timeline, and the condition
    // ends the loop before the next track is used.
    for (std::size_t i = 0; i < m_Parts.size() && m_Timeline == timeline; ++i)
    {
        const TimelineTrack& track  = timeline->tracks[i];
        GameObject*          object = GetObject(i);
        if (!object)
            continue;

        if (!track.places.empty())
            ShowPlace(track.places, *object);
        if (!track.clips.empty())
            ShowClip(track, m_Parts[i], *object);
        if (!track.cuts.empty())
            ShowCut(track, *object);
        // Last for this track, because it can run those hooks. A span from 2 until 5 includes 2
        // but not 5, so adjoining spans don't overlap. Tracks without spans leave the object's
        // activity alone.
        if (!track.shown.empty())
            object->SetActive(std::ranges::any_of(
                track.shown, [this](const TimelineSpan& span) { return m_Seconds >= span.from && m_Seconds < span.until; }));
    }
    if (m_Timeline != timeline)
        return;

    // Heads turn when all actors are in their places for this picture.
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Parts[i].neck && m_Parts[i].head)
            ShowLook(timeline->tracks[i], m_Parts[i]);
    ShowShot();
    // A cut lasts for one showing: ShowClip has used it for all tracks by now.
    m_IsCut = false;
}

// Mirrors in the director's own space, before its transform: (2, 0, 5) becomes (-2, 0, 5). Place
// negates the yaw to match.
Vector3 Director::ToWorld(Vector3 place) const
{
    return GetTransform().ToWorld({ m_IsMirrored ? -place.x : place.x, place.y, place.z });
}

void Director::Place(GameObject& object, Vector3 position, float yawDegrees) const
{
    const Quaternion turn = FromEulerDegrees({ 0, m_IsMirrored ? -yawDegrees : yawDegrees, 0 });
    object.GetTransform().SetPose(ToWorld(position), GetTransform().GetRotation() * turn);
}

void Director::ShowPlace(const std::vector<TimelinePlace>& places, GameObject& object) const
{
    // Before the first entry its place is used, and the clamp below keeps part at 0. After the
    // last one, next is the same entry, so way is 0 and the object stays there.
    const TimelinePlace* last = FindEntryAt(places, m_Seconds);
    if (!last)
        last = &places.front();
    const TimelinePlace* next = last == &places.back() ? last : last + 1;
    const float          way  = next->at - last->at;
    const float          part = way > 0 ? Clamp01((static_cast<float>(m_Seconds) - last->at) / way) : 0;
    // Takes the shorter way round: from 350 to 10 degrees, this is 20 and not -340.
    const float          turn = std::remainder(next->yawDegrees - last->yawDegrees, 360.0f);
    Place(object, glm::mix(last->position, next->position, part), last->yawDegrees + turn * part);
}

void Director::MakeRig(const TimelineTrack& track, Part& part, GameObject& object) const
{
    part.rig         = std::make_unique<Rig>(object);
    part.shownObject = &object;
    // Only roles get a neck and a head, so Show calls ShowLook for them alone.
    if (!track.GetIsRole())
        return;

    const TimelineBones& bones = m_Timeline->bones;
    part.rig->SetMover(bones.mover);
    part.neck = object.FindPath(bones.neck);
    part.head = object.FindPath(bones.head);
    // An offset left in this bone by an earlier animation would be added to the place that the
    // timeline gives the object.
    if (GameObject* mover = object.FindPath(bones.mover))
        mover->GetTransform().SetLocalPose(Zero, NoRotation);
}

const TimelineClip* Director::FindClip(const TimelineTrack& track) const
{
    // A waiting clip is found only if the pause is at exactly its time; otherwise the usual clip
    // goes on.
    const auto wait = std::ranges::find(track.waits, static_cast<float>(m_Seconds), &TimelineClip::at);
    return GetIsPaused() && wait != track.waits.end() ? &*wait : FindEntryAt(track.clips, m_Seconds);
}

// The head's last turn to something isn't blended, because ShowLook adds it again.
void Director::StartBlend(Part& part, float seconds) const
{
    if (part.neck && part.head)
    {
        // ShowLook recorded these rotations before it turned the head.
        part.neck.Get()->GetTransform().SetLocalRotation(part.neckInClip);
        part.head.Get()->GetTransform().SetLocalRotation(part.headInClip);
    }
    part.rig->StartBlend(seconds);
}

void Director::ShowClip(const TimelineTrack& track, Part& part, GameObject& object)
{
    const TimelineClip* found = FindClip(track);
    if (!found)
        return;
    // Done even if the entry has no loaded clip. It also undoes the movement that Move added in
    // the previous frame, so that the movement can be applied again from the clip's beginning.
    if (found->start)
        Place(object, found->start->position, found->start->yawDegrees);
    const auto& clip = part.clips[found];
    if (!clip)
        return;

    // Must be known before MakeRig, which sets shownObject. A new rig has no earlier pose of this
    // actor to blend from, so it starts without a blend.
    const bool isSameActor = part.rig && part.shownObject == &object;
    if (!isSameActor)
        MakeRig(track, part, object);
    if (m_IsCut)
        part.rig->StartBlend(0);
    else if (isSameActor && part.entry != found)
        StartBlend(part, found->blendSeconds);
    part.entry = found;
    part.rig->AdvanceBlend(Clock::Get().GetFrameSeconds());

    // Actors with a looping clip keep moving during a pause.
    const bool   isLoop     = clip->isLooping && clip->seconds > 0;
    // With from = 1, at = 10 and speed = 2, second 12 gives 1 + 2 * 2 = 5; in a looping clip of 3
    // seconds, that is 2. Other clips get the 5 as it is, and stand still in a pause.
    const double played     = found->from + (m_Seconds - found->at + (isLoop ? m_PausedSeconds : 0)) * found->speed;
    const auto   seconds    = static_cast<float>(isLoop ? std::fmod(played, clip->seconds) : played);
    // A mirrored clip in a mirrored scene is shown unmirrored, as the two cancel out.
    const bool   isMirrored = found->isMirrored != m_IsMirrored;
    part.rig->Show(clip, seconds, isMirrored);
    if (found->start)
        part.rig->Move(*clip, 0, seconds, isMirrored);
}

void Director::ShowLook(const TimelineTrack& track, Part& part)
{
    constexpr float TurnSeconds = 0.45f, BreathsPerSecond = 0.28f, SwayDegrees = 2;

    // Kept for StartBlend, and read before any turning, while the bones still have the pose of the
    // clip.
    part.neckInClip = part.neck.Get()->GetTransform().GetLocalRotation();
    part.headInClip = part.head.Get()->GetTransform().GetLocalRotation();
    if (const TimelineLook* look = FindEntryAt(track.looks, m_Seconds))
    {
        const float since  = static_cast<float>(m_Seconds) - look->at;
        // A look that starts with the timeline applies at once, so that the actor doesn't begin by
        // turning. Later ones fade in over 0.45 seconds while the look before fades out: halfway
        // through, both have a weight of 0.5.
        const float weight = look->at > 0 ? Apply(Ease::InOutSine, Clamp01(since / TurnSeconds)) : 1;
        if (look != track.looks.data())
            TurnHead(part, (look - 1)->track, 1 - weight);
        TurnHead(part, look->track, weight);
    }
    if (m_PausedSeconds > 0)
    {
        // The sine starts at 0, so the sway sets in without a jump. It reaches 2 degrees about x,
        // once in about 3.6 seconds, and 4 degrees about y at a third of that pace.
        const float phase = 2 * Pi * BreathsPerSecond * m_PausedSeconds;
        Transform&  neck  = part.neck.Get()->GetTransform();
        neck.SetLocalRotation(neck.GetLocalRotation() *
                              FromEulerDegrees(SwayDegrees * Vector3(std::sin(phase), 2 * std::sin(phase / 3), 0)));
    }
}

void Director::TurnHead(const Part& part, const std::string& track, float weight)
{
    constexpr float NeckShare = 0.4f, NeckDegrees = 28, HeadDegrees = 38;

    // An empty or unknown track adds no turn, so a look with an empty name lets the head return to
    // its clip while the previous look fades. Targets with a head are looked at there, others at
    // their object's position.
    const Part*       other  = track.empty() || weight <= 0 ? nullptr : FindPart(track);
    const GameObject* target = !other ? nullptr : other->head ? other->head.Get() : GetBound(track);
    if (!target)
        return;

    Transform &   neck = part.neck.Get()->GetTransform(), &head = part.head.Get()->GetTransform();
    const Vector3 way = glm::normalize(target->GetTransform().GetPosition() - head.GetPosition());
    // The head doesn't turn to targets right behind the actor, because it would jump from one shoulder to the other.
    const float   reach = weight * Clamp01(2 * (glm::dot(way, part.shownObject.Get()->GetTransform().GetForward()) + 0.7f));
    // Both bones use the direction measured before either was turned. The limits shrink with the
    // reach: at 0.5, the neck gets 14 degrees and the head 19.
    TurnTowards(neck, neck.GetPosition() + way, NeckShare * reach, NeckDegrees * reach);
    TurnTowards(head, head.GetPosition() + way, reach, HeadDegrees * reach);
}

void Director::ShowCut(const TimelineTrack& track, GameObject& object) const
{
    CameraBrain*       brain = object.Get<CameraBrain>();
    const TimelineCut* cut   = FindEntryAt(track.cuts, m_Seconds);
    if (!brain || !cut)
        return;

    const GameObject* camera = GetGameObject().FindPath(cut->camera);
    // A camera that isn't found passes null, which gives the view back to the brain's channel.
    // Before the first cut, the brain is left as it is.
    brain->Show(camera ? camera->Get<VirtualCamera>() : nullptr, cut->blendSeconds);
}

void Director::ShowShot()
{
    const TimelineShot* shot = m_Films ? m_Timeline->FindShot(m_Take, m_Seconds) : nullptr;
    if (!shot)
        return;
    // Created when the first shot needs it, then reused for later shots.
    if (!m_Camera)
        m_Camera = &GameObject::Create("Camera_CutScene", &GetGameObject()).Add<VirtualCamera>();

    const TimelineView view   = shot->GetView(static_cast<float>(m_Seconds));
    VirtualCamera&     camera = *m_Camera.Get();
    camera.GetGameObject().SetActive(true);
    camera.GetTransform().SetPosition(ToWorld(view.position));
    // After SetPosition, because the direction to the target depends on where the camera stands.
    camera.GetTransform().LookAt(ToWorld(view.target));
    camera.SetFieldOfView(WidenForScreen(view.fieldOfViewDegrees));
    camera.SetFocus(view.focusMetres);
    // Keeps this camera, even if the game enables others meanwhile.
    if (const Camera* main = Camera::GetMain())
        if (CameraBrain* brain = main->GetComponent<CameraBrain>())
            brain->Show(&camera);
}
