/*
 * Builds a pavilion for each plan of the site out of quads, boxes and beams, and puts people on
 * its balconies. BuildPavilions makes a House per plan; the constructor sets the frame of the
 * shared masonry, then one Build method lays out the house through the smaller Add helpers. In
 * that frame x runs right, y up and z away from the field, so a smaller depth is nearer to the
 * viewer, and layers on a wall are kept a few centimetres apart. People go to the site's crowd
 * instead, so AddPeople converts house metres into places by itself.
 */
#include "baker/ground/Site.h"
#include "baker/painting/Noise.h"

#include <algorithm>
#include <cmath>

// The main buildings of grounds. They are built in their own metres, with the front at depth 0, and then enlarged a little,
// because they would look too small from a distance.
namespace
{
// The distance from the middle to depth 0. HouseScale doesn't stretch it, only the depths that are
// added to it, as AddPeople shows.
constexpr float HouseRadius = StandsRadius + 4.6f;  // behind a terrace of a few rows
constexpr float HouseScale  = 1.13f;

const Paint White(0.98f), Dark(0.16f, 0.17f, 0.20f);

// Draws one pavilion. It holds references to the site and the plan, so both must outlive it. The
// frame belongs to the shared masonry: a second House made before the first is finished would move
// the rest of the first one's pieces.
class House
{
public:
    House(Site& site, const PavilionPlan& plan)
        : m_Site(site)
        , m_Masonry(site.masonry)
        , m_Plan(plan)
        , m_Walls(FromColor(plan.walls))
        , m_Roof(FromColor(plan.roof))
    {
        // This has to come before any piece is added, because the frame only applies to what
        // follows.
        m_Masonry.SetPlace(plan.towards, HouseRadius, HouseScale);
    }

    void BuildVictorian();
    void BuildTimber();
    void BuildBrick();
    void BuildDomes();
    void BuildGlass();
    void BuildGables();
    void BuildCottages();

private:
    // A range along x. `from` must be the smaller end: the loops in AddPeople and AddRail count
    // upwards and would add nothing otherwise.
    struct Span
    {
        float from, to;
        float GetMiddle() const { return (from + to) / 2; }
        float GetLength() const { return to - from; }
    };

    void AddPeople(Span across, float height, float depth, float share, float sun);
    void AddFloor(Span across, float height, float front, float back, Paint paint);
    void AddRail(Span across, float height, float depth, Paint paint);
    void AddArcade(Span across, int arches, float top, float depth, Paint paint);
    void AddWindow(Vector2 center, Vector2 half, float depth);
    void AddTiledRoof(Span across, Vector2 front, Vector2 ridge, float narrower);
    void AddShutters(Vector2 center, Vector2 half, float depth, Paint paint);
    void AddCurvedGable(Vector2 foot, Vector2 size, float depth);
    void AddCottage(Span across, float eaves, Paint walls, Paint roof);
    void AddSpire(Vector3 center, float halfWidth, float height);
    void AddDome(Vector3 center, float radius, Paint paint);
    void AddClock(Vector2 center, float radius, float depth);
    void AddFlag(Vector3 foot, Paint paint);

