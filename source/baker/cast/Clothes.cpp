#include "baker/cast/Body.h"
#include "baker/cast/BodyShape.h"
#include "baker/cast/Skinning.h"

#include <algorithm>
#include <cmath>

namespace
{

float GetAngle(int index, int count)
{
    return FullTurn * static_cast<float>(index) / static_cast<float>(count);
}

int Wrap(int index, int count)
{
    return ((index % count) + count) % count;
}

// The number of corners of a piece of clothing, and their places.
struct ShirtPlan
{
    int                columns;  // around the trunk; column 0 is under the right arm, and a quarter of them lead to the front
    std::vector<float> heights;  // of the rows, from the hem to the collar
    int                armholeHalfWidth;  // in columns
    int                armholeFirstRow, armholeLastRow;
    std::vector<float> sleeveRings;  // along the arm
    int                slides;
    int                weightPasses;
    Shape              shape       = BodyShape::GetShirt;
    Shape              shade       = BodyShape::GetAll;  // what darkens its folds
    const Loft*        sleeve      = &BodyShape::GetSleeveLoft();
    float              sleevePatch = 0.27f;  // the texture covers this length of the sleeve, in metres
};

const ShirtPlan& GetShirtPlan(Detail detail)
{
    static const ShirtPlan near{
        .columns = 24,
        .heights = { BodyShape::ShirtHem, 0.945f, 0.975f, 1.01f, 1.05f, 1.10f, 1.155f, 1.21f, 1.265f, 1.31f, 1.348f, 1.39f,
                     1.435f, 1.478f, 1.505f, 1.527f, 1.545f, 1.568f },
        .armholeHalfWidth = 2,
        .armholeFirstRow  = 10,
        .armholeLastRow   = 13,
        .sleeveRings      = { 0.045f, 0.08f, 0.115f, 0.15f, 0.185f, 0.22f, 0.243f, 0.25f },
        .slides           = 10,
        .weightPasses     = 3,
    };
    static const ShirtPlan far{
        .columns          = 12,
        .heights          = { BodyShape::ShirtHem, 1.005f, 1.10f, 1.22f, 1.335f, 1.41f, 1.478f, 1.535f, 1.566f },
        .armholeHalfWidth = 1,
        .armholeFirstRow  = 4,
        .armholeLastRow   = 6,
        .sleeveRings      = { 0.08f, 0.16f, 0.25f },
        .slides           = 4,
        .weightPasses     = 1,
    };
    return detail == Detail::Near ? near : far;
}

// A shirt with a lower hem, and sleeves down to the wrists.
ShirtPlan GetJacketPlan(Detail detail)
{
    constexpr float Hem = 0.875f, Cuff = BodyShape::JacketCuff;

    ShirtPlan plan       = GetShirtPlan(detail);
    plan.heights.front() = Hem;
    plan.sleeveRings     = detail == Detail::Near ? std::vector{ 0.045f, 0.08f,  0.115f, 0.15f, 0.19f, 0.23f,  0.265f,
                                                             0.295f, 0.325f, 0.36f,  0.41f, 0.46f, 0.505f, Cuff }
                                                  : std::vector{ 0.08f, 0.18f, 0.29f, 0.41f, Cuff };
    plan.shape           = BodyShape::GetJacket;
    plan.shade           = [](Vector3 place) { return std::min(BodyShape::GetJacket(place), BodyShape::GetHead(place)); };
    plan.sleeve          = &BodyShape::GetJacketSleeveLoft();
    plan.sleevePatch     = Cuff;
    return plan;
}

Vector3 GetMiddle(const Cage& cage, const Cage::Ring& ring)
{
    Vector3 sum = Zero;
    for (const int corner : ring)
        sum += cage.corners[static_cast<std::size_t>(corner)].place;
    return sum / static_cast<float>(ring.size());
}

// Shows the thickness of the cloth: adds a narrow band from an open edge inwards. Returns its inner edge.
// Weak devices need it, too: otherwise one could look through the collar, and through the sleeve of a bent arm.
Cage::Ring TurnIn(Cage& cage, const Cage::Ring& edge, Vector3 inward, float shrink, float depth)
{
    const Vector3 center = GetMiddle(cage, edge);
    Cage::Ring    outer, fold, inner;
    for (const int index : edge)
    {
        const Cage::Corner corner = cage.corners[static_cast<std::size_t>(index)];
        const Vector3      spoke  = corner.place - center;
        outer.push_back(cage.AddCorner(corner.place, corner.normal * 0.6f - inward, corner.weights));
        fold.push_back(cage.AddCorner(center + spoke * shrink + inward * 0.002f, -inward, corner.weights));
        inner.push_back(cage.AddCorner(center + spoke * (shrink * 0.97f) + inward * depth, -spoke, corner.weights));
    }
    cage.Bridge(outer, fold, { Surface::Lining, 0.1f, 0.3f });
    cage.Bridge(fold, inner, { Surface::Lining, 0.4f, 0.9f });
    return inner;
}

// Connects the shirt's inside with the trousers. Otherwise one could look through the player from below when he bends or dives.
void CloseWaist(Cage& cage, const Cage::Ring& lining)
{
    constexpr float WithinTrousers = 0.62f;
    const Vector3   center         = GetMiddle(cage, lining);
    Cage::Ring      end;
    for (const int index : lining)
    {
        const Cage::Corner corner = cage.corners[static_cast<std::size_t>(index)];
        end.push_back(cage.AddCorner(glm::mix(center, corner.place, WithinTrousers), -Up, corner.weights));
    }
    cage.Bridge(lining, end, { Surface::Lining, 0.8f, 0.9f });
}

// The edge of the armhole, from the armpit over the front and the shoulder and down the back.
Cage::Ring GetArmhole(const std::vector<Cage::Ring>& rows, const ShirtPlan& plan, Side side)
{
    const int  middle = side == Side::Right ? 0 : plan.columns / 2;
    const int  width  = plan.armholeHalfWidth;
    const auto at     = [&](int row, int column) {
        const int around = middle + (side == Side::Right ? column : -column);
        return rows[static_cast<std::size_t>(row)][static_cast<std::size_t>(Wrap(around, plan.columns))];
    };

    Cage::Ring hole;
    for (int column = 0; column <= width; ++column)
        hole.push_back(at(plan.armholeFirstRow, column));
    for (int row = plan.armholeFirstRow + 1; row < plan.armholeLastRow; ++row)
        hole.push_back(at(row, width));
    for (int column = width; column >= -width; --column)
        hole.push_back(at(plan.armholeLastRow, column));
    for (int row = plan.armholeLastRow - 1; row > plan.armholeFirstRow; --row)
        hole.push_back(at(row, -width));
    for (int column = -width; column < 0; ++column)
        hole.push_back(at(plan.armholeFirstRow, column));
    return hole;
}

// Adds a sleeve to an armhole; returns its cuff.
Cage::Ring AddSleeve(Cage& cage, const Cage::Ring& armhole, const ShirtPlan& plan, Side side)
{
    constexpr float Lean = 0.05f;  // the upper rings lean towards the shoulder, whose curve needs their corners

    const int  sides    = static_cast<int>(armhole.size());
    Cage::Ring previous = armhole;
    float      from     = 0;
    for (const float along : plan.sleeveRings)
    {
        const bool       isCuff = along == plan.sleeveRings.back();
        const Cage::Ring ring   = cage.AddRing(
            sides,
            [&](int i) {
                const float   angle = GetAngle(i, sides) - QuarterTurn;
                const float   lean  = Lean * (1 + std::sin(angle)) / 2 * (1 - along / plan.sleeveRings.back());
                const Vector3 place = plan.sleeve->GetPlace(along - lean, angle);
                return side == Side::Right ? place : MirrorX(place);
            },
            isCuff);
        cage.Bridge(previous, ring, { Surface::Sleeve, from, along / plan.sleevePatch });
        previous = ring;
        from     = along / plan.sleevePatch;
    }
    return previous;
}

Sculpture SculptShirt(const ShirtPlan& plan)
{
    const int last = static_cast<int>(plan.heights.size()) - 1;

    // The collar dips in front.
    const auto getDip = [&](int row, float angle) {
        const float front = std::max(0.0f, std::sin(angle));
        return (row == last ? 0.026f : row == last - 1 ? 0.012f : 0) * front * front;
    };

    Cage                    cage;
    std::vector<Cage::Ring> rows;
    for (int row = 0; row <= last; ++row)
        rows.push_back(cage.AddRing(
            plan.columns,
            [&](int column) {
                const float   angle  = GetAngle(column, plan.columns);
                const float   height = plan.heights[static_cast<std::size_t>(row)] - getDip(row, angle);
                const Vector3 place  = BodyShape::GetTrunkLoft().GetPlace(height, angle);
                return row == 0 ? MoveOnto(plan.shape, place) : place;
            },
            row == 0 || row == last));

    const auto isArmhole = [&](int row, int column) {
        const int width = plan.armholeHalfWidth;
        return row >= plan.armholeFirstRow && row < plan.armholeLastRow &&
               (Wrap(column + width, plan.columns) < 2 * width ||
                Wrap(column + width - plan.columns / 2, plan.columns) < 2 * width);
    };
    const float hem = plan.heights.front(), collar = plan.heights.back() + 0.01f;
    const auto  down = [&](int row) { return (plan.heights[static_cast<std::size_t>(row)] - hem) / (collar - hem); };
    for (int row = 0; row < last; ++row)
        cage.Bridge(rows[static_cast<std::size_t>(row)], rows[static_cast<std::size_t>(row) + 1],
                    { Surface::Shirt, down(row), down(row + 1) }, [&](int column) { return isArmhole(row, column); });

    const Cage::Ring rightCuff = AddSleeve(cage, GetArmhole(rows, plan, Side::Right), plan, Side::Right);
    const Cage::Ring leftCuff  = AddSleeve(cage, GetArmhole(rows, plan, Side::Left), plan, Side::Left);

    cage.ShrinkOnto(plan.shape, plan.slides);
    cage.TakeNormalsFrom(plan.shape);
    cage.SkinWith(Skinning::OfShirt);
    cage.SmoothWeights(plan.weightPasses);

    const Vector3 upTheArm = -Skeleton::GetArmDirection();
    CloseWaist(cage, TurnIn(cage, rows.front(), Up, 0.95f, 0.045f));
    TurnIn(cage, rows.back(), -Up, 0.90f, 0.05f);
    TurnIn(cage, rightCuff, upTheArm, 0.93f, 0.05f);
    TurnIn(cage, leftCuff, MirrorX(upTheArm), 0.93f, 0.05f);
    return cage.Finish(plan.shade);
}

struct TrousersPlan
{
    int                columns;
    int                crotchColumns;  // across the bridge between the legs
    std::vector<float> heights;        // of the rows around the hips
    std::vector<float> legRings;       // along the leg
    int                slides;
    int                weightPasses;
};

const TrousersPlan& GetTrousersPlan(Detail detail)
{
    static const TrousersPlan near{
        .columns       = 20,
        .crotchColumns = 4,
        .heights       = { 0.99f, 0.95f, 0.91f, 0.875f },
        .legRings = { 0.10f, 0.155f, 0.215f, 0.275f, 0.33f, 0.375f, 0.41f, 0.445f, 0.485f, 0.53f, 0.585f, 0.64f, 0.695f, 0.745f,
                      0.785f, 0.812f, 0.827f },
        .slides   = 8,
        .weightPasses = 3,
    };
    static const TrousersPlan far{
        .columns       = 12,
        .crotchColumns = 2,
        .heights       = { 0.99f, 0.90f },
        .legRings      = { 0.14f, 0.30f, 0.425f, 0.56f, 0.72f, 0.825f },
        .slides        = 3,
        .weightPasses  = 1,
    };
    return detail == Detail::Near ? near : far;
}

// One leg: from the middle of the back over its outside to the middle of the front, then back through the crotch.
Cage::Ring AddLeg(Cage& cage, const Cage::Ring& hips, const Cage::Ring& crotch, const TrousersPlan& plan, Side side)
{
    const int  half = plan.columns / 2;
    Cage::Ring previous;
    for (int column = -half / 2; column <= half / 2; ++column)
    {
        const int around = side == Side::Right ? column : half - column;
        previous.push_back(hips[static_cast<std::size_t>(Wrap(around, plan.columns))]);
    }
    previous.insert(previous.end(), crotch.begin(), crotch.end());

    const int sides = static_cast<int>(previous.size());
    float     from  = 0;
    for (const float along : plan.legRings)
    {
        const bool       isCuff = along == plan.legRings.back();
        const Cage::Ring ring   = cage.AddRing(
            sides,
            [&](int i) {
                const Vector3 place = BodyShape::GetLegLoft().GetPlace(along, GetAngle(i - half / 2, sides));
                return side == Side::Right ? place : MirrorX(place);
            },
            isCuff);
        const float to = along / plan.legRings.back();
        cage.Bridge(previous, ring, { Surface::Legs, from, to });
        previous = ring;
        from     = to;
    }
    return previous;
}

void TurnInTrouserCuff(Cage& cage, const Cage::Ring& edge)
{
    const Vector3 center = GetMiddle(cage, edge);
    Cage::Ring    outer, inner;
    for (const int index : edge)
    {
        const Cage::Corner corner = cage.corners[static_cast<std::size_t>(index)];
        outer.push_back(cage.AddCorner(corner.place, -Up, corner.weights));
        inner.push_back(cage.AddCorner(glm::mix(center, corner.place, 0.82f) + Up * 0.012f, -Up, corner.weights));
    }
    cage.Bridge(outer, inner, { Surface::Lining, 0.2f, 0.8f });
}

Sculpture SculptTrousers(Detail detail)
{
    const TrousersPlan& plan = GetTrousersPlan(detail);
    Cage                cage;

    std::vector<Cage::Ring> rows;
    for (const float height : plan.heights)
        rows.push_back(cage.AddRing(plan.columns, [&](int column) {
            const float angle = GetAngle(column, plan.columns);
            return Vector3(0.172f * std::cos(angle), height, -0.006f + 0.12f * std::sin(angle));
        }));
    const auto down = [&](std::size_t row) { return static_cast<float>(row) / static_cast<float>(rows.size() - 1); };
    for (std::size_t row = 0; row + 1 < rows.size(); ++row)
        cage.Bridge(rows[row], rows[row + 1], { Surface::Hips, down(row), down(row + 1) });

    const Cage::Ring& hips    = rows.back();
    const auto        placeAt = [&](int column) {
        return cage.corners[static_cast<std::size_t>(hips[static_cast<std::size_t>(column)])].place;
    };
    const Vector3 front = placeAt(plan.columns / 4), back = placeAt(plan.columns * 3 / 4);
    const Vector3 sag(0, -0.035f, 0);
    const auto    crotch = cage.AddRing(plan.crotchColumns - 1, [&](int i) {
        return glm::mix(front, back, static_cast<float>(i + 1) / static_cast<float>(plan.crotchColumns)) + sag;
    });

    const Cage::Ring rightCuff = AddLeg(cage, hips, crotch, plan, Side::Right);
    const Cage::Ring leftCuff  = AddLeg(cage, hips, crotch, plan, Side::Left);
    cage.ShrinkOnto(BodyShape::GetTrousers, plan.slides);
    cage.TakeNormalsFrom(BodyShape::GetTrousers);
    cage.SkinWith(Skinning::OfTrousers);
    cage.SmoothWeights(plan.weightPasses);
    if (detail == Detail::Near)
    {
        TurnInTrouserCuff(cage, rightCuff);
        TurnInTrouserCuff(cage, leftCuff);
    }
    return cage.Finish(BodyShape::GetAll);
}

// The socks close the gap between trousers and shoes when the ankle bends.
Sculpture SculptSocks()
{
    struct SockRing
    {
        float height, center, radius;
    };
    constexpr std::array Rings{
        SockRing{ 0.165f, -0.004f, 0.034f },
        SockRing{ 0.130f, -0.006f, 0.035f },
        SockRing{ 0.095f, -0.010f, 0.036f },
        SockRing{ 0.055f, -0.006f, 0.040f },
    };
    constexpr int   Sides  = 8;
    constexpr float Oblong = 1.12f;

    Cage       cage;
    Cage::Ring previous;
    for (const SockRing& row : Rings)
    {
        Cage::Ring ring;
        for (int i = 0; i < Sides; ++i)
        {
            const float   angle = GetAngle(i, Sides);
            const Vector3 spoke(std::cos(angle) * row.radius, 0, std::sin(angle) * row.radius * Oblong);
            const Vector3 place = Vector3(Skeleton::GetAnkle().x, row.height, row.center) + spoke;
            ring.push_back(cage.AddCorner(place, spoke, Skinning::OfSock(place)));
        }
        if (!previous.empty())
            cage.Bridge(previous, ring, { Surface::Sole, 0.2f, 0.8f });
        previous = ring;
    }
    cage.AddMirrored();
    return cage.Finish(BodyShape::GetAll);
}

Sculpture SculptOutfit(const ShirtPlan& top, Detail detail)
{
    Sculpture clothes = SculptShirt(top);
    clothes.Append(SculptTrousers(detail));
    clothes.Append(Body::SculptShoes(detail));
    if (detail == Detail::Near)
        clothes.Append(SculptSocks());
    return clothes;
}
}

