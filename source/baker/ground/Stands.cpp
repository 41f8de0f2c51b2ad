/*
 * Turns the stand plans of a ground into masonry and crowd, all collected in the shared Site.
 * BuildStands cuts a stand's arc into short pieces, hands them to the builder for its kind, then
 * closes both ends once for the whole stand. The dimensions of rows, balconies and back walls come
 * from MakeOnlyTier, MakeTwoTiers and the height constants, which the piece builders, the end
 * walls and GetStandTop all use, so a change there moves them together. Angles are in degrees
 * around the pitch, and an Edge is a radius with a height.
 */
#include "baker/ground/GroundPainter.h"
#include "baker/ground/Site.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float SegmentDegrees = 5;

using Edge = Masonry::Edge;

// The values for one straight piece of a stand.
struct Segment
{
    float from, to;
    // Runs on through all stands instead of restarting at each, so alternating colours, flags and
    // brands follow on from one stand to the next.
    int   number;

    float GetMiddle() const { return (from + to) / 2; }
};

// One sloping block of seats. The sun values are the light on the first row and the light towards
// the back, where a roof shades it.
struct Tier
{
    Edge  front;
    int   rows;
    float rowDepth = 0.84f, rowRise = 0.42f;
    float sunInFront = 1, sunBehind = 1;

    // The edge behind the last row, found by stepping one depth and one rise per row. With the
    // default steps, 20 rows end 16.8 m behind the front and 8.4 m above it.
    Edge GetBack() const
    {
        return { front.radius + rowDepth * static_cast<float>(rows), front.height + rowRise * static_cast<float>(rows) };
    }
};

// Lays one sloping surface with a seat texture and puts a row of spectators on it for each row of
// seats. The surface has a single sun value, the mean of front and back, while the people get
// theirs row by row.
void AddTier(Site& site, const Segment& segment, const Tier& tier)
{
    constexpr float SeatMetres = 0.55f;
    // Arc length along the front edge. It is rounded below to whole repeats of the texture, so
    // that no seat is cut where two pieces meet.
    const float     length     = (segment.to - segment.from) * RadiansPerDegree * tier.front.radius;
    site.masonry.AddArc(
        segment.from, segment.to, tier.front, tier.GetBack(),
        { .cladding = Cladding::Seats,
          .texture  = { 0, 0, std::round(length / (SeatMetres * SeatsAcross)), static_cast<float>(tier.rows) / SeatRows },
          .sun      = (tier.sunInFront + tier.sunBehind) / 2,
          .sky      = 0.75f });
    // The light is blended by row / rows, so the last row stays just short of sunBehind: with 20
    // rows it is at 0.95 of the way. With no rows the loop doesn't run, and nothing is divided by
    // zero.
    for (int row = 0; row < tier.rows; ++row)
    {
        constexpr float SeatInRow = 0.62f, SeatHeight = 0.12f;
        const float     up = static_cast<float>(row);
        site.crowd.AddRow(segment.from, segment.to, tier.front.radius + (up + SeatInRow) * tier.rowDepth,
                          tier.front.height + up * tier.rowRise + SeatHeight,
                          Lerp(tier.sunInFront, tier.sunBehind, up / static_cast<float>(tier.rows)), segment.number % 2 == 0);
    }
}

// Also used by CloseEnds and GetStandTop, which need the same back edge as the stand itself.
Tier MakeOnlyTier(const StandPlan& stand)
{
    return { .front = { StandsRadius, 1.6f }, .rows = stand.rows, .sunBehind = stand.roof == RoofKind::None ? 0.95f : 0.75f };
}

// Height of the wall behind the last row of a stand with one tier. The end walls and GetStandTop
// add it too, and would no longer meet the wall if it were changed in one place only.
constexpr float BackWallHeight = 1.4f;

struct TwoTiers
{
    Tier lower, upper;
    Edge balcony;  // in front of the upper tier

    static constexpr float BoxHeight = 3.6f, Overhang = 3.5f, BackWallHeight = 4.8f;
};