    Site&               m_Site;
    Masonry&            m_Masonry;
    const PavilionPlan& m_Plan;
    Paint               m_Walls, m_Roof;
};

// Walks along x in steps of one pair and leaves out a pair when its random number is above
// `share`, so a larger share gives a fuller row. Height and depth are in house metres. Across -11
// to 11 there are 23 places, the last at 10.56.
void House::AddPeople(Span across, float height, float depth, float share, float sun)
{
    constexpr float SeatPair = 0.98f;
    for (float x = across.from; x < across.to; x += SeatPair)
    {
        // The seed is the place in tenths of a metre, so rows at other depths or heights get other
        // gaps. The plan isn't part of it.
        if (RandomAt(static_cast<int>(x * 10), static_cast<int>(depth * 10), static_cast<int>(height * 10)) > share)
            continue;
        const float   radius = HouseRadius + depth * HouseScale;
        // A pair beside the centre line lies in a slightly different direction from the middle
        // than the house does. A sideways distance of a tenth of the radius adds 5.7 degrees.
        const float   turn   = m_Plan.towards + std::atan2(x * HouseScale, radius) * DegreesPerRadian;
        // One step outwards plus one step to the side at a right angle keeps the row straight
        // along the front, not curved around the field. A negative x goes to the left. The height
        // is in the first step only, or it would count twice.
        const Vector3 place =
            AtTurn(m_Plan.towards, radius, height * HouseScale) + AtTurn(m_Plan.towards + 90, x * HouseScale, 0);
        m_Site.crowd.AddPair(place, turn, sun);
    }
}

void House::AddFloor(Span across, float height, float front, float back, Paint paint)
{
    // The near edge comes first, which makes this the order seen from above. With `front` beyond
    // `back` the floor would face down.
    m_Masonry.AddQuad({ across.from, height, front }, { across.to, height, front }, { across.to, height, back },
                      { across.from, height, back }, { .paint = paint, .sun = 0.6f });
}

// `height` is the floor that the rail stands on. The posts end at the middle of the handrail, so
// no gap shows between them.
void House::AddRail(Span across, float height, float depth, Paint paint)
{
    constexpr float PostGap = 0.26f, RailHeight = 0.96f;
    m_Masonry.AddBox({ across.GetMiddle(), height + RailHeight, depth }, { across.GetLength() / 2, 0.05f, 0.06f },
                     { .paint = paint });
    // Posts start at the left end and keep their gap, so the last one may stand up to 0.26 short
    // of the right end. A rail from -11.6 to 11.6 gets 90 posts, the last at 11.54.
    for (float x = across.from; x < across.to; x += PostGap)
        m_Masonry.AddBox({ x, height + RailHeight / 2, depth }, { 0.035f, RailHeight / 2, 0.03f }, { .paint = paint });
}

// Pillars from the ground to `top`, with a row of small blocks hanging between them as the curve
// of each arch. `arches` must be above 0, since the width is divided by it.
void House::AddArcade(Span across, int arches, float top, float depth, Paint paint)
{
    constexpr int Steps = 5;  // of an arch's curve
    const float   width = across.GetLength() / static_cast<float>(arches);
    for (int i = 0; i <= arches; ++i)
    {
        const float x = across.from + width * static_cast<float>(i);
        m_Masonry.AddBox({ x, top / 2, depth }, { 0.16f, top / 2, 0.16f }, { .paint = paint });
        // There is one pillar more than there are arches, so the last pillar gets no blocks to its
        // right.
        for (int step = 0; i < arches && step < Steps; ++step)
        {
            const float part   = (static_cast<float>(step) + 0.5f) / Steps;
            // A parabola: short in the middle of the arch and long at the pillars. The five blocks
            // hang 0.63, 0.27, 0.15, 0.27 and 0.63 down.
            const float hangs  = 0.15f + 0.75f * std::pow(2 * part - 1, 2.0f);
            const float middle = x + part * width;
            m_Masonry.AddBox({ middle, top - hangs / 2, depth - 0.05f }, { width / Steps / 2, hangs / 2, 0.10f },
                             { .paint = paint });
        }
    }
}

// Frame, pane and bar are three walls, each 3 cm nearer to the viewer than the one before. At
// equal depth they would flicker through each other. `depth` is the wall behind them.
void House::AddWindow(Vector2 center, Vector2 half, float depth)
{
    constexpr float Frame = 0.14f;
    m_Masonry.AddWall(center - half - Frame, center + half + Frame, depth - 0.03f, { .paint = White });
    // The seed is the middle of the window without its depth, so windows at the same x and height
    // are lit alike. The glow is 0 by day, so this only shows at night.
    const bool isLit = RandomAt(static_cast<int>(center.x * 10), static_cast<int>(center.y * 10)) < 0.7f;
    m_Masonry.AddWall(center - half, center + half, depth - 0.06f,
                      { .paint = Paint(0.26f, 0.36f, 0.46f), .glow = { 0, isLit ? 0.8f : 0, LampLight } });
    m_Masonry.AddWall({ center.x - 0.03f, center.y - half.y }, { center.x + 0.03f, center.y + half.y }, depth - 0.09f,
                      { .paint = White });
}

// `front` and `ridge` are depth and height. The ridge is shorter than the eaves by `narrower` on each side.
void House::AddTiledRoof(Span across, Vector2 front, Vector2 ridge, float narrower)
{
    // The loop starts at 1, so seven courses need six lines between them; the eaves have their own
    // white board.
    constexpr int Courses = 7;
    m_Masonry.AddQuad({ across.from, front.y, front.x }, { across.to, front.y, front.x },
                      { across.to - narrower, ridge.y, ridge.x }, { across.from + narrower, ridge.y, ridge.x },
                      { .paint = m_Roof });
    // Thin dark upright strips, 4 cm in front of the slope, mark the courses. For a roof from
    // (0.9, 10.6) to (8, 14.4) that narrows by 3, the first strip is at depth 1.91 and height
    // 11.14, and 0.43 shorter on each side.
    for (int course = 1; course < Courses; ++course)
    {
        const float   part  = static_cast<float>(course) / Courses;
        const Vector2 at    = glm::mix(front, ridge, part);
        const float   inset = narrower * part;
        m_Masonry.AddWall({ across.from + inset, at.y }, { across.to - inset, at.y + 0.07f }, at.x - 0.04f,
                          { .paint = m_Roof * 0.72f });
    }
    // This board reaches 0.34 below the eaves and the underside lies at 0.3, so the board hides
    // the edge of the underside.
    m_Masonry.AddWall({ across.from, front.y - 0.34f }, { across.to, front.y }, front.x, { .paint = White });
    // The underside of the roof. Its far edge comes first, the reverse of AddFloor, so that it
    // faces down.
    m_Masonry.AddQuad({ across.from, front.y - 0.3f, ridge.x }, { across.to, front.y - 0.3f, ridge.x },
                      { across.to, front.y - 0.3f, front.x }, { across.from, front.y - 0.3f, front.x },
                      { .paint = m_Walls * 0.7f, .sun = 0, .sky = 0.6f, .normal = -Up });
}

// A window with open shutters.
void House::AddShutters(Vector2 center, Vector2 half, float depth, Paint paint)
{
    // Both shutters are one board behind the window. With a half width of 0.42 the board reaches
    // 0.98 and the frame 0.56, which leaves 0.42 on each side: two shutters that would just cover
    // the pane.
    const Vector2 both(half.x * 2 + 0.14f, half.y);
    // The board must stay behind the window's frame, which is 3 cm in front of the wall.
    m_Masonry.AddWall(center - both, center + both, depth - 0.015f, { .paint = paint });
    AddWindow(center, half, depth);
}

// Shoulders that swing in and out, and a round head. `size` is half of its width, and its height.
void House::AddCurvedGable(Vector2 foot, Vector2 size, float depth)
{
    constexpr float      Moulding = 0.2f;
    // The right half of the outline from foot to top, in shares of half the width and of the
    // height. The left half is its mirror image. The heights must not fall from point to point,
    // and the last x of 0 closes the top.
    constexpr std::array Outline{ Vector2(1, 0),         Vector2(1, 0.14f),     Vector2(0.92f, 0.23f), Vector2(0.72f, 0.28f),
                                  Vector2(0.56f, 0.39f), Vector2(0.48f, 0.55f), Vector2(0.52f, 0.68f), Vector2(0.46f, 0.82f),
                                  Vector2(0.28f, 0.95f), Vector2(0, 1) };
    // The gable is drawn twice. The first is larger by the moulding, darker and 5 cm further back,
    // so only its rim shows. A size of 3.8 by 4.3 gives a back of 4.0 by 4.5. Both start at the
    // same foot, so there is no rim below.
    for (const auto& [wider, at, paint] :
         { std::tuple(Moulding, depth + 0.05f, m_Walls * 0.7f), std::tuple(0.0f, depth, m_Walls) })
        for (std::size_t i = 0; i + 1 < Outline.size(); ++i)
        {
            // Each pair of neighbouring points gives one level band across the gable. In the last
            // band the upper corners meet and it becomes a triangle.
            const Vector2 low = Outline[i] * (size + wider), high = Outline[i + 1] * (size + wider);
            m_Masonry.AddQuad({ foot.x - low.x, foot.y + low.y, at }, { foot.x + low.x, foot.y + low.y, at },
                              { foot.x + high.x, foot.y + high.y, at }, { foot.x - high.x, foot.y + high.y, at },
                              { .paint = paint });
        }
}

// Its gable looks at the field, above a veranda.
void House::AddCottage(Span across, float eaves, Paint walls, Paint roof)
{
    constexpr float Veranda = 5.0f, Front = 2.2f, Back = 8, Overhang = 0.45f;
    // The ridge rises with the width, so all cottages have the same slope. The middle one, 6.8
    // wide with eaves at 8.5, gets its ridge at 10.95.
    const float     middle = across.GetMiddle(), half = across.GetLength() / 2, ridge = eaves + half * 0.72f;

    m_Masonry.AddBox({ middle, eaves / 2, (Front + Back) / 2 }, { half, eaves / 2, (Back - Front) / 2 }, { .paint = walls });
    m_Masonry.AddTriangle({ across.from, eaves, Front }, { across.to, eaves, Front }, { middle, ridge, Front },
                          { .paint = walls });
    m_Masonry.AddWall({ across.from, eaves - 0.1f }, { across.to, eaves + 0.1f }, Front - 0.05f, { .paint = White });
    AddWindow({ middle, eaves + 0.8f }, Vector2(0.3f), Front);
    for (const float side : { -1.0f, 1.0f })
    {
        // The roof goes 0.45 beyond the wall and 0.3 down, which nearly continues the slope of the
        // gable: 0.45 * 0.72 is 0.32.
        const Vector3 low(middle + side * (half + Overhang), eaves - 0.3f, Front - Overhang),
            top(middle, ridge, Front - Overhang);
        const Vector3 behind = Forward * (Back - Front + Overhang), board = Up * 0.42f;
        // The roof lies one board's height above the gable's line, and the quad after it closes
        // the front of that gap. The normal is given because the same order of corners turns the
        // other way round on the mirrored side.
        m_Masonry.AddQuad(low + board, low + board + behind, top + board + behind, top + board,
                          { .paint = roof, .normal = Vector3(side * 0.6f, 0.8f, 0) });
        m_Masonry.AddQuad(low, top, top + board, low + board, { .paint = roof, .normal = -Forward });
        AddShutters({ middle + side * half / 2, eaves - 1.3f }, { 0.42f, 0.72f }, Front, roof);
    }
    AddFloor(across, Veranda, 0.6f, Front, White);
    // The parapet hides the edge of the floor and the lower part of the people, who stand behind
    // it at depth 1.3.
    m_Masonry.AddWall({ across.from, Veranda - 0.3f }, { across.to, Veranda + 0.55f }, 0.6f, { .paint = White });
    AddPeople({ across.from + 0.6f, across.to - 0.4f }, Veranda + 0.1f, 1.3f, 0.7f, 0.8f);
}

// `center` is the middle of the base, not of the whole spire. The corners run around it so that
// each side goes from left to right when seen from outside.
void House::AddSpire(Vector3 center, float halfWidth, float height)
{
    const Vector3    peak = center + Up * height;
    const std::array corners{ center + Vector3(-halfWidth, 0, -halfWidth), center + Vector3(halfWidth, 0, -halfWidth),
                              center + Vector3(halfWidth, 0, halfWidth), center + Vector3(-halfWidth, 0, halfWidth) };
    for (std::size_t i = 0; i < corners.size(); ++i)
        m_Masonry.AddTriangle(corners[i], corners[(i + 1) % corners.size()], peak, { .paint = m_Roof });
    // The side picks the flag: home to the right, guests to the left. A spire at x = 0, as on the
    // timber house, counts as left.
    AddFlag(peak, FromColor(center.x > 0 ? m_Site.plan.home : m_Site.plan.guests));
}

void House::AddDome(Vector3 center, float radius, Paint paint)
{
    constexpr int Columns = 22, Rows = 8;
    const auto    at = [&](int column, int row) {
        // A small onion shape: wide at the lower part, pointed at the top.
        const float part = static_cast<float>(row) / Rows;
        // The cosine closes the dome at the top and the sine lets it bulge on the way. It starts
        // at 1 radius, is widest at about 1.09 in row 2 and ends at 0. The height ends at 1.4
        // radii.
        const float wide = std::cos(part * Pi / 2) * (1 + 0.25f * std::sin(part * Pi));
        return center + AtTurn(360.0f * static_cast<float>(column) / Columns, radius * wide,
                                  radius * (1.15f * std::sin(part * Pi / 2) + 0.25f * part * part));
    };
    // Seen from outside, a greater turn lies further to the left, so the next column comes first.
    // The last column ends at 360 degrees, on top of the first, and closes the ring. The given
    // middle makes the facets look round.
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Columns; ++column)
            m_Masonry.AddQuad(at(column + 1, row), at(column, row), at(column, row + 1), at(column + 1, row + 1),
                              { .paint = paint, .middle = center });
    // The spike starts a tenth of a radius below the tip, so it never floats. On a dome of radius
    // 4.2 it goes from 5.46 to 6.86 above the base, with the tip at 5.88.
    m_Masonry.AddBeam(center + Up * (radius * 1.3f), center + Up * (radius * 1.3f + 1.4f), 0.12f,
                      { .paint = FromHex(0xE8C25A) });
}

