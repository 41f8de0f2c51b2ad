/*
 * Models the gear worn on arms and legs: pads, gloves, elbow pads and arm sleeves. Shapes are laid
 * around the lofts of the right leg or arm, at a distance down the limb and an angle around it.
 * They are gathered in a Cage, given normals and bone weights, and mirrored for the other side.
 * The order matters: parts with normals or weights of their own are added after the step that sets
 * them for the rest, and mirroring comes after skinning. Far versions use fewer corners and leave
 * out small parts.
 */
#include "baker/cast/BodyShape.h"
#include "baker/cast/Gear.h"
#include "baker/cast/Skinning.h"

#include <algorithm>
#include <cmath>
#include <functional>

namespace
{

// A pad wraps the front of the leg. `side` runs from -1 over the shin bone at 0 to 1, `along` down the leg in metres.
constexpr float PadHalfTurn = 112 * RadiansPerDegree;
// Shared by both roles: the pads differ in where they start, not in where they end.
constexpr float PadEnd      = 0.835f;
// PaintPad in KitPainter.cpp repeats this number and the waves of GetPadThickness, so they have to
// change together.
constexpr float KneeAlong   = 0.425f;

struct PadPlan
{
    Surface surface;
    // Distance down the leg, so the smaller value reaches higher: the batsman's 0.285 lies 8 cm
    // above the keeper's 0.365.
    float   top;
    // Extra thickness for each metre above 0.37, which makes the top stand off the thigh.
    float   topFlare;
};

constexpr PadPlan GetPadPlan(Gear::Role role)
{
    return role == Gear::Role::Batsman ? PadPlan{ Surface::Pad, 0.285f, 0.12f } : PadPlan{ Surface::KeeperPad, 0.365f, 0.05f };
}

// The padding: thick canes with gaps between them, rolls over the knee, wider at thigh and instep.
float GetPadThickness(const PadPlan& plan, float along, float side, Detail detail)
{
    const bool  isNear = detail == Detail::Near;
    const float middle = 1 - side * side;
    const float edge   = 1 - std::pow(std::abs(side), 6.0f);
    // Far pads have 5 columns for seven canes and can't follow the waves, so canes are left out
    // and the rolls below get a middle value.
    const float cane   = isNear ? std::abs(std::cos(side * Pi * 3.5f)) * 0.0065f : 0;
    const float knee   = std::exp(-std::pow((along - KneeAlong) / 0.050f, 2.0f));
    const float roll   = isNear ? std::abs(std::sin((along - 0.36f) * Pi / 0.043f)) : 0.5f;

    // In the middle of the knee, at along 0.425 and side 0, a near pad has 0.018 + 0.016 + 0.016 =
    // 0.050 m. At the sides `middle` and `edge` are 0, which leaves 18 mm.
    float thickness = 0.018f + 0.016f * middle + cane * (1 - knee) * edge + knee * (0.008f + 0.008f * roll) * edge;
    if (along < 0.37f)
        thickness += plan.topFlare * (0.37f - along) * (1 - side * side * 0.5f);
    // Widens over the instep. At the end, 0.835, this adds 0.045 * 0.55 = 25 mm in the middle and
    // nothing towards the sides.
    if (along > 0.79f)
        thickness += (along - 0.79f) * 0.55f * Clamp01(1 - side * side * 1.6f);
    return thickness;
}

Vector3 GetPadPlace(const PadPlan& plan, float down, float side, Detail detail)
{
    constexpr float RoundTop = 0.055f;  // so much lower at its sides

    const Loft&   leg     = BodyShape::GetLegLoft();
    // `along` grows downwards, so adding to it lowers the corners: a batsman's pad starts at 0.285
    // in the middle and 0.340 at its sides. The sixth power keeps the curve to the top rows.
    const float   along   = Lerp(plan.top, PadEnd, down) + RoundTop * side * side * std::pow(1 - down, 6.0f);
    const Vector3 axis    = leg.GetPlaceOnAxis(along);
    const float   onCloth = std::min(along, 0.80f);  // below it the trousers widen, the pad doesn't
    // Only the offset from the axis comes from the limited height, and it is added to the axis at
    // the true height. The pad so keeps going down the leg with the trousers' outline at 0.80.
    const Vector3 cloth   = leg.GetPlace(onCloth, QuarterTurn + side * PadHalfTurn) - leg.GetPlaceOnAxis(onCloth);
    return axis + cloth + glm::normalize(cloth) * GetPadThickness(plan, along, side, detail);
}

// Folds an edge back towards the leg, so that the pad looks thick.
void FoldBack(Cage& cage, const Cage::Ring& edge)
{
    const Loft& leg = BodyShape::GetLegLoft();
    Cage::Ring  outer, inner;
    for (const int corner : edge)
    {
        // A copy, because AddCorner adds to the very corners this one is read from.
        const Vector3 place   = cage.corners[static_cast<std::size_t>(corner)].place;
        const Vector3 axis    = leg.GetPlaceOnAxis(leg.GetAlong(place));
        // The rim gets corners of its own at the same places. Shared ones would have to share a
        // normal and would round off the edge.
        const Vector3 outward = place - leg.GetPlaceOnAxis(0.5f);
        outer.push_back(cage.AddCorner(place, outward, {}));
        // Moves 28 percent of the way to the leg's axis, which is the depth of the rim.
        inner.push_back(cage.AddCorner(glm::mix(axis, place, 0.72f), outward, {}));
    }
    cage.AddSheet({ outer, inner }, Surface::Strap);
}

void AddStraps(Cage& cage)
{
    constexpr int   Steps = 6;
    constexpr float Width = 0.026f, AboveCloth = 0.010f, UnderPad = 0.93f;

    const Loft& leg = BodyShape::GetLegLoft();
    for (const float along : { 0.40f, 0.56f, 0.72f })
    {
        std::vector<Cage::Ring> sheet(2);
        for (int step = 0; step <= Steps; ++step)
        {
            // The angle the pad leaves open, plus an overlap: 360 - 2 * 112 * 0.93 = 152 degrees.
            // The straps' ends so lie about 8 degrees under the pad on either side.
            const float behind = 2 * Pi - 2 * PadHalfTurn * UnderPad;
            const float angle  = QuarterTurn + PadHalfTurn * UnderPad + behind * static_cast<float>(step) / Steps;
            for (const std::size_t row : { 0u, 1u })
            {
                const float   at    = along + Width * static_cast<float>(row);
                const Vector3 place = leg.GetPlace(at, angle);
                const Vector3 spoke = glm::normalize(place - leg.GetPlaceOnAxis(at));
                sheet[row].push_back(cage.AddCorner(place + spoke * AboveCloth, spoke, {}));
            }
        }
        cage.AddSheet(sheet, Surface::Strap);
    }
}

// The pad's inside, which is visible from behind, beside the leg and above the knee.
void AddLining(Cage& cage, const std::vector<Cage::Ring>& outside)
{
    const Loft&             leg = BodyShape::GetLegLoft();
    std::vector<Cage::Ring> sheet;
    // Half the corners are enough for the lining. The steps of 2 need even numbers of rows and
    // columns, as the near pad's 14 and 16, or the last edge would be left out.
    for (std::size_t row = 0; row < outside.size(); row += 2)
    {
        sheet.emplace_back();
        for (std::size_t column = 0; column < outside[row].size(); column += 2)
        {
            const Vector3 place = cage.corners[static_cast<std::size_t>(outside[row][column])].place;
            const Vector3 axis  = leg.GetPlaceOnAxis(leg.GetAlong(place));
            // Lies a tenth of the way in from the outside, with normals towards the leg, as it is
            // seen from within.
            sheet.back().push_back(cage.AddCorner(glm::mix(axis, place, 0.9f), axis - place, {}));
        }
    }
    cage.AddSheet(sheet, Surface::Strap);
}

// Pads are stiff and move with the shin. Only their upper end follows the thigh.
BoneWeights GetPadWeights(Vector3 place)
{
    // The thigh's share is 0.30 at 0.30 m and above and falls to 0 at 0.43 m, just past the knee.
    // The shin takes the rest, so the weights add up to 1.
    const float thigh = SmoothStep(0.43f, 0.30f, BodyShape::GetLegLoft().GetAlong(place)) * 0.30f;
    BoneWeights weights{};
    weights[static_cast<std::size_t>(Bone::RightShin)]  = 1 - thigh;
    weights[static_cast<std::size_t>(Bone::RightThigh)] = thigh;
    return weights;
}

// The lofts are built on the first call and kept, so the reference stays valid. Rows run down the
// arm, and their first number is the distance along it.
const Loft& GetGloveLoft(Gear::Role role)
{
    static const Loft batsman(BodyShape::GetArmAxes(),
                              {
                                  { 0.475f, 0, 0, 0.047f, 0.043f, 0.043f },  // cuff
                                  { 0.500f, 0, 0, 0.048f, 0.042f, 0.042f },
                                  { 0.528f, 0, 0, 0.045f, 0.039f, 0.039f },
                                  { 0.545f, 0, 0, 0.040f, 0.034f, 0.033f },
                                  { 0.575f, 0.002f, 0.004f, 0.050f, 0.034f, 0.029f },
                                  { 0.610f, 0.002f, 0.004f, 0.056f, 0.034f, 0.028f },
                                  { 0.642f, 0, 0.003f, 0.056f, 0.030f, 0.024f },
                                  { 0.668f, 0, 0.001f, 0.047f, 0.018f, 0.016f },  // knuckles
                              },
                              2.4f);
    static const Loft keeper(BodyShape::GetArmAxes(),
                             {
                                 { 0.465f, 0, 0, 0.050f, 0.046f, 0.046f },
                                 { 0.500f, 0, 0, 0.051f, 0.045f, 0.045f },
                                 { 0.528f, 0, 0, 0.048f, 0.040f, 0.040f },
                                 { 0.548f, 0, 0, 0.046f, 0.034f, 0.033f },
                                 { 0.580f, 0.004f, 0.002f, 0.064f, 0.030f, 0.030f },
                                 { 0.620f, 0.005f, 0.001f, 0.074f, 0.028f, 0.029f },
                                 { 0.660f, 0.003f, 0, 0.075f, 0.023f, 0.024f },
                                 { 0.690f, 0, 0, 0.062f, 0.014f, 0.014f },
                             },
                             2.4f);
    return role == Gear::Role::Batsman ? batsman : keeper;
}

BoneWeights GetGloveWeights(Vector3 place)
{
    const float along = BodyShape::GetArmLoft().GetAlong(place);
    // The cuff turns with the forearm and the rest with the hand. Between 0.515 and 0.555 m they
    // blend, half and half at 0.535, so that the wrist bends without a crack.
    const float hand  = SmoothStep(0.515f, 0.555f, along);
    BoneWeights weights{};
    weights[static_cast<std::size_t>(Bone::RightHand)]      = hand;
    weights[static_cast<std::size_t>(Bone::RightForeTwist)] = 1 - hand;
    return weights;
}

// Something that lies around the right arm.
struct ArmWrap
{
    float      from = 0, to = 0;  // along the arm
    int        rings = 1;
    // The surface, and the part of its length that the wrap covers. WrapArm divides this part
    // evenly among the rings.
    Cage::Band band;
};

// `getThickness` gets a position on the wrap: down its length, and towards the outside of the elbow, both from 0 to 1.
Cage WrapArm(Detail detail, const ArmWrap& wrap, const std::function<float(float down, float outside)>& getThickness)
{
    const Loft& arm   = BodyShape::GetArmLoft();
    // A third of the rings, rounded up, for far wraps: 6 become 2 and 16 become 6.
    const int   sides = detail == Detail::Near ? 12 : 6, rings = detail == Detail::Near ? wrap.rings : (wrap.rings + 2) / 3;
    const float clearance = detail == Detail::Near ? 0 : 0.003f;  // few rings cut through the arm between them

    Cage       cage;
    Cage::Ring previous;
    float      from = wrap.band.from;
    for (int i = 0; i <= rings; ++i)
    {
        const float      down  = static_cast<float>(i) / static_cast<float>(rings);
        const float      along = Lerp(wrap.from, wrap.to, down);
        const Cage::Ring ring  = cage.AddRing(sides, [&](int side) {
            const Vector3 place =
                arm.GetPlace(along, 2 * Pi * static_cast<float>(side) / static_cast<float>(sides) - QuarterTurn);
            const Vector3 outward = glm::normalize(place - arm.GetPlaceOnAxis(along));
            // The elbow's outside faces backwards here, against Forward. max() gives the inner
            // half of the arm 0 instead of negative values.
            return place + outward * (getThickness(down, std::max(0.0f, glm::dot(outward, -Forward))) + clearance);
        });
        const float      to    = Lerp(wrap.band.from, wrap.band.to, down);
        if (i > 0)
            cage.Bridge(previous, ring, { wrap.band.surface, from, to });
        previous = ring;
        from     = to;
    }
    cage.ComputeNormals();
    // Computed normals may point either way, so they are turned away from the arm's axis.
    cage.TurnNormalsAwayFrom([&](Vector3 place) { return arm.GetPlaceOnAxis(arm.GetAlong(place)); });
    cage.SkinWith(Skinning::OfArm);
    return cage;
}

// The leather between the thumb and the first finger of a keeper's glove.
void AddWebbing(Cage& cage, const Finger& thumb, const Finger& index)
{
    constexpr float HalfThickness = 0.003f;

    const Vector3     back = Skeleton::GetBackOfHand();
    const BoneWeights hand = OnlyOn(Bone::RightHand);
    // Corners at thumb and finger follow them by 40 percent only, so the leather stretches between
    // the two when the hand moves.
    const auto        half = [&](Bone bone) {
        BoneWeights weights{};
        weights[static_cast<std::size_t>(Bone::RightHand)] = 0.6f;
        weights[static_cast<std::size_t>(bone)]            = 0.4f;
        return weights;
    };
    struct WebCorner
    {
        Vector3     place;
        BoneWeights weights;
    };
    // Goes around the web: out along the thumb, across to the first finger and back to the hand.
    // Both loops below rely on this order, as do the texture places.
    const std::array<WebCorner, 4> web{
        WebCorner{ thumb.root + thumb.direction * 0.02f, hand },
        WebCorner{ thumb.root + thumb.direction * (thumb.length * 0.92f), half(Bone::RightThumb2) },
        WebCorner{ index.root + index.direction * 0.035f, half(Bone::RightIndex1) },
        WebCorner{ index.root - index.direction * 0.010f, hand },
    };
    // Two faces, 6 mm apart, with opposite normals, so that the leather is lit properly from both
    // sides.
    for (const float side : { 1.0f, -1.0f })
    {
        std::array<int, 4> corners{};
        for (std::size_t i = 0; i < web.size(); ++i)
            corners[i] = cage.AddCorner(web[i].place + back * (side * HalfThickness), back * side, web[i].weights);
        cage.AddQuad(corners, { Vector2(0.4f, 0.6f), Vector2(0.5f, 0.6f), Vector2(0.5f, 0.7f), Vector2(0.4f, 0.7f) },
                     Surface::KeeperGlove);
    }
}
}

