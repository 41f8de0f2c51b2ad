#pragma once

#include "baker/clips/BodyPose.h"
#include "engine/animation/Clip.h"

#include <string>
#include <vector>

// A clip as written in content/Clips: poses with times, and the movement between them.
struct KeyPlan
{
    float      at = 0;  // seconds
    PoseChange pose;
    // If true, the movement stops at this key for a moment, as at the top of a backlift. Otherwise it continues through it. It
    // also stops at both ends of a clip, unless the clip continues another one or is continued.
    bool       stops = false;
    bool       flows = false;
};

struct EventPlan
{
    float                      at = 0;
    std::string                method;
    std::optional<int>         number;
    std::optional<std::string> text;
};

enum class ContactKind { None, RightHand, LeftHand, BothHands, Bat };

// The moment that matters to the match, such as hitting the ball. ClipFacts are measured there.
struct ContactPlan
{
    float       at   = 0;
    ContactKind with = ContactKind::None;
};

// Connects strides and poses: how much of a stride is done at this time. 0: the right foot lands, 0.5: the left one.
struct StridePlan
{
    float at = 0, part = 0;
};

struct ClipPlan
{
    float                  seconds   = 0;  // 0: until the last key
    bool                   isLooping = false;
    std::vector<KeyPlan>   keys;
    PoseLibrary            poses;  // poses for this clip only; others are in content/Poses
    std::vector<EventPlan> events;
    ContactPlan            contact;
    StridePlan             stride;
    float                  runsOnSpot = 0;  // metres per second, for code that moves the player; without keys one stride
    float                  towards    = 0;  // the direction, relative to his view: 90 is to his right, 180 backwards
    float                  breathes   = 0;  // how deeply; 1 is at rest
    // The text is for right-handers, and the clip is stored for left-handers, because the match mirrors batting clips for
    // right-handers.
    bool                   isMirrored = false;
};

// Values for the match's tables, measured from the clip itself, so that they always match it.
struct ClipFacts
{
    float       seconds        = 0;
    float       contactSeconds = 0;
    Vector3     contactPlace   = Zero;  // relative to the player at the start of the clip
    ContactKind with           = ContactKind::None;
    Vector3     moved          = Zero;  // during the whole clip

    std::vector<float> steps;  // times at which a foot lands while he runs
};

struct MadeClip
{
    Clip                     clip;
    ClipFacts                facts;
    std::vector<std::string> problems;  // limbs that can't reach, feet that sink, float or slide
};
MadeClip MakeClip(const ClipPlan& plan, const PoseLibrary& library);

// The same for poses that are already computed; the plan's own keys are ignored.
struct PoseKey
{
    float    at = 0;
    BodyPose pose;
    bool     stops = false;
    bool     flows = false;
};
MadeClip MakeClip(const ClipPlan& plan, const std::vector<PoseKey>& keys);