void House::AddClock(Vector2 center, float radius, float depth)
{
    constexpr int Sides   = 16;
    const auto    addDisc = [&](float size, float at, const Finish& finish) {
        for (int i = 0; i < Sides; ++i)
        {
            const auto rim = [&](int side) {
                // Turn 0 is at the top and grows clockwise for a viewer on the field. The hands
                // below use the same rule.
                const float turn = 2 * Pi * static_cast<float>(side) / Sides;
                return Vector3(center.x + std::sin(turn) * size, center.y + std::cos(turn) * size, at);
            };
            m_Masonry.AddTriangle(rim(i), rim(i + 1), { center.x, center.y, at }, finish);
        }
    };
    addDisc(radius, depth, { .paint = Dark, .normal = -Forward });
    // The smaller white face in front leaves a ring of the dark disc visible, 0.16 wide for a
    // radius of 1.12.
    addDisc(radius * 0.86f, depth - 0.05f, { .paint = White, .glow = { 0, 0.8f }, .normal = -Forward });
    // The turns are in radians: the short hand points 52 degrees to the left of the top, the long
    // one 43 degrees to the right. Both lengths are shares of the radius and end inside the white
    // face.
    for (const Vector2 hand : { Vector2(-0.9f, 0.55f), Vector2(0.75f, 0.76f) })  // turn and length
    {
        const Vector3 from(center, depth - 0.1f),
            to = from + Vector3(std::sin(hand.x), std::cos(hand.x), 0) * (hand.y * radius);
        m_Masonry.AddBeam(from, to, 0.10f, { .paint = Dark });
    }
}