Sculpture Gear::SculptPads(Detail detail, Role role)
{
    const PadPlan plan    = GetPadPlan(role);
    const bool    isNear  = detail == Detail::Near;
    const int     columns = isNear ? 16 : 5, rows = isNear ? 14 : 4;

    Cage                    cage;
    std::vector<Cage::Ring> sheet;
    for (int row = 0; row <= rows; ++row)
        sheet.push_back(cage.AddRing(columns + 1, [&](int column) {
            const float side = 2 * static_cast<float>(column) / static_cast<float>(columns) - 1;
            return GetPadPlace(plan, static_cast<float>(row) / static_cast<float>(rows), side, detail);
        }));
    cage.AddSheet(sheet, plan.surface);
    // Normals are settled before rim, straps and lining are added. Those bring their own, and the
    // lining's point at the leg, which turning them away from the axis would reverse.
    cage.ComputeNormals();
    cage.TurnNormalsAwayFrom([](Vector3 place) {
        const Loft& leg = BodyShape::GetLegLoft();
        return leg.GetPlaceOnAxis(leg.GetAlong(place));
    });

    FoldBack(cage, sheet.front());
    // Far pads keep only the rim at the top; the other edges, straps and lining are left out.
    if (isNear)
    {
        Cage::Ring left, right;
        for (const Cage::Ring& row : sheet)
        {
            left.push_back(row.front());
            right.push_back(row.back());
        }
        FoldBack(cage, sheet.back());
        FoldBack(cage, left);
        FoldBack(cage, right);
        AddStraps(cage);
        AddLining(cage, sheet);
    }
    // Covers all parts at once, as they were added without weights. It comes before the mirroring
    // because GetPadWeights knows only the right leg's bones.
    cage.SkinWith(GetPadWeights);
    cage.AddMirrored();
    return cage.Finish();
}

