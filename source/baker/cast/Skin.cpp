/*
 * Sculpts the bare parts of a body: head, ears, arms and fingers. Each part is made of rings in a
 * Cage, placed on the body's distance functions or by simple formulas, bridged from one to the
 * next and closed with a single corner; arms for gloves stay open. Corners have their places
 * before they get normals and bone weights, and Finish turns the cage into a Sculpture. Ears and
 * arms are built for the right side and mirrored just before that, so whatever the left side needs
 * must be there by then.
 */
#include "baker/cast/Body.h"
#include "baker/cast/BodyShape.h"
#include "baker/cast/Skinning.h"

#include <algorithm>
#include <cmath>

namespace
{

// Heads are meshed with rays from their inside: columns by the angle from the nose, rows by height on the neck and by elevation
// above it. Both are denser in the face.
struct HeadRow
{
    // Below ChinHeight this is the height of the ring on the neck; above it, the height from which
    // rays of the given elevation start.
    float height;
    float elevationDegrees;
};

struct HeadPlan
{
    std::vector<float>   turnsDegrees;  // of one half; the other mirrors it, the nose and the nape are added
    std::vector<HeadRow> rows;
    int                  weightPasses;
};

constexpr float SkullCenter = 1.70f;
constexpr float ChinHeight  = 1.60f;  // rows below it are rings of the neck

const HeadPlan& GetHeadPlan(Detail detail)
{
    constexpr float       S = SkullCenter;
    static const HeadPlan near{
        { 6, 13, 21, 30, 40, 52, 66, 82, 100, 118, 139, 160 },
        { { 1.505f, 0 }, { 1.54f, 0 }, { S, -66 },    { S, -58 }, { S, -52 },    { S, -47.5f }, { S, -43.5f },
          { S, -39.5f }, { S, -36 },   { S, -32.5f }, { S, -29 }, { S, -24.5f }, { S, -19.5f }, { S, -14.5f },
          { S, -10 },    { S, -5 },    { S, -0.5f },  { S, 4 },   { S, 9 },      { S, 15 },     { S, 24 },
          { S, 34 },     { S, 46 },    { S, 60 },     { S, 75 } },
        1,
    };
    static const HeadPlan far{
        { 14, 38, 66, 96, 130 },
        { { 1.51f, 0 }, { S, -60 }, { S, -45 }, { S, -30 }, { S, -14 }, { S, 2 }, { S, 24 }, { S, 52 } },
        0,
    };
    return detail == Detail::Near ? near : far;
}

// Goes from the nape at -180 over the nose at 0 to the other side. 180 is left out, as it is the
// same place as -180 and the ring closes there.
std::vector<float> GetTurns(const HeadPlan& plan)
{
    std::vector<float> turns{ -180 };
    for (auto turn = plan.turnsDegrees.rbegin(); turn != plan.turnsDegrees.rend(); ++turn)
        turns.push_back(-*turn);
    turns.push_back(0);
    turns.insert(turns.end(), plan.turnsDegrees.begin(), plan.turnsDegrees.end());
    return turns;
}

// Both halves of the head use the same texels. The face gets more of them than the back.
std::vector<float> GetTextureColumns(const std::vector<float>& turns)
{
    // An exponent below 1 favours the nose: 30 degrees are a sixth of the half turn but get (1 /
    // 6)^0.68, about 0.30 of the width.
    constexpr float    FaceFavour = 0.68f;
    std::vector<float> columns;
    for (const float turn : turns)
        columns.push_back(std::pow(std::abs(turn) / 180, FaceFavour));
    // The ring ends where it began, at the nape, and needs a value for that end too, so there is
    // one column more than turns.
    columns.push_back(1);
    return columns;
}

// The same for near and far heads, so that the eyes don't move when the model changes.
float GetTextureRow(const HeadRow& row)
{
    constexpr float NeckShare = 0.09f;
    if (row.height < ChinHeight)
        return (row.height - 1.505f) / (ChinHeight - 1.505f) * NeckShare;
    const float up = row.elevationDegrees;
    // Adds up straight pieces that meet at -66, -24, 15, 46 and 90 degrees, with the values 0.09,
    // 0.39, 0.76, 0.90 and 1. At 2 degrees: 0.09 + 0.30 + 0.37 * 26 / 39, about 0.64.
    return NeckShare + 0.30f * Clamp01((up + 66) / 42) + 0.37f * Clamp01((up + 24) / 39) + 0.14f * Clamp01((up - 15) / 31) +
           0.10f * Clamp01((up - 46) / 44);
}

Vector3 GetHeadPlace(const HeadRow& row, float turnDegrees)
{
    const bool    isNeck = row.height < ChinHeight;
    // Neck rays start at the row's own height, the others at one point in the skull, so that
    // elevation alone tells their rows apart.
    const Vector3 origin = isNeck ? Vector3(0, row.height, -0.02f) : BodyShape::FromFace({ 0, row.height, 0 });
    return BodyShape::FindSkinFromInside(origin, BodyShape::GetDirectionInSkull(turnDegrees, row.elevationDegrees));
}

Sculpture SculptSkull(Detail detail)
{
    const HeadPlan&          plan    = GetHeadPlan(detail);
    const std::vector<float> turns   = GetTurns(plan);
    const std::vector<float> columns = GetTextureColumns(turns);

    Cage                    cage;
    std::vector<Cage::Ring> rows;
    for (const HeadRow& row : plan.rows)
        rows.push_back(cage.AddRing(static_cast<int>(turns.size()),
                                    [&](int i) { return GetHeadPlace(row, turns[static_cast<std::size_t>(i)]); }));
    const int crown = cage.AddCorner(MoveOnto(BodyShape::GetHead, { 0, 1.84f, -0.01f }));

    std::vector<float> down;
    std::ranges::transform(plan.rows, std::back_inserter(down), &GetTextureRow);
    for (std::size_t row = 0; row + 1 < rows.size(); ++row)
        cage.Bridge(rows[row], rows[row + 1], { Surface::Face, down[row], down[row + 1], &columns });
    cage.Close(rows.back(), crown, { Surface::Face, down.back(), 1, &columns });

    // Moves places, so it has to come before the normals are taken.
    if (detail == Detail::Near)
        cage.ShrinkOnto(BodyShape::GetHead, 1);
    cage.TakeNormalsFrom(BodyShape::GetHead);
    // In far models this row's light affects the whole neck. If it pointed down, the neck would be grey.
    if (detail == Detail::Far)
        for (const int index : rows[1])
        {
            Cage::Corner& corner = cage.corners[static_cast<std::size_t>(index)];
            // Points outwards and about 17 degrees down. TakeNormalsFrom has to run first, or it
            // would replace this.
            corner.normal        = glm::normalize(glm::normalize(Vector3(corner.place.x, 0, corner.place.z)) - 0.3f * Up);
        }
    cage.SkinWith(Skinning::OfHead);
    cage.SmoothWeights(plan.weightPasses);
    // Comes after smoothing, so that what it sets for the jaw isn't blurred again.
    Skinning::HangOnJaw(cage);
    return cage.Finish(BodyShape::GetAll);
}

Sculpture SculptEars(Detail detail)
{
    // The width is a factor on the ear's size, and outward is in metres from its centre. The first
    // ring is 12 mm inwards, so that the ear's open edge is hidden in the skull.
    struct EarRing
    {
        float width, outward;
    };
    // From the skull over the rim into the bowl
    const std::vector<EarRing> rings = detail == Detail::Near
                                           ? std::vector<EarRing>{ { 0.62f, -0.012f },
                                                                   { 1.0f, -0.001f },
                                                                   { 0.88f, 0.003f },
                                                                   { 0.70f, -0.001f },
                                                                   { 0.42f, -0.001f } }
                                           : std::vector<EarRing>{ { 0.75f, -0.012f }, { 1.0f, 0.0015f }, { 0.55f, 0.0005f } };

    const Vector3 center(0.0800f, 1.690f, -0.006f);
    const Vector3 up      = glm::normalize(Vector3(0.12f, 1, -0.22f));
    const Vector3 back    = glm::normalize(Vector3(0.45f, 0, -1));
    const Vector3 outward = glm::normalize(glm::cross(back, up));
    const int     sides   = detail == Detail::Near ? 12 : 4;

    Cage       cage;
    Cage::Ring previous;
    const auto down = [&](std::size_t ring) { return static_cast<float>(ring) / static_cast<float>(rings.size()); };
    for (std::size_t i = 0; i < rings.size(); ++i)
    {
        const Cage::Ring ring = cage.AddRing(sides, [&](int side) {
            const float angle = FullTurn * static_cast<float>(side) / static_cast<float>(sides);
            // Angle 0 is the back edge, which 0.006 * wide lifts off the head, while the front
            // edge sinks by as much. At 45 degrees above the middle the ear is 1.2 times as wide,
            // at 45 below 0.8 times.
            const float high = std::sin(angle) * rings[i].width, wide = std::cos(angle) * rings[i].width;
            // Wider at the top than at the lobe.
            return center + up * (0.0290f * high + 0.002f) + back * (0.0172f * wide * (1 + 0.28f * std::sin(angle)) + 0.004f) +
                   outward * (rings[i].outward + 0.006f * wide);
        });
        if (i > 0)
            cage.Bridge(previous, ring, { Surface::Ear, down(i - 1), down(i) });
        previous = ring;
    }
    cage.Close(previous, cage.AddCorner(center - outward * 0.003f + back * 0.002f),
               { Surface::Ear, down(rings.size() - 1), 1 });
    cage.ComputeNormals();
    cage.TurnNormalsAwayFrom([&](Vector3) { return center - outward * 0.012f; });
    cage.SkinWith([](Vector3) { return OnlyOn(Bone::Head); });
    cage.AddMirrored();
    return cage.Finish(BodyShape::GetAll);
}

// Tapers from 1.05 of the radius at the root to 0.83 at the end. Segments make it 5% thicker at 0,
// 1/3, 2/3 and 1, and 5% thinner halfway between them.
float GetFingerRadius(const Finger& finger, float part, bool isSegmented)
{
    const float tapered = finger.radius * (1.05f - 0.22f * part);
    return isSegmented ? tapered * (0.95f + 0.10f * std::abs(std::cos(part * Pi * 3))) : tapered;
}
}