// Stacks the upper tier from the back of the lower one: up by the boxes, then forward by the
// overhang. With 20 lower rows the lower back is 10.0 m high, the balcony 13.4 m and the first
// upper row 14.75 m. The upper tier gets 17/20 of the rows in whole numbers, so 20 give 17 and 10
// give 8.
TwoTiers MakeTwoTiers(const StandPlan& stand)
{
    const Tier lower{ .front = { StandsRadius, 1.6f }, .rows = stand.rows, .sunBehind = 0.35f };
    const Edge back = lower.GetBack();
    const Edge balcony{ back.radius - TwoTiers::Overhang, back.height + TwoTiers::BoxHeight - 0.2f };
    return { lower,
             { .front      = { balcony.radius + 0.3f, balcony.height + 1.35f },
               .rows       = stand.rows * 17 / 20,
               .rowDepth   = 0.86f,
               .rowRise    = 0.55f,
               .sunInFront = 0.85f,
               .sunBehind  = 0.30f },
             balcony };
}

// The walls at both ends of a stand, between edges above each other.
void AddEnds(Site& site, const StandPlan& stand, const std::array<Edge, 4>& corners)
{
    for (const float end : { stand.from, stand.to })
    {
        // Corners are expected in order around the wall: front foot, back foot, back top, front
        // top. Seen from outside, that order runs opposite ways at the two ends, so the normal is
        // given explicitly, 90 degrees away from the stand on either side.
        const auto at = [&](std::size_t corner) { return AtTurn(end, corners[corner].radius, corners[corner].height); };
        site.masonry.AddQuad(
            at(0), at(1), at(2), at(3),
            { .paint = FromColor(site.plan.walls) * 0.92f, .normal = AtTurn(end + (end == stand.from ? -90 : 90), 1, 0) });
    }
}

// Works on the whole stand, because walls between its pieces would be hidden inside it. Banks and
// empty places get no end walls.
void CloseEnds(Site& site, const StandPlan& stand)
{
    if (stand.kind == StandKind::Open || stand.kind == StandKind::Terrace)
    {
        const Tier tier = MakeOnlyTier(stand);
        const Edge back = tier.GetBack();
        AddEnds(site, stand,
                { Edge{ StandsRadius, 0 }, Edge{ back.radius, 0 }, Edge{ back.radius, back.height + BackWallHeight },
                  Edge{ StandsRadius, tier.front.height + 0.4f } });
    }
    if (stand.kind != StandKind::Double)
        return;
    // Two walls per end, since the upper tier hangs out over the lower one. The lower wall rises
    // at the back to the height of the balcony, where the upper wall begins, so no gap is left
    // beside the boxes.
    const auto [lower, upper, balcony] = MakeTwoTiers(stand);
    const Edge back = lower.GetBack(), top = upper.GetBack();
    AddEnds(site, stand,
            { Edge{ StandsRadius, 0 }, Edge{ back.radius, 0 }, Edge{ back.radius, balcony.height },
              Edge{ StandsRadius, lower.front.height + 0.4f } });
    AddEnds(site, stand,
            { balcony, Edge{ top.radius, balcony.height }, Edge{ top.radius, top.height + TwoTiers::BackWallHeight },
              Edge{ balcony.radius, upper.front.height + 0.7f } });
}

// The cloth hangs from the top of the pole and points sideways along the stand. Its free end is
// 0.15 m lower, so that it sags a little.
void AddFlag(Site& site, Vector3 foot, float turnDegrees, Paint paint)
{
    constexpr float PoleHeight = 3.2f, Length = 1.9f, Width = 1.0f;
    const Vector3   top = foot + Up * PoleHeight, along = AtTurn(turnDegrees + 90, Length, 0);
    site.masonry.AddBeam(foot, top, 0.10f, { .paint = Paint(0.9f) });
    site.masonry.AddQuad(top - Up * Width, top + along - Up * (Width + 0.15f), top + along - Up * 0.15f, top,
                         { .paint = paint });
}

// At night the lamps are below the roofs, so roofs get little light from above.
constexpr float ShadeAboveLamps = 0.32f;

