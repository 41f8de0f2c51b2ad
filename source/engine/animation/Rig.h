#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

class Component;
class GameObject;
struct Clip;
struct ClipCurve;
struct ClipTrack;
struct Method;

// The objects below one object, as far as clips move them. Looks each up once, when a clip is first shown.
class Rig
{
public:
    explicit Rig(GameObject& root)
        : m_Root(root)
    {}

    // The pose at a moment of the clip, which is held within its length. What the clip before it moved and this one
    // doesn't returns to where it was.
    void Show(const std::shared_ptr<const Clip>& clip, float seconds, bool isMirrored);

    // The part of this path goes nowhere itself from now on: its ways are for Move.
    void SetMover(const std::string& path) { m_Mover = path; }
    // Takes the whole object the way that the clip's mover goes between two moments.
    void Move(const Clip& clip, float fromSeconds, float toSeconds, bool isMirrored);

    // What is seen now gives way to what is shown from here on: the difference between the two fades out.
    void StartBlend(float seconds);
    void AdvanceBlend(float seconds) { m_BlendedSeconds += seconds; }
    bool GetIsBlending() const { return m_BlendedSeconds < m_BlendSeconds; }

private:
    struct Pose
    {
        Vector3    position = Zero;
        Quaternion rotation = NoRotation;
        Vector3    scale{ 1, 1, 1 };
    };

    // Only what some clip changes is ever written, so that code can move the rest.
    struct Bone
    {
        Handle<GameObject> object;
        Pose               rest;
        Pose               difference;  // from the clip's pose to the one that a blend began with
        bool               isPlaced = false;
        bool               isTurned = false;
        bool               isScaled = false;
    };

    // Who takes the numbers of a curve.
    struct Receiver
    {
        Handle<Component> component;
        void*             owner  = nullptr;
        const Method*     method = nullptr;
    };

    // One clip's way to this model's objects.
    struct Binding
    {
        std::shared_ptr<const Clip> clip;
        std::vector<std::size_t>    bones;           // of each track; NoBone for what this model lacks
        std::vector<std::size_t>    resting;         // what other clips move
        std::size_t                 knownBones = 0;  // those that are in one of the two lists
        std::vector<Receiver>       receivers;       // of each curve
    };
    static constexpr std::size_t NoBone = static_cast<std::size_t>(-1);

    static Pose    GetPose(const ClipTrack& track, float keys, bool isMirrored, const Pose& rest);
    const Binding& Bind(const std::shared_ptr<const Clip>& clip, bool isMirrored);
    std::size_t    FindBone(const ClipTrack& track, bool isMirrored);
    Receiver       FindReceiver(const ClipCurve& curve) const;
    void           Write(Bone& bone, Pose pose);

    GameObject&                                     m_Root;
    std::string                                     m_Mover;
    std::vector<Bone>                               m_Bones;
    std::map<std::pair<const Clip*, bool>, Binding> m_Bindings;  // by clip, and whether it is mirrored
    const Binding*                                  m_Shown          = nullptr;
    float                                           m_BlendSeconds   = 0;
    float                                           m_BlendedSeconds = 0;
    float                                           m_BlendPart      = 0;  // of the old pose that is still seen
    bool                                            m_IsBlendNew     = false;
};