Sculpture Gear::SculptGloves(Detail detail, Role role)
{
    const bool               isNear = detail == Detail::Near, isKeeper = role == Role::Keeper;
    const Surface            surface       = isKeeper ? Surface::KeeperGlove : Surface::Glove;
    const Surface            fingerSurface = isKeeper ? Surface::KeeperFinger : Surface::GloveFinger;
    const Loft&              glove         = GetGloveLoft(role);
    const int                sides         = isNear ? 14 : 6;
    // Both roles use these rings, so they stay within the batsman's loft, the shorter one, from
    // 0.475 to 0.668 m.
    const std::vector<float> rings =
        isNear ? std::vector<float>{ 0.475f, 0.50f, 0.527f, 0.545f, 0.565f, 0.59f, 0.62f, 0.645f, 0.665f }
               : std::vector<float>{ 0.48f, 0.545f, 0.62f, 0.668f };
    constexpr float MittLength = 0.045f;  // the fingers of far gloves are one piece

    Cage       cage;
    Cage::Ring previous;
    const auto down = [&](std::size_t ring) { return static_cast<float>(ring) / static_cast<float>(rings.size() - 1); };
    for (std::size_t i = 0; i < rings.size(); ++i)
    {
        const bool       isMittEnd = !isNear && i + 1 == rings.size();
        const Cage::Ring ring      = cage.AddRing(sides, [&](int side) {
            const float angle = 2 * Pi * static_cast<float>(side) / static_cast<float>(sides) - QuarterTurn;
            // Pushes the last far ring out by 45 mm, which draws the glove out over the fingers it
            // doesn't model.
            return glove.GetPlace(rings[i], angle) + (isMittEnd ? Skeleton::GetArmDirection() * MittLength : Zero);
        });
        if (i > 0)
            cage.Bridge(previous, ring, { surface, down(i - 1), down(i) });
        previous = ring;
    }
    // The closing corner has to lie beyond the last ring. For a far batsman's glove that ring
    // reaches 0.668 + 0.045 = 0.713 m and the tip 0.728 m.
    cage.Close(previous, cage.AddCorner(glove.GetPlaceOnAxis(glove.GetEnd() + (isNear ? 0.004f : 0.06f))),
               { surface, 0.97f, 1 });
    cage.TakeNormalsFrom([&](Vector3 place) { return glove.GetDistance(place); });
    // Normals and weights are set before the fingers are added. Afterwards these weights would
    // replace the fingers' own, and they would no longer bend.
    cage.SkinWith(GetGloveWeights);

    Skeleton::Fingers fingers = isKeeper ? Skeleton::GetFingers(1.75f, 1.45f) : Skeleton::GetFingers(1.62f, 1.24f);
    // Has to come before AddFinger and AddWebbing, as both read the length.
    if (isKeeper)
        for (Finger& finger : fingers)
            finger.length *= 1.12f;
    if (isNear)
    {
        const Body::FingerPlan plan{
            .surface = fingerSurface, .sides = 7, .rings = isKeeper ? 5 : 6, .isSegmented = !isKeeper
        };
        for (std::size_t finger = 0; finger < fingers.size(); ++finger)
            Body::AddFinger(cage, fingers[finger], finger, plan);
        if (isKeeper)
            AddWebbing(cage, fingers[0], fingers[1]);
    }
    else
    {
        // The thumb is the one finger that stands apart from the mitt, so it is still needed.
        Body::AddFinger(cage, fingers[0], 0, { .surface = fingerSurface, .sides = 3, .rings = 2 });
    }
    cage.AddMirrored();
    return cage.Finish();
}