void House::AddFlag(Vector3 foot, Paint paint)
{
    const Vector3 top = foot + Up * 2.5f;
    m_Masonry.AddBeam(foot, top, 0.10f, { .paint = White });
    // The cloth hangs from the top of the pole. Its free end is a little lower and further back,
    // so it doesn't look like a stiff board.
    m_Masonry.AddQuad(top + Vector3(0, -0.75f, 0), top + Vector3(1.5f, -0.9f, 0.2f), top + Vector3(1.5f, -0.1f, 0.2f), top,
                      { .paint = paint });
}

// An arcade, the members' balcony above it, a tiled roof with a gable and a clock, and a tower at each end.
void House::BuildVictorian()
{
    constexpr Span  Front{ -14.2f, 14.2f }, Hall{ -11.6f, 11.6f };
    constexpr float Balcony = 7.0f, Eaves = 10.6f, Ridge = 14.4f;

    m_Masonry.AddWall({ Front.from, 3.2f }, { Front.to, Balcony }, 3.4f,
                      { .paint = Dark, .sun = 0.1f, .sky = 0.6f, .glow = { 0, 0.26f, LampLight } });
    // Twice the picture's width and a quarter of its height: PaintFacade paints eight windows
    // across and four floors, so this is a single storey with 16 windows.
    m_Masonry.AddWall({ Front.from, Balcony }, { Front.to, Eaves }, 4.2f,
                      { .cladding = Cladding::Facade,
                        .texture  = { 0, 0, 2, 0.25f },
                        .sun      = 0.55f,
                        .sky      = 0.85f,
                        .glow     = { 0, 0.55f, LampLight } });
    AddFloor(Front, Balcony, 1.4f, 4.2f, m_Walls);
    AddArcade(Hall, 10, Balcony, 1.6f, White);
    // The balcony's posts use the same ten parts of the hall as the arcade, so each one stands on
    // a pillar. They reach from 7.1 to 10.7, just into the eaves.
    for (int i = 0; i <= 10; ++i)
        m_Masonry.AddBox({ Hall.from + Hall.GetLength() * static_cast<float>(i) / 10, 8.9f, 1.6f }, { 0.09f, 1.8f, 0.09f },
                         { .paint = White });
    m_Masonry.AddBox({ 0, 6.92f, 1.5f }, { Front.to, 0.20f, 0.22f }, { .paint = m_Walls });
    AddRail(Hall, Balcony + 0.1f, 1.45f, White);
    // The second row sits 0.4 higher and 1.2 further back, so it looks over the first. The third
    // call fills the space behind the arcade, in less sun.
    AddPeople(Hall, 7.05f, 2.0f, 0.9f, 0.62f);
    AddPeople(Hall, 7.45f, 3.2f, 0.9f, 0.62f);
    AddPeople(Hall, 3.9f, 2.6f, 0.5f, 0.35f);
    AddTiledRoof(Front, { 0.9f, Eaves }, { 8, Ridge }, 3);

    for (const float side : { -1.0f, 1.0f })
    {
        // The towers begin at x = 11.9, just outside the hall, and so leave the arcade free. Their
        // front is at depth 0.3, right behind the windows at 0.28.
        const float x = side * (Front.to + 0.6f);
        m_Masonry.AddBox({ x, 6.2f, 3.2f }, { 2.9f, 6.2f, 2.9f }, { .paint = m_Walls });
        for (const float height : { 7.0f, 10.9f, 12.5f })
            m_Masonry.AddBox({ x, height, 3.2f }, { 3.05f, 0.14f, 3.05f }, { .paint = White });
        for (const float height : { 5.5f, 8.7f })
            for (const float offset : { -1.25f, 1.25f })
                AddWindow({ x + offset, height }, { 0.48f, 0.9f }, 0.28f);
        // The base lies inside the topmost white ledge, which ends at 12.64, and is wider than the
        // tower to form eaves.
        AddSpire({ x, 12.6f, 3.2f }, 3.5f, 3.6f);
    }

    const Vector3 left(-3.6f, Eaves - 0.1f, 0.3f), right(3.6f, Eaves - 0.1f, 0.3f), top(0, 14.6f, 0.3f);
    m_Masonry.AddTriangle(left, right, top, { .paint = m_Walls });
    for (const float side : { -1.0f, 1.0f })
    {
        // The gable's own roof starts at depth 0, in front of its wall at 0.3, and runs back over
        // the main slope almost to the ridge.
        const Vector3 foot(side * 4.0f, Eaves - 0.3f, 0), peak(0, 14.8f, 0), behind(0, 0, 7.7f);
        m_Masonry.AddQuad(foot, foot + behind, peak + behind, peak,
                          { .paint = m_Roof, .normal = Vector3(side * 0.7f, 0.7f, 0) });
        m_Masonry.AddQuad(foot - Forward * 0.05f, peak - Forward * 0.05f, peak + Vector3(0, 0.34f, -0.05f),
                          foot + Vector3(0, 0.34f, -0.05f), { .paint = White, .normal = -Forward });
    }
    AddClock({ 0, 12.3f }, 1.12f, 0.2f);
}