Sculpture Body::SculptHead(Detail detail)
{
    Sculpture head = SculptSkull(detail);
    head.Append(SculptEars(detail));
    return head;
}

// Adds a finger of the right hand with its own normals and weights. The plan needs at least 2
// rings, as their spacing is divided by one less.
void Body::AddFinger(Cage& cage, const Finger& finger, std::size_t index, const FingerPlan& plan)
{
    constexpr float LastRing = 0.93f;   // of the length; the tip is beyond it
    constexpr float SunkRoot = 0.012f;  // into the palm
    constexpr float RoundTip = 0.78f;

    const Vector3 side    = glm::normalize(glm::cross(finger.direction, Skeleton::GetBackOfHand()));
    // The direction of the back of the hand, made perpendicular to the finger. Its length is 1,
    // because side and direction are perpendicular units.
    const Vector3 forward = glm::cross(side, finger.direction);
    // One band per bridge and one for the tip: 5 rings give four bridges up to 0.8 and a tip from
    // there to 1.
    const float   bands   = static_cast<float>(plan.rings);

    Cage::Ring  previous;
    // Declared outside the loop because the tip's corner takes the last ring's weights.
    BoneWeights weights{};
    for (int i = 0; i < plan.rings; ++i)
    {
        const bool    isLast = i + 1 == plan.rings;
        const float   part   = LastRing * static_cast<float>(i) / static_cast<float>(plan.rings - 1);
        const float   along  = part * finger.length;
        const float   radius = GetFingerRadius(finger, part, plan.isSegmented) * (isLast ? RoundTip : 1);
        const Vector3 center = finger.root + finger.direction * (i == 0 ? -SunkRoot : along);

        weights = Skinning::OfFinger(index, finger.length, along);
        Cage::Ring ring;
        for (int j = 0; j < plan.sides; ++j)
        {
            const float   angle = FullTurn * static_cast<float>(j) / static_cast<float>(plan.sides);
            const Vector3 spoke = side * std::cos(angle) + forward * std::sin(angle);
            ring.push_back(cage.AddCorner(center + spoke * radius, spoke + finger.direction * (isLast ? 0.6f : 0.0f), weights));
        }
        if (i > 0)
            cage.Bridge(previous, ring, { plan.surface, static_cast<float>(i - 1) / bands, static_cast<float>(i) / bands });
        previous = ring;
    }
    const float   tipRadius = GetFingerRadius(finger, 1, plan.isSegmented);
    const Vector3 tip       = finger.root + finger.direction * (finger.length + tipRadius * 0.25f);
    cage.Close(previous, cage.AddCorner(tip, finger.direction, weights), { plan.surface, 1 - 1 / bands, 1 });
}