// A cuff with padding along the outside of the forearm, which faces the bowler.
Sculpture Gear::SculptElbowPad(Detail detail, Side side)
{
    constexpr float Cuff = 0.005f, Cushion = 0.012f;
    Cage            cage = WrapArm(detail, { .from = 0.335f, .to = 0.455f, .rings = 6, .band = { Surface::Pad, 0.52f, 0.9f } },
                                   [](float down, float outside) {
                            // Thickest halfway down: 2 + 5 + 12 = 19 mm on the outside and 7 mm
                            // within, with 2 mm left at both ends. abs() matters at the far end,
                            // where rounding can put the sine just below 0 and the root would
                            // fail.
                            return (Cuff + Cushion * outside) * std::sqrt(std::abs(std::sin(Pi * down))) + 0.002f;
                        });
    if (side == Side::Left)
    {
        for (Cage::Corner& corner : cage.corners)
        {
            corner.place  = MirrorX(corner.place);
            corner.normal = MirrorX(corner.normal);
        }
        // WrapArm chose the weights while the pad lay on the right arm, so they are found again
        // for the mirrored places.
        cage.SkinWith(Skinning::OfArm);
    }
    return cage.Finish();
}

Sculpture Gear::SculptArmSleeves(Detail detail)
{
    constexpr float Cloth = 0.004f;
    Cage cage = WrapArm(detail, { .from = 0.225f, .to = 0.545f, .rings = 16, .band = { Surface::Sleeve, 0.68f, 0.86f } },
                        [](float, float) { return Cloth; });
    // Sleeves come in pairs, so unlike the elbow pad they are mirrored as a whole, after WrapArm
    // has skinned the right one.
    cage.AddMirrored();
    return cage.Finish();
}
