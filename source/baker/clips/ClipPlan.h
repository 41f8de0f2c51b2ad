#pragma once

#include "baker/clips/BodyPose.h"
#include "engine/animation/Clip.h"

#include <string>
#include <vector>

// A clip as its text in content/Clips says it: poses at moments, and what happens in between.
struct KeyPlan
{
    float      at = 0;  // seconds
    PoseChange pose;
    // Movement flows through a key; here it stops for an instant, as at the top of a backlift. At the ends of a clip it
    // stops anyhow, unless it comes from another clip or goes on in one.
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

// The moment for which the clip exists. What the match computes with is measured there, see ClipFacts.
struct ContactPlan
{
    float       at   = 0;
    ContactKind with = ContactKind::None;
};

// Ties the running to the poses: at this moment so much of a stride is done. 0: the right foot lands, 0.5: the left one.
struct StridePlan
{
    float at = 0, part = 0;
};

struct ClipPlan
{
    float                  seconds   = 0;  // 0: up to the last key
    bool                   isLooping = false;
    std::vector<KeyPlan>   keys;
    PoseLibrary            poses;  // of this clip alone, beside those of content/Poses
    std::vector<EventPlan> events;
    ContactPlan            contact;
    StridePlan             stride;
    float                  runsOnSpot = 0;  // metres a second, for code that moves the player; without several keys: one stride
    float                  towards    = 0;  // and where, from where he looks: 90 is to his right, 180 backwards
    float                  breathes   = 0;  // how deep; 1 is at rest
    // Written for right-handers and kept for left-handers: the match mirrors its batting clips for the others.
    bool                   isMirrored = false;
};

// What tables say about a clip, measured from the clip itself so that they can't disagree.
struct ClipFacts
{
    float       seconds        = 0;
    float       contactSeconds = 0;
    Vector3     contactPlace   = Zero;  // from where the player stood when the clip began
    ContactKind with           = ContactKind::None;
    Vector3     moved          = Zero;  // by the whole clip

    std::vector<float> steps;  // the seconds at which a foot lands as he runs
};

struct MadeClip
{
    Clip                     clip;
    ClipFacts                facts;
    std::vector<std::string> problems;  // limbs that can't reach, feet that sink, float or slide
};
MadeClip MakeClip(const ClipPlan& plan, const PoseLibrary& library);

// The same for poses that somebody has made already; the plan's own keys don't count.
struct PoseKey
{
    float    at = 0;
    BodyPose pose;
    bool     stops = false;
    bool     flows = false;
};
MadeClip MakeClip(const ClipPlan& plan, const std::vector<PoseKey>& keys);