// A white wooden house with verandas, as a village would build it.
void House::BuildTimber()
{
    constexpr Span  Front{ -11, 11 };
    constexpr float Veranda = 4.7f, Eaves = Veranda + 3.2f;  // high enough to look over the sight screen

    m_Masonry.AddWall({ Front.from, 0 }, { Front.to, Eaves }, 3.0f, { .paint = m_Walls });
    // Lines between the boards, only above the veranda. They lie 2 cm in front of the wall and
    // still behind the windows' frames.
    for (float height = Veranda; height < Eaves; height += 0.3f)
        m_Masonry.AddWall({ Front.from, height }, { Front.to, height + 0.05f }, 2.98f, { .paint = m_Walls * 0.86f });
    for (int i = -4; i <= 4; ++i)
        AddWindow({ static_cast<float>(i) * 2.3f, Veranda + 1.6f }, { 0.62f, 0.8f }, 2.95f);
    AddFloor(Front, Veranda, 0.4f, 3.0f, Paint(0.62f, 0.52f, 0.40f));
    AddRail(Front, Veranda, 0.5f, White);
    for (int i = 0; i <= 8; ++i)
        m_Masonry.AddBox({ Front.from + Front.GetLength() * static_cast<float>(i) / 8, Eaves / 2, 0.5f },
                         { 0.09f, Eaves / 2, 0.09f }, { .paint = White });
    AddPeople(Front, Veranda + 0.1f, 1.2f, 0.8f, 0.6f);
    AddPeople(Front, Veranda + 0.3f, 2.2f, 0.7f, 0.5f);
    AddTiledRoof({ Front.from - 0.8f, Front.to + 0.8f }, { 0, Eaves }, { 6, Eaves + 2.8f }, 3);

    m_Masonry.AddBox({ 0, Eaves + 3.1f, 5.4f }, { 1.2f, 1.1f, 1.2f }, { .paint = White });
    // The turret's front is at depth 4.2, so the clock sits 5 cm before it.
    AddClock({ 0, Eaves + 3.3f }, 0.75f, 4.15f);
    AddSpire({ 0, Eaves + 4.2f, 5.4f }, 1.6f, 2.0f);
}