// White tents between poles: each has a peak of its own.
void AddCanvas(Site& site, const Segment& segment, Edge back)
{
    const float      inner = back.radius - 11, outer = back.radius + 2.3f, height = back.height + 5.5f;
    const Vector3    peak = AtTurn(segment.GetMiddle(), (inner + outer) / 2 - 1, height + 2.9f);
    const std::array corners{ AtTurn(segment.from, inner, height), AtTurn(segment.to, inner, height),
                              AtTurn(segment.to, outer, height + 0.3f), AtTurn(segment.from, outer, height + 0.3f) };
    // Four triangles from the sides of the canvas to its peak; the modulo joins the last corner to
    // the first.
    for (std::size_t i = 0; i < corners.size(); ++i)
        site.masonry.AddTriangle(corners[i], corners[(i + 1) % corners.size()], peak,
                                 { .paint = FromColor(site.plan.roofs), .sky = 0.95f, .lamps = ShadeAboveLamps });

    const Finish pole{ .paint = Paint(0.88f) };
    // Poles stand only at the start of a piece, as the next piece brings the pole for the shared
    // border.
    site.masonry.AddBeam(AtTurn(segment.from, outer - 0.5f, back.height - 1), AtTurn(segment.from, outer - 0.5f, height + 0.4f),
                         0.26f, pole);
    site.masonry.AddBeam(AtTurn(segment.from, inner + 1.2f, back.height - 5), AtTurn(segment.from, inner + 1.2f, height + 0.2f),
                         0.16f, pole);
    // Every third piece has a flag. Multiples of three are even and odd in turn, so the colours
    // alternate: 0 is the guests', 3 the home side's, 6 the guests' again.
    if (segment.number % 3 == 0)
        AddFlag(site, peak, segment.GetMiddle(), FromColor(segment.number % 2 ? site.plan.home : site.plan.guests));
}

// The roof's line from its front edge to its back, in parts of its depth and in metres above its lowest point.
std::vector<Vector2> GetProfile(RoofKind kind)
{
    switch (kind)
    {
    case RoofKind::Cantilever: return { { 0, 1.6f }, { 1, 0 } };
    case RoofKind::Vault: return { { 0, 0.6f }, { 0.12f, 2.4f }, { 0.32f, 3.9f }, { 0.58f, 4.2f }, { 0.82f, 2.9f }, { 1, 0 } };
    case RoofKind::Tin: return { { 0, 0 }, { 0.62f, 2.6f }, { 1, 1.2f } };
    case RoofKind::None:
    case RoofKind::Canvas: break;
    }
    // Empty for kinds without a solid roof. AddRoof must not be called with these, as it reads the
    // first point without a check.
    return {};
}

// Sweeps the profile along the piece as an upper skin with a darker one 0.25 m below it, then adds
// a fascia at the front edge and steel at the start of the piece. `front` is the radius of the
// front edge; the roof ends 2 m behind `back`. For a cantilever over 20 rows of an open stand, the
// depth is 12.8 m, and the height falls from 16.2 m in front to 14.6 m behind.
void AddRoof(Site& site, const Segment& segment, RoofKind kind, float front, Edge back)
{
    const std::vector<Vector2> profile = GetProfile(kind);
    const float                depth = back.radius + 2 - front, base = back.height + 4.6f;
    const Paint                paint = FromColor(site.plan.roofs);
    const auto                 edge  = [&](std::size_t i) { return Edge{ front + profile[i].x * depth, base + profile[i].y }; };
    for (std::size_t i = 0; i + 1 < profile.size(); ++i)
    {
        constexpr float Thickness = 0.25f;
        const Edge      from = edge(i), to = edge(i + 1);
        const bool      isDarkSheet = kind == RoofKind::Tin && segment.number % 2;
        site.masonry.AddArc(segment.from, segment.to, from, to,
                            { .paint = isDarkSheet ? paint * 0.9f : paint, .normal = Zero });
        site.masonry.AddArc(segment.from, segment.to, { from.radius, from.height - Thickness },
                            { to.radius, to.height - Thickness },
                            { .paint = paint * 0.78f, .sun = 0, .sky = 0.75f, .normal = Vector3(0, 0.25f, 0) });
    }
    const Edge lip = edge(0);
    site.masonry.AddArc(segment.from, segment.to, { lip.radius, lip.height - 0.9f }, { lip.radius, lip.height + 0.12f },
                        { .paint = FromColor(site.plan.home), .sun = 0.9f });

    const Finish steel{ .paint = Paint(0.82f), .sun = 0.3f };
    site.masonry.AddBeam(AtTurn(segment.from, front + 0.4f, lip.height - 0.4f),
                         AtTurn(segment.from, back.radius + 1.6f, base - 1.9f), 0.30f, steel);
    site.masonry.AddBeam(AtTurn(segment.from, back.radius + 0.6f, back.height - 3),
                         AtTurn(segment.from, back.radius + 0.6f, base + 0.4f), 0.36f, steel);
}

