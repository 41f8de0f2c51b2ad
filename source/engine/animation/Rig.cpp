/*
 * Shows clips on the objects below a root, and passes the values of their curves to components.
 * Bind looks up the objects once for each clip and mirroring, and its lists have the same indexes
 * as the clip's tracks and curves. The bindings share m_Bones and refer to it by index, so bones
 * must keep their places there. StartBlend is called before the Show that brings the new pose;
 * that call measures how far each bone is from it, and the following ones let this difference
 * fade.
 */
#include "engine/animation/Rig.h"

#include "engine/animation/Clip.h"
#include "engine/scenes/GameObject.h"

#include <algorithm>
#include <cmath>

namespace
{
// The two keys around a time.
struct KeyPlace
{
    std::size_t key  = 0;
    float       part = 0;
};

// The time must not be negative, counted in keys: 2.25 is a quarter of the way from key 2 to key
// 3.
KeyPlace GetPlace(float keys)
{
    return { static_cast<std::size_t>(keys), keys - std::floor(keys) };
}

float Blend(float from, float to, float part)
{
    return from + (to - from) * part;
}

Vector3 Blend(const Vector3& from, const Vector3& to, float part)
{
    return from + (to - from) * part;
}

// Neighbouring keys are so close that a linear blend is enough. Unlike one with sines, it is the same on every machine.
Quaternion Blend(const Quaternion& from, const Quaternion& to, float part)
{
    // A quaternion and its negative are the same rotation. Changing the sign takes the shorter way
    // between the two.
    const float towards = glm::dot(from, to) < 0 ? -part : part;
    return glm::normalize(from * (1 - part) + to * towards);
}

template <class T>
T GetAt(const std::vector<T>& keys, KeyPlace place)
{
    // At or beyond the last key its value holds, so a list with a single key is constant. The list
    // must not be empty.
    return place.key + 1 < keys.size() ? Blend(keys[place.key], keys[place.key + 1], place.part) : keys.back();
}

// The names of bones contain the side: "Hand_R_J".
std::string MirrorPath(std::string path)
{
    // Needs an underscore on both sides of the letter: "Hand_R_J" becomes "Hand_L_J", but "Hand_R"
    // stays as it is.
    for (std::size_t i = 0; i + 2 < path.size(); ++i)
        if (path[i] == '_' && path[i + 2] == '_' && (path[i + 1] == 'L' || path[i + 1] == 'R'))
            path[i + 1] = path[i + 1] == 'L' ? 'R' : 'L';
    return path;
}

GameObject* FindObject(GameObject& root, const std::string& path)
{
    return path.empty() ? &root : root.FindPath(path);
}
}

void Rig::Show(const std::shared_ptr<const Clip>& clip, float seconds, bool isMirrored)
{
    const Binding& binding  = Bind(clip, isMirrored);
    const float    done     = GetIsBlending() ? m_BlendedSeconds / m_BlendSeconds : 1;
    // The part of the old pose that is left, falling smoothly from 1 to 0: after a quarter of the
    // blend it is 0.84. The previous value is kept to recognise the first picture after a blend.
    const float    lastPart = std::exchange(m_BlendPart, 1 - done * done * (3 - 2 * done));
    // The same clip mirrored has another binding, and therefore counts as new.
    const bool     isNew    = std::exchange(m_Shown, &binding) != &binding;

    // Times outside the clip show its first or last key; a loop has to be wrapped by the caller.
    const float keys = std::clamp(seconds, 0.0f, clip->seconds) / clip->secondsPerKey;
    for (std::size_t i = 0; i < binding.bones.size(); ++i)
    {
        if (binding.bones[i] == NoBone)
            continue;

        Bone& bone = m_Bones[binding.bones[i]];
        Write(bone, GetPose(clip->tracks[i], keys, isMirrored, bone.rest));
    }

    // Bones that this clip does not move return to rest. They are written when the clip changes,
    // during a blend, and once more after it, so that nothing of the difference remains; then they
    // are left alone.
    if (isNew || m_BlendPart > 0 || lastPart > 0)
        for (const std::size_t bone : binding.resting)
            Write(m_Bones[bone], m_Bones[bone].rest);
    // Only now, because the resting bones also had to measure their difference.
    m_IsBlendNew = false;

    // Curves are not blended: receivers get the values of the new clip immediately.
    for (std::size_t i = 0; i < binding.receivers.size(); ++i)
        if (const Receiver& receiver = binding.receivers[i]; receiver.component)
            receiver.method->call(receiver.owner, GetAt(clip->curves[i].values, GetPlace(keys)));
}

// Whatever the track has no keys for stays as in the rest pose.
Rig::Pose Rig::GetPose(const ClipTrack& track, float keys, bool isMirrored, const Pose& rest)
{
    const KeyPlace place = GetPlace(keys);
    Pose           pose  = rest;
    if (!track.positions.empty())
        pose.position = GetAt(track.positions, place);
    if (!track.rotations.empty())
        pose.rotation = GetAt(track.rotations, place);
    if (!track.scales.empty())
        pose.scale = GetAt(track.scales, place);
    // Mirrors left and right by changing the sign of x, and of y and z in the rotation. Values
    // from the rest pose are left alone, because they already belong to the bone on the other
    // side.
    if (isMirrored && !track.positions.empty())
        pose.position.x = -pose.position.x;
    if (isMirrored && !track.rotations.empty())
        pose.rotation = Quaternion(pose.rotation.w, pose.rotation.x, -pose.rotation.y, -pose.rotation.z);
    return pose;
}