// Three storeys of brick with white balconies in front of long rooms.
void House::BuildBrick()
{
    constexpr Span Front{ -17, 17 };
    m_Masonry.AddWall({ Front.from, 0 }, { Front.to, 13.2f }, 4.0f, { .paint = m_Walls });
    for (const float floor : { 3.4f, 6.6f, 9.8f })
    {
        AddFloor(Front, floor, 0.8f, 4.0f, White);
        m_Masonry.AddBox({ 0, floor - 0.12f, 0.9f }, { Front.to, 0.14f, 0.14f }, { .paint = White });
        AddRail(Front, floor, 0.9f, White);
        AddPeople(Front, floor + 0.1f, 1.7f, 0.85f, 0.6f);
        // The outermost frames end at 16.59, inside the front's 17. A window reaches 2.84 above
        // its floor, so it fits below the next one at 3.2.
        for (int i = -7; i <= 7; ++i)
            AddWindow({ static_cast<float>(i) * 2.25f, floor + 1.75f }, { 0.70f, 0.95f }, 3.95f);
    }
    // These pillars run through all storeys, from 0.2 to 13.0, where the roof's underside at 12.9
    // hides their ends.
    for (int i = 0; i <= 12; ++i)
        m_Masonry.AddBox({ Front.from + Front.GetLength() * static_cast<float>(i) / 12, 6.6f, 0.95f }, { 0.11f, 6.4f, 0.11f },
                         { .paint = White });
    AddTiledRoof({ Front.from - 0.5f, Front.to + 0.5f }, { 0.4f, 13.2f }, { 7, 16.4f }, 2);
    for (const float side : { -1.0f, 1.0f })
    {
        // The towers start at x = 16.8 and overlap the front, which ends at 17, so no slit stays
        // open.
        const float x = side * 19.4f;
        m_Masonry.AddBox({ x, 7.6f, 3.4f }, { 2.6f, 7.6f, 3.2f }, { .paint = m_Walls });
        m_Masonry.AddBox({ x, 15.3f, 3.4f }, { 2.8f, 0.22f, 3.4f }, { .paint = White });
        for (const float height : { 5.0f, 8.4f, 11.8f })
            AddWindow({ x, height }, { 1.0f, 1.1f }, 0.18f);
        AddSpire({ x, 15.5f, 3.4f }, 2.6f, 3.0f);
    }
}

