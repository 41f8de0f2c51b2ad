/*
 * Holds the resting pose of the skeleton: a path, a parent and a place for each bone. Trunk bones
 * come from a table; limbs and fingers are measured for the right side and mirrored in x for the
 * left. GetBones builds the list on its first call and returns the same one afterwards. The tables
 * and the arithmetic on bone numbers depend on the order in Bone: trunk, right side, then the left
 * side in the same order as the right.
 */
#include "baker/cast/Skeleton.h"

#include <string_view>

namespace
{
const Vector3 Shoulder(0.186f, 1.458f, -0.012f);
const Vector3 ArmDirection = glm::normalize(Vector3(0.73f, -0.683f, 0));
// Perpendicular to both, so its length is 1: about (0.683, 0.730, 0), up and outwards. It must
// stay below ArmDirection, as constants like these are initialized in their order in the file.
const Vector3 BackOfHand   = glm::cross(Forward, ArmDirection);
const Vector3 Hip(0.094f, 0.935f, 0);
const Vector3 Knee(0.108f, 0.512f, 0.012f);
const Vector3 Ankle(0.118f, 0.088f, -0.012f);

constexpr std::size_t FirstRightBone   = static_cast<std::size_t>(Bone::RightClavicle);
constexpr std::size_t FirstLeftBone    = static_cast<std::size_t>(Bone::LeftClavicle);
// 20 bones: 7 to 26 are the right side and 27 to 46 the left. The assertion checks the counts, not
// that both sides have the same order.
constexpr std::size_t BonesOfOneSide   = FirstLeftBone - FirstRightBone;
constexpr std::size_t FirstRightFinger = static_cast<std::size_t>(Bone::RightThumb1);
static_assert(FirstLeftBone + BonesOfOneSide == BoneCount);

struct BoneRow
{
    std::string_view name;
    Bone             parent;
    Vector3          place;
};

// Row i describes bone i, so a new trunk bone needs its row at the same position as in Bone. A
// parent must come before its children, because their paths start with its path.
const std::array<BoneRow, FirstRightBone> TrunkBones{
    BoneRow{ "MainRoot", Bone::MainRoot, Zero },
    BoneRow{ "Root_J", Bone::MainRoot, Vector3(0, 0.965f, 0) },
    BoneRow{ "Spine_J", Bone::Root, Vector3(0, 1.09f, -0.008f) },
    BoneRow{ "Chest_J", Bone::Spine, Vector3(0, 1.26f, -0.015f) },
    BoneRow{ "Neck_J", Bone::Chest, Vector3(0, 1.515f, -0.02f) },
    BoneRow{ "Head_J", Bone::Neck, Vector3(0, 1.615f, -0.005f) },
    BoneRow{ "Jaw_J", Bone::Head, Vector3(0, 1.665f, -0.005f) },
};

constexpr std::array<std::string_view, Skeleton::FingerCount> FingerNames{ "Thumb", "Index", "Middle", "Ring", "Little" };

// Names without the side: "Hand" becomes "Hand_R_J".
std::array<BoneRow, BonesOfOneSide> GetLimbBones()
{
    const auto alongArm = [](float distance) { return Shoulder + ArmDirection * distance; };
    return {
        BoneRow{ "Clavicle", Bone::Chest, Vector3(0.03f, 1.46f, 0.01f) },
        BoneRow{ "Shoulder", Bone::RightClavicle, Shoulder },
        BoneRow{ "UpperArm", Bone::RightClavicle, Shoulder },
        BoneRow{ "ForeArm", Bone::RightUpperArm, alongArm(Skeleton::UpperArmLength) },
        BoneRow{ "ForeTwist", Bone::RightForeArm, alongArm(Skeleton::UpperArmLength + 0.13f) },
        BoneRow{ "Hand", Bone::RightForeArm, alongArm(Skeleton::WristAlongArm) },
        {},
        {},
        {},
        {},
        {},
        {},
        {},
        {},
        {},
        {},  // fingers, from GetFingers
        BoneRow{ "Thigh", Bone::Root, Hip },
        BoneRow{ "Shin", Bone::RightThigh, Knee },
        BoneRow{ "Foot", Bone::RightShin, Ankle },
        BoneRow{ "Toe", Bone::RightFoot, Vector3(0.134f, 0.028f, 0.118f) },
    };
}

std::array<RestingBone, BoneCount> MakeBones()
{
    std::array<RestingBone, BoneCount> bones;
    const auto                         add = [&](std::size_t index, std::string name, Bone parent, Vector3 place) {
        const bool isRoot = index == 0;
        // The parent's path must be filled in already. MainRoot is its own parent and so gets no
        // prefix.
        bones[index] = { isRoot ? name : bones[static_cast<std::size_t>(parent)].path + "/" + name, parent, place };
    };

    for (std::size_t i = 0; i < TrunkBones.size(); ++i)
        add(i, std::string(TrunkBones[i].name), TrunkBones[i].parent, TrunkBones[i].place);

    const std::array<BoneRow, BonesOfOneSide> limbs   = GetLimbBones();
    const Skeleton::Fingers                   fingers = Skeleton::GetFingers();
    for (const Side side : { Side::Right, Side::Left })
    {
        const std::string ending  = side == Side::Right ? "_R_J" : "_L_J";
        const auto        sided   = [&](Vector3 place) { return side == Side::Right ? place : MirrorX(place); };
        const auto        indexOf = [&](Bone bone) { return static_cast<std::size_t>(Skeleton::OnSide(bone, side)); };

        for (std::size_t i = 0; i < BonesOfOneSide; ++i)
        {
            const Bone bone = static_cast<Bone>(FirstRightBone + i);
            // Rows without a name are the fingers, which are added along with the hand. Trunk
            // parents such as Chest pass through OnSide unchanged.
            if (!limbs[i].name.empty())
                add(indexOf(bone), std::string(limbs[i].name) + ending, Skeleton::OnSide(limbs[i].parent, side),
                    sided(limbs[i].place));
            if (bone != Bone::RightHand)
                continue;
            // Runs right after the hand was added, since finger paths begin with the hand's. Ring
            // is finger 3, so its bones are 13 + 6 = 19 and 20.
            for (std::size_t finger = 0; finger < fingers.size(); ++finger)
            {
                const Finger&     shape = fingers[finger];
                const std::string name(FingerNames[finger]);
                const Bone        root = static_cast<Bone>(FirstRightFinger + finger * 2);
                const Bone        tip  = static_cast<Bone>(FirstRightFinger + finger * 2 + 1);
                add(indexOf(root), name + "1" + ending, Skeleton::OnSide(Bone::RightHand, side), sided(shape.root));
                // The second bone is the middle joint, not the fingertip: 0.038 from the root for
                // an index finger of 0.076.
                add(indexOf(tip), name + "2" + ending, Skeleton::OnSide(root, side),
                    sided(shape.root + shape.direction * (shape.length * Skeleton::FingerBend)));
            }
        }
    }
    return bones;
}
}