// Moves the root by what the mover's track does between two times. Fewer than two keys cannot make
// a movement, and times beyond the clip add none.
void Rig::Move(const Clip& clip, float fromSeconds, float toSeconds, bool isMirrored)
{
    const auto track = std::ranges::find(clip.tracks, m_Mover, &ClipTrack::path);
    if (track == clip.tracks.end() || (track->positions.size() < 2 && track->rotations.size() < 2))
        return;

    const auto poseAt = [&](float seconds) {
        return GetPose(*track, std::clamp(seconds, 0.0f, clip.seconds) / clip.secondsPerKey, isMirrored, {});
    };
    const Pose       from = poseAt(fromSeconds), to = poseAt(toSeconds);
    // Expresses the step as seen from the earlier pose, so that it can be added to wherever the
    // root now stands and whichever way it faces.
    const Quaternion back  = glm::conjugate(from.rotation);
    Transform&       whole = m_Root.GetTransform();
    // Steps add up over many calls, so the rotation is normalized each time to keep rounding
    // errors from growing.
    whole.SetLocalPose(whole.GetLocalPosition() + whole.GetLocalRotation() * (back * (to.position - from.position)),
                       glm::normalize(whole.GetLocalRotation() * (back * to.rotation)));
}

void Rig::Write(Bone& bone, Pose pose)
{
    GameObject* object = bone.object.Get();
    if (!object)
        return;

    Transform& transform = object->GetTransform();
    // Measured against the pose that is visible now, so at the full blend part the bone stays
    // where it is. With x at 3 and a new pose at 1 the difference is 2; when a quarter is left, x
    // is 1.5. The clip itself keeps moving meanwhile.
    if (m_IsBlendNew)
        bone.difference = { transform.GetLocalPosition() - pose.position,
                            transform.GetLocalRotation() * glm::conjugate(pose.rotation),
                            transform.GetLocalScale() - pose.scale };
    if (m_BlendPart > 0)
    {
        pose.position += bone.difference.position * m_BlendPart;
        // The difference was measured on the left of the pose's rotation, so it must be applied on
        // the left.
        pose.rotation = Blend(NoRotation, bone.difference.rotation, m_BlendPart) * pose.rotation;
        pose.scale += bone.difference.scale * m_BlendPart;
    }

    // Writes only what some clip has keys for, and leaves the rest of the transform to others.
    if (bone.isPlaced && bone.isTurned)
        transform.SetLocalPose(pose.position, pose.rotation);
    else if (bone.isTurned)
        transform.SetLocalRotation(pose.rotation);
    else if (bone.isPlaced)
        transform.SetLocalPosition(pose.position);
    if (bone.isScaled)
        transform.SetLocalScale(pose.scale);
}

// Only prepares the blend; the next Show measures the differences. With 0 seconds none are
// measured.
void Rig::StartBlend(float seconds)
{
    m_BlendSeconds   = seconds;
    m_BlendedSeconds = 0;
    m_IsBlendNew     = seconds > 0;
}

// Also completes bindings that exist already. If a clip was bound when there were 10 bones and
// another clip has since added bone 10, the next call puts that one into the first clip's resting
// list.
const Rig::Binding& Rig::Bind(const std::shared_ptr<const Clip>& clip, bool isMirrored)
{
    const auto [place, isNew] = m_Bindings.try_emplace({ clip.get(), isMirrored });
    Binding& binding          = place->second;
    if (isNew)
    {
        binding.clip = clip;
        for (const ClipTrack& track : clip->tracks)
            binding.bones.push_back(FindBone(track, isMirrored));
        for (const ClipCurve& curve : clip->curves)
            binding.receivers.push_back(FindReceiver(curve));
    }
    // Bones that were added by later clips keep their rest pose in this clip.
    for (; binding.knownBones < m_Bones.size(); ++binding.knownBones)
        if (std::ranges::find(binding.bones, binding.knownBones) == binding.bones.end())
            binding.resting.push_back(binding.knownBones);
    return binding;
}

std::size_t Rig::FindBone(const ClipTrack& track, bool isMirrored)
{
    // Move applies this track to the root instead. NoBone still fills its place in the list, so
    // that the indexes match the clip's tracks.
    if (!m_Mover.empty() && track.path == m_Mover)
        return NoBone;
    GameObject* object = FindObject(m_Root, isMirrored ? MirrorPath(track.path) : track.path);
    if (!object)
        return NoBone;

    // Different paths can lead to the same object, which must remain one bone with one rest pose.
    auto found = std::ranges::find_if(m_Bones, [object](const Bone& bone) { return bone.object == object; });
    if (found == m_Bones.end())
    {
        const Transform& transform = object->GetTransform();
        // The pose at this moment becomes the rest pose for all clips, so an object should not be
        // displaced when a clip first uses it.
        m_Bones.push_back(
            { object, { transform.GetLocalPosition(), transform.GetLocalRotation(), transform.GetLocalScale() } });
        found = m_Bones.end() - 1;
    }
    // Collected over all clips: what one clip moves is also written by the others, which brings it
    // back to rest.
    found->isPlaced |= !track.positions.empty();
    found->isTurned |= !track.rotations.empty();
    found->isScaled |= !track.scales.empty();
    return static_cast<std::size_t>(found - m_Bones.begin());
}

// Takes the first component that has the method. If the object or method is not found, the
// receiver is empty and Show skips it.
Rig::Receiver Rig::FindReceiver(const ClipCurve& curve) const
{
    if (const GameObject* object = FindObject(m_Root, curve.path))
        for (const std::unique_ptr<Component>& component : object->GetComponents())
            if (const Method* method = component->GetType().FindMethod(curve.method))
                return { component.get(), dynamic_cast<void*>(component.get()), method };
    return {};
}