// A white arcade under domes.
void House::BuildDomes()
{
    constexpr Span Front{ -16, 16 };
    const Paint    gold = FromHex(0xE8C25A);
    m_Masonry.AddWall({ Front.from, 0 }, { Front.to, 9.2f }, 3.6f,
                      { .paint = Dark, .sun = 0.2f, .sky = 0.7f, .glow = { 0, 0.32f, LampLight } });
    AddArcade(Front, 10, 9.1f, 0.8f, m_Walls);
    AddFloor(Front, 5.5f, 0.6f, 3.6f, m_Walls);
    AddRail(Front, 5.5f, 0.7f, m_Walls);
    AddPeople(Front, 5.6f, 1.6f, 0.85f, 0.6f);
    // This block rests on the arcade at 9.1 and ends at 10.5, the height where the three domes
    // above it start.
    m_Masonry.AddBox({ 0, 9.8f, 3.0f }, { Front.to + 0.5f, 0.7f, 2.8f }, { .paint = m_Walls });
    m_Masonry.AddWall({ Front.from, 9.5f }, { Front.to, 9.8f }, 0.15f, { .paint = gold });

    AddDome({ 0, 10.5f, 3.4f }, 4.2f, m_Roof);
    for (const float side : { -1.0f, 1.0f })
    {
        AddDome({ side * 9.5f, 10.5f, 3.2f }, 2.3f, m_Roof);
        m_Masonry.AddBox({ side * 18.6f, 7.5f, 3.2f }, { 1.5f, 7.5f, 1.5f }, { .paint = m_Walls });
        m_Masonry.AddBox({ side * 18.6f, 12.6f, 3.2f }, { 1.9f, 0.2f, 1.9f }, { .paint = gold });
        AddDome({ side * 18.6f, 15.0f, 3.2f }, 1.5f, m_Roof);
    }
}

// A glass capsule on two legs, for the reporters.
void House::BuildGlass()
{
    constexpr int   Columns = 16, Rows = 6;
    constexpr float HalfLength = 15, HalfHeight = 3.1f, HalfDepth = 3.4f, Middle = 13.5f;
    // A point on the front half of the capsule; the back isn't built. `round` is 1 in the middle,
    // still 0.83 at three quarters of the length and 0 at the ends, where all rows meet in one
    // point.
    const auto      at = [&](int column, int row) {
        const float along  = static_cast<float>(column) / Columns * 2 - 1;
        const float around = Pi * static_cast<float>(row) / Rows;  // from below over the front to the top
        const float round  = std::pow(1 - std::pow(std::abs(along), 4.0f), 0.5f);
        return Vector3(along * HalfLength, Middle - std::cos(around) * HalfHeight * round,
                            HalfDepth - std::sin(around) * HalfDepth * round);
    };
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Columns; ++column)
        {
            // Rows 2 and 3 lie around the foremost line, between 11.95 and 15.05 high at the
            // middle.
            const bool isGlass = row == 2 || row == 3;
            m_Masonry.AddQuad(at(column, row), at(column + 1, row), at(column + 1, row + 1), at(column, row + 1),
                              { .paint = isGlass ? Paint(0.22f, 0.34f, 0.44f) * (column % 2 ? 1.0f : 1.12f) : m_Walls,
                                .glow  = { 0, isGlass && column % 3 ? 0.7f : 0, LampLight } });
        }
    // The legs end at 11.2, well above the capsule's lowest line at 10.4, because its underside
    // curves up towards the front.
    for (const float side : { -7.0f, 7.0f })
        m_Masonry.AddBox({ side, 5.6f, HalfDepth }, { 1.1f, 5.6f, 1.4f }, { .paint = m_Walls * 0.85f });
    m_Masonry.AddWall({ -13, 0 }, { 13, 6.4f }, 5.0f,
                      { .cladding = Cladding::Facade,
                        .texture  = { 0, 0, 2, 0.5f },
                        .sun      = 0.4f,
                        .sky      = 0.8f,
                        .glow     = { 0, 0.55f, LampLight } });
    AddFloor({ -13, 13 }, 6.4f, 1.5f, 6.0f, m_Roof);
    AddRail({ -13, 13 }, 6.4f, 1.6f, White);
    AddPeople({ -12, 12 }, 6.5f, 2.6f, 0.7f, 0.5f);
}

