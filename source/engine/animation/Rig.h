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

// The objects below one object that clips move. Each is searched once, when a clip is first shown.
class Rig
{
public:
    explicit Rig(GameObject& root)
        : m_Root(root)
    {}

    // Shows the pose at this time of the clip, limited to its length. Objects that only the previous clip has moved return to
    // their own places.
    void Show(const std::shared_ptr<const Clip>& clip, float seconds, bool isMirrored);

    // The object at this path no longer moves itself: Move applies its movement to the whole object.
    void SetMover(const std::string& path) { m_Mover = path; }
    // Moves the whole object like the clip's mover between two times.
    void Move(const Clip& clip, float fromSeconds, float toSeconds, bool isMirrored);

    // Blends from the current pose to what is shown next: the difference fades out.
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

    // Only values that a clip changes are written, so that code can change the others.
    struct Bone
    {
        Handle<GameObject> object;
        Pose               rest;
        Pose               difference;  // the difference to the pose at the start of a blend
        bool               isPlaced = false;
        bool               isTurned = false;
        bool               isScaled = false;
    };

    // The component that gets a curve's values.
    struct Receiver
    {
        Handle<Component> component;
        void*             owner  = nullptr;
        const Method*     method = nullptr;
    };

    // Connects a clip to the objects of this model.
    struct Binding
    {
        std::shared_ptr<const Clip> clip;
        std::vector<std::size_t>    bones;           // for each track; NoBone if the model lacks it
        std::vector<std::size_t>    resting;         // bones that only other clips move
        std::size_t                 knownBones = 0;  // number of bones in those two lists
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
    float                                           m_BlendPart      = 0;  // how much of the old pose is still visible
    bool                                            m_IsBlendNew     = false;
};