Sculpture Body::SculptClothes(Detail detail)
{
    return SculptOutfit(GetShirtPlan(detail), detail);
}

Sculpture Body::SculptSuit(Detail detail)
{
    return SculptOutfit(GetJacketPlan(detail), detail);
}

Sculpture Body::SculptShoes(Detail detail)
{
    const bool               isNear = detail == Detail::Near;
    const int                sides  = isNear ? 14 : 6;
    const std::vector<float> rings =
        isNear ? std::vector<float>{ -0.071f, -0.06f, -0.035f, 0, 0.035f, 0.07f, 0.105f, 0.14f, 0.165f, 0.181f }
               : std::vector<float>{ -0.066f, -0.02f, 0.08f, 0.175f };

    Cage       cage;
    Cage::Ring heel, previous;
    const auto down = [&](std::size_t ring) { return static_cast<float>(ring) / static_cast<float>(rings.size() - 1); };
    for (std::size_t i = 0; i < rings.size(); ++i)
    {
        const Cage::Ring ring = cage.AddRing(sides, [&](int side) {
            constexpr float SoleAboveGround = 0.0015f;
            Vector3         place           = BodyShape::GetShoeLoft().GetPlace(rings[i], QuarterTurn + GetAngle(side, sides));
            place.y                         = std::max(place.y, SoleAboveGround);
            return BodyShape::FromShoe(place);
        });
        if (i == 0)
            heel = ring;
        else
            cage.Bridge(previous, ring, { Surface::Shoe, down(i - 1), down(i) });
        previous = ring;
    }
    cage.Close(previous, cage.AddCorner(BodyShape::FromShoe({ -0.008f, 0.026f, 0.1895f })), { Surface::Shoe, 0.99f, 1 });
    cage.Close(heel, cage.AddCorner(BodyShape::FromShoe({ 0, 0.035f, -0.0745f })), { Surface::Shoe, 0.01f, 0 });
    cage.TakeNormalsFrom(BodyShape::GetShoes);
    cage.SkinWith(Skinning::OfShoe);
    cage.AddMirrored();
    return cage.Finish(BodyShape::GetAll);
}