Sculpture Body::SculptArms(Detail detail, Hands hands)
{
    // The same for cuffed arms, although their rings start later, so that they show the same
    // texels: a ring at 0.46 is at 0.26 / 0.47, about 0.55.
    constexpr float FirstRing = 0.20f, PatchLength = 0.47f;  // metres along the arm
    constexpr float FirstInCuff = 0.45f;
    constexpr float MittLength  = 0.05f;  // the fingers of far hands are one piece

    const bool         isNear = detail == Detail::Near;
    const int          sides  = isNear ? 12 : 6;
    // Near rings are close together around the elbow at 0.292, where the arm bends; far arms have
    // one ring on it and one on the wrist at 0.554.
    std::vector<float> rings =
        isNear ? std::vector<float>{ 0.20f, 0.235f, 0.26f, 0.282f, 0.304f, 0.33f, 0.365f, 0.41f, 0.46f, 0.51f, 0.545f }
               : std::vector<float>{ 0.20f, 0.292f, 0.36f, 0.47f, 0.554f };
    if (hands != Hands::Gloved)
    {
        const std::vector<float> palm =
            isNear ? std::vector<float>{ 0.57f, 0.60f, 0.63f, 0.652f } : std::vector<float>{ 0.62f, 0.66f };
        rings.insert(rings.end(), palm.begin(), palm.end());
    }

    if (hands == Hands::Cuffed)
        std::erase_if(rings, [](float along) { return along < FirstInCuff; });

    const Loft&   arm       = BodyShape::GetArmLoft();
    const Vector3 direction = Skeleton::GetArmDirection();
    Cage          cage;
    Cage::Ring    previous;
    const auto    down = [&](std::size_t ring) { return (rings[ring] - FirstRing) / PatchLength; };
    for (std::size_t i = 0; i < rings.size(); ++i)
    {
        // The last ring of a far hand has the palm's outline at 0.66 but is moved to 0.71, and the
        // corner at 0.725 closes the mitt.
        const bool       isMittEnd = !isNear && hands != Hands::Gloved && i + 1 == rings.size();
        const Cage::Ring ring      = cage.AddRing(sides, [&](int side) {
            // Starts a quarter turn before the side, so that the seam is at the back of the loft's
            // outline.
            const float angle = FullTurn * static_cast<float>(side) / static_cast<float>(sides) - QuarterTurn;
            return arm.GetPlace(rings[i], angle) + (isMittEnd ? direction * MittLength : Zero);
        });
        if (i > 0)
            cage.Bridge(previous, ring, { Surface::Arm, down(i - 1), down(i) });
        previous = ring;
    }
    if (hands != Hands::Gloved)
        cage.Close(previous, cage.AddCorner(arm.GetPlaceOnAxis(isNear ? 0.662f : 0.725f)), { Surface::Arm, 0.96f, 1 });
    // Before the fingers are added, because AddFinger brings its own normals and weights, which
    // these two calls would replace.
    cage.TakeNormalsFrom(isNear && hands != Hands::Gloved ? BodyShape::GetHands : BodyShape::GetArms);
    cage.SkinWith(Skinning::OfArm);

    if (hands != Hands::Gloved)
    {
        const Skeleton::Fingers fingers = Skeleton::GetFingers();
        // Far hands get just a thumb, as the mitt stands for the other fingers.
        for (std::size_t finger = 0; finger < fingers.size(); ++finger)
            if (isNear)
                AddFinger(cage, fingers[finger], finger, { .surface = Surface::Finger, .sides = 6, .rings = 5 });
            else if (finger == 0)
                AddFinger(cage, fingers[finger], finger, { .surface = Surface::Finger, .sides = 3, .rings = 2 });
    }
    cage.AddMirrored();
    return cage.Finish(BodyShape::GetAll);
}