const std::array<RestingBone, BoneCount>& Skeleton::GetBones()
{
    static const std::array<RestingBone, BoneCount> bones = MakeBones();
    return bones;
}

const RestingBone& Skeleton::Get(Bone bone)
{
    return GetBones()[static_cast<std::size_t>(bone)];
}

// RightUpperArm, 9, becomes 29, and 29 becomes 9. Trunk bones are their own mirror image.
Bone Skeleton::GetMirrored(Bone bone)
{
    const std::size_t index = static_cast<std::size_t>(bone);
    if (index < FirstRightBone)
        return bone;
    return static_cast<Bone>(index < FirstLeftBone ? index + BonesOfOneSide : index - BonesOfOneSide);
}

// Expects a right or trunk bone; a left one with Side::Left would come back as the right one.
Bone Skeleton::OnSide(Bone rightBone, Side side)
{
    return side == Side::Right ? rightBone : GetMirrored(rightBone);
}

std::string Skeleton::GetBatPath(Side side)
{
    return side == Side::Right ? "MainRoot/Bat_R_J" : "MainRoot/Bat_L_J";
}

Vector3 Skeleton::GetShoulder()
{
    return Shoulder;
}

Vector3 Skeleton::GetArmDirection()
{
    return ArmDirection;
}

Vector3 Skeleton::GetBackOfHand()
{
    return BackOfHand;
}

Vector3 Skeleton::GetHip()
{
    return Hip;
}

Vector3 Skeleton::GetAnkle()
{
    return Ankle;
}

// Fatness changes the radii, and spread the sideways places of the long fingers; lengths and
// directions stay the same.
Skeleton::Fingers Skeleton::GetFingers(float fatness, float spread)
{
    const Vector3 wrist = Shoulder + ArmDirection * WristAlongArm;
    const Vector3 palm  = -BackOfHand;

    struct Row
    {
        float across, alongPalm, length, radius;
    };
    constexpr std::array<Row, 4> LongFingers{
        Row{ 0.0315f, 0.092f, 0.076f, 0.0102f },
        Row{ 0.0105f, 0.092f, 0.084f, 0.0105f },
        Row{ -0.0105f, 0.092f, 0.079f, 0.0100f },
        Row{ -0.031f, 0.086f, 0.063f, 0.0090f },
    };

    // At 1.5 the thumb grows by 1.4. Below 1 it keeps its size, while the long fingers get
    // thinner.
    const float thumbFatness = fatness > 1 ? 1 + (fatness - 1) * 0.8f : 1;
    Fingers     fingers;
    fingers[0] = { wrist + ArmDirection * 0.026f + Forward * 0.026f + palm * 0.008f,
                   glm::normalize(ArmDirection * 0.80f + Forward * 0.62f + palm * 0.22f), 0.078f, 0.0122f * thumbFatness };
    for (std::size_t i = 0; i < LongFingers.size(); ++i)
    {
        const Row& row = LongFingers[i];
        // Positive across is forward, the thumb's side. The same value fans the directions: 0.0315
        // * 1.6 turns the index finger about 3 degrees forward.
        fingers[i + 1] = { wrist + ArmDirection * row.alongPalm + Forward * (row.across * spread),
                           glm::normalize(ArmDirection + Forward * (row.across * 1.6f) + palm * 0.10f), row.length,
                           row.radius * fatness };
    }
    return fingers;
}