void AddFrontWall(Site& site, const Segment& segment, Edge top)
{
    site.masonry.AddArc(segment.from, segment.to, { top.radius, 0 }, top, { .paint = FromColor(site.plan.walls), .sun = 0.9f });
    // The coloured stripe is 2 cm nearer the pitch than the wall. On the same surface the two
    // would flicker.
    site.masonry.AddArc(segment.from, segment.to, { top.radius - 0.02f, top.height - 0.36f },
                        { top.radius - 0.02f, top.height - 0.08f }, { .paint = FromColor(site.plan.home), .sun = 0.9f });
}

void AddOpenStand(Site& site, const StandPlan& stand, const Segment& segment)
{
    const Tier tier = MakeOnlyTier(stand);
    const Edge back = tier.GetBack();
    AddFrontWall(site, segment, tier.front);
    AddTier(site, segment, tier);

    const Paint trim = FromColor(segment.number % 2 ? site.plan.home : site.plan.guests);
    const float top  = back.height + BackWallHeight;
    site.masonry.AddArc(segment.from, segment.to, back, { back.radius, top },
                        { .paint = FromColor(site.plan.walls) * 0.85f, .sun = 0.8f });
    site.masonry.AddArc(segment.from, segment.to, { back.radius - 0.02f, top - 0.4f }, { back.radius - 0.02f, top },
                        { .paint = trim, .sun = 0.8f });
    // Canvas has no profile, so it must be sorted out before AddRoof is reached.
    if (stand.roof == RoofKind::Canvas)
        AddCanvas(site, segment, back);
    else if (stand.roof != RoofKind::None)
        AddRoof(site, segment, stand.roof, StandsRadius + 6, back);
}

// A glass front with people behind the last row, below a line of lamps.
void AddGallery(Site& site, const Segment& segment, Edge foot)
{
    constexpr float Sill = 1.0f, Lintel = 3.5f, LampsFrom = 4.2f, LampsTo = 4.4f;

    // Heights are measured from the foot. The wall, glass and lamps are set 0, 5 and 10 cm towards
    // the pitch, so that each covers the one behind it.
    const auto addBand = [&](float from, float to, float inFront, const Finish& finish) {
        site.masonry.AddArc(segment.from, segment.to, { foot.radius - inFront, foot.height + from },
                            { foot.radius - inFront, foot.height + to }, finish);
    };
    addBand(0, TwoTiers::BackWallHeight, 0, { .paint = Paint(0.62f, 0.65f, 0.70f), .sun = 0.1f, .sky = 0.7f });
    addBand(Sill, Lintel, 0.05f,
            { .paint    = Paint(0.8f),
              .cladding = Cladding::Facade,
              .texture  = { 0, 0, 1, 0.25f },
              .sun      = 0.1f,
              .sky      = 0.7f,
              .glow     = { 0, 0.42f, LampLight } });
    addBand(LampsFrom, LampsTo, 0.1f, { .paint = Paint(0.95f), .glow = { 0.3f, 0.9f } });
}

// Builds from the bottom up: lower tier, boxes, balcony, upper tier, gallery and roof. The upper
// tier needs no front wall, because the boards on the balcony are 1.35 m high and reach exactly to
// its first row.
void AddDoubleStand(Site& site, const StandPlan& stand, const Segment& segment)
{
    constexpr int   Brands             = 8;
    constexpr float BoxHeight          = TwoTiers::BoxHeight;
    const auto [lower, upper, balcony] = MakeTwoTiers(stand);
    const Edge back = lower.GetBack(), top = upper.GetBack();
    AddFrontWall(site, segment, lower.front);
    AddTier(site, segment, lower);

    // Glass boxes behind the last row, with boards on the balcony above them.
    site.masonry.AddArc(segment.from, segment.to, { back.radius + 0.4f, back.height },
                        { back.radius + 0.4f, back.height + BoxHeight },
                        { .paint    = Paint(0.75f),
                          .cladding = Cladding::Facade,
                          .texture  = { 0, 0, 1, 0.25f },
                          .sun      = 0.25f,
                          .sky      = 0.7f,
                          .glow     = { 0, 0.42f, LampLight } });
    // Steps through the brands by three. Since 3 and 8 share no factor, eight pieces in a row show
    // all eight: 0, 3, 6, 1, 4, 7, 2, 5. The strip below is cut slightly smaller than an eighth,
    // so that neighbouring brands don't bleed in at its edges.
    const float brand = static_cast<float>(segment.number * 3 % Brands) / Brands;
    site.masonry.AddArc(
        segment.from, segment.to, balcony, { balcony.radius, balcony.height + 1.35f },
        { .cladding = Cladding::Boards, .texture = { 0, brand + 0.001f, 1, 1.0f / Brands - 0.002f }, .glow = { 0.5f, 0.85f } });
    // The underside of the balcony. It starts at the top of the glass, 3.6 m above the last lower
    // row, and falls 0.2 m to the balcony's edge.
    site.masonry.AddArc(segment.from, segment.to, { back.radius + 0.4f, balcony.height + 0.2f }, balcony,
                        { .paint = Paint(0.5f), .sun = 0, .sky = 0.5f, .normal = -Up });

    AddTier(site, segment, upper);
    AddGallery(site, segment, top);
    // Canvas would have no profile here, so a double stand with canvas gets a cantilever instead.
    if (stand.roof != RoofKind::None)
        AddRoof(site, segment, stand.roof == RoofKind::Canvas ? RoofKind::Cantilever : stand.roof, balcony.radius + 0.5f, top);
}