// A long white farmhouse with a thatched roof, low enough to see the landscape behind it.
void House::BuildGables()
{
    constexpr Span  Front{ -15, 15 };
    constexpr float Eaves = 7.3f, Depth = 2.4f;

    m_Masonry.AddBox({ 0, Eaves / 2, Depth + 3 }, { Front.to, Eaves / 2, 3 }, { .paint = m_Walls });
    AddTiledRoof(Front, { Depth - 0.3f, Eaves }, { Depth + 3, 9.1f }, 0.5f);
    for (int i = -5; i <= 5; ++i)
        AddShutters({ static_cast<float>(i) * 2.55f, 5.9f }, { 0.42f, 0.7f }, Depth, FromColor(m_Site.plan.home) * 0.7f);
    // The gables stand 0.2 in front of the roof's edge and start 0.4 below the eaves, so they
    // cover the white board there.
    AddCurvedGable({ 0, Eaves - 0.4f }, { 3.8f, 4.3f }, Depth - 0.5f);
    AddClock({ 0, 9.0f }, 0.9f, Depth - 0.6f);
    for (const float side : { -1.0f, 1.0f })
    {
        AddCurvedGable({ side * 12.4f, Eaves - 0.4f }, { 2.7f, 3.1f }, Depth - 0.5f);
        AddWindow({ side * 12.4f, 8.3f }, { 0.36f, 0.5f }, Depth - 0.5f);
        AddFlag({ side * 6.8f, 9.0f, Depth + 3 }, FromColor(side > 0 ? m_Site.plan.home : m_Site.plan.guests));
    }
}

// Five wooden houses side by side, each in another colour than its neighbours.
void House::BuildCottages()
{
    // The houses are 0.6 apart but each roof sticks out by 0.45, so neighbours overlap by 0.3. The
    // different eaves keep those edges at different heights. Only the middle house takes its
    // colours from the plan.
    AddCottage({ -15.6f, -10.2f }, 7.5f, FromHex(0x5CC4B4), FromHex(0xD9573A));
    AddCottage({ -9.6f, -4.0f }, 7.9f, FromHex(0xF2C94C), FromHex(0x2F62B0));
    AddCottage({ -3.4f, 3.4f }, 8.5f, m_Walls, m_Roof);
    AddCottage({ 4.0f, 9.6f }, 7.9f, FromHex(0x74AEE6), FromHex(0xE8A92E));
    AddCottage({ 10.2f, 15.6f }, 7.5f, FromHex(0xA5CF62), FromHex(0xB8405A));
    // The foot is sunk into the middle roof, whose top is at 11.37.
    AddFlag({ 0, 11.2f, 2.2f }, FromColor(m_Site.plan.guests));
}
}

// Each House sets the masonry's frame anew, and the last frame stays set afterwards. Whatever is
// added to the same masonry next needs its own SetPlace.
void BuildPavilions(Site& site)
{
    for (const PavilionPlan& plan : site.plan.pavilions)
    {
        House house(site, plan);
        // There is no default, so a kind without a case here would build nothing.
        switch (plan.kind)
        {
        case PavilionKind::Victorian: house.BuildVictorian(); break;
        case PavilionKind::Timber: house.BuildTimber(); break;
        case PavilionKind::Brick: house.BuildBrick(); break;
        case PavilionKind::Domes: house.BuildDomes(); break;
        case PavilionKind::Glass: house.BuildGlass(); break;
        case PavilionKind::Gables: house.BuildGables(); break;
        case PavilionKind::Cottages: house.BuildCottages(); break;
        }
    }
}