// A grass slope without seats, in four bands of alternating shade, each 6 m deep and 1.35 m high,
// with a gentle fall behind the top.
void AddBank(Site& site, const Segment& segment)
{
    constexpr Edge Foot{ StandsRadius, 0 }, Top{ StandsRadius + 24, 5.4f };
    constexpr int  PairsOnGrass = 55;

    // The grass of banks is dry, and mown along the slope.
    constexpr int Swaths = 4;
    const Paint   grass  = glm::mix(FromColor(site.plan.outfield.grass), FromColor(site.plan.outfield.dry), 0.3f);
    for (int i = 0; i < Swaths; ++i)
    {
        const auto at = [&](int swath) {
            const float part = static_cast<float>(swath) / Swaths;
            return Edge{ Lerp(Foot.radius, Top.radius, part), Lerp(Foot.height, Top.height, part) };
        };
        site.masonry.AddArc(segment.from, segment.to, at(i), at(i + 1), { .paint = i % 2 ? grass * 0.95f : grass });
    }
    site.masonry.AddArc(segment.from, segment.to, Top, { Top.radius + 30, Top.height - 2 }, { .paint = grass * 0.9f });
    // The number of pairs is per piece, whatever its width. The margin of 0.4 degrees at both
    // sides needs pieces wider than 0.8 degrees. The heights follow the slope, which is about 0.2
    // m high 1 m behind the foot.
    site.crowd.Scatter(PairsOnGrass, segment.from + 0.4f, segment.to - 0.4f, { Foot.radius + 1, 0.2f },
                       { Top.radius - 2, Top.height - 0.5f });
}
}

Edge GetStandTop(const GroundPlan& plan, float turnDegrees)
{
    // A stand may run past 360 degrees, so the direction is also tried one turn further: 10 is
    // found in a stand from 350 to 370 as 370. The first match wins. The kind of roof isn't looked
    // at, and other kinds of stand give an empty edge.
    for (const StandPlan& stand : plan.stands)
        for (const float turn : { turnDegrees, turnDegrees + 360 })
            if (turn >= stand.from && turn <= stand.to && (stand.kind == StandKind::Open || stand.kind == StandKind::Terrace))
            {
                const Edge back = MakeOnlyTier(stand).GetBack();
                return { back.radius, back.height + BackWallHeight };
            }
    return {};
}

void BuildStands(Site& site)
{
    site.masonry.SetPlace();
    int number = 0;
    for (const StandPlan& stand : site.plan.stands)
    {
        // Rounds to the nearest number of pieces and then stretches them to fill the stand: 32
        // degrees become 6 pieces of 5.33. A stand of 2 degrees would round to none, so at least
        // one is kept, which also avoids dividing by zero.
        const int   count = std::max(1, static_cast<int>(std::lround((stand.to - stand.from) / SegmentDegrees)));
        const float step  = (stand.to - stand.from) / static_cast<float>(count);
        for (int i = 0; i < count; ++i, ++number)
        {
            // Multiplied from the start rather than added up, so that rounding errors don't grow
            // along the stand.
            const float   from = stand.from + step * static_cast<float>(i);
            const Segment segment{ from, from + step, number };
            switch (stand.kind)
            {
            case StandKind::Open:
            case StandKind::Terrace: AddOpenStand(site, stand, segment); break;
            case StandKind::Double: AddDoubleStand(site, stand, segment); break;
            case StandKind::Bank: AddBank(site, segment); break;
            // Builds nothing, but its pieces are still counted, so its width shifts the pattern of
            // colours in the stands after it.
            case StandKind::Nothing: break;
            }
        }
        CloseEnds(site, stand);
    }
}
