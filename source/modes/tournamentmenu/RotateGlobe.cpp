/*
 * Draws a globe from flat discs: a glow, the sea, and a dot for land cells of a text map that face
 * the viewer. OnEnable puts the camera far away, and OnFrame eases rotation and distance towards
 * their targets and marks the graphic as changed until both are reached. Draw and FindOnGlobe
 * share GetPlace and GetZoom, so a marker placed with FindOnGlobe fits the dots. Targets are
 * camera angles that carry the offsets GreenwichTarget and CameraHeight, which FindOnGlobe has to
 * take out again.
 */
#include "modes/tournamentmenu/RotateGlobe.h"

#include "data/tables/Countries.h"
#include "engine/drawing/Canvas2D.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"

REFLECT(RotateGlobe)
{
    Base<Graphic>();
    FIELD(m_LandColor);
}

namespace
{
// The map of the land: one character for four degrees, from the north pole down and from the date line to the east.
constexpr std::string_view World[] = {
    // clang-format off
    "..........................................................................................",
    "..........................................................................................",
    "......................###...##########....................................................",
    "............................############............................####..................",
    "...............####...####....#########.......................####################........",
    "....####################.###....#####............#####..##################################",
    "...####################.........###....##......##########################################.",
    "....#################....##...................###.################################..###...",
    "............###########..#####..............#..#..##############################....#.....",
    ".............##################...........#.#.##################################..........",
    "..............###############...............###################################...........",
    "..............##############................####.###...########################.#.........",
    "..............############.................##...#.#.#########################.............",
    "...............###########.................#####....#######################.#..#..........",
    "................#########..................######.....#####################...............",
    ".................#####..#.................#################################...............",
    "..................###....................##################...############................",
    "...................##....#...............#############.####....###..####..................",
    ".....................##..................##############.##.....##....###...#..............",
    ".......................#.................###############........#.....##...#..............",
    ".........................#####............###############.................................",
    ".........................#######...............##########.............#..##...............",
    ".........................########..............#########................##.#..............",
    ".........................##########.............#######...............#.......###.........",
    ".........................###########............#######.................#.......##........",
    "..........................##########............#######.........................#.........",
    "...........................########.............#######.#...................#####.........",
    "...........................#######..............######..#.................########........",
    "...........................######................####.....................#########.......",
    "...........................######................####.....................#########.......",
    "...........................#####..................##......................###.#####.......",
    "...........................####.................................................###.....#.",
    "...........................##.............................................................",
    "...........................##..........................................................#..",
    "...........................#..............................................................",
    "...........................#..............................................................",
    "..........................................................................................",
    "..........................................................................................",
    "..........................................................................................",
    ".............................###......................########################............",
    "............................#######.........##############################################",
    ".......###################################################################################",
    "##########################################################################################",
    "##########################################################################################",
    "##########################################################################################",
    // clang-format on
};
// The 45 rows of 4 degrees make up the 180 from pole to pole. Another cell size needs a map with
// other dimensions.
constexpr float CellDegrees = 4;

// In radii of the globe. The limits must stay above 1, because GetZoom divides by distance squared
// minus 1. FirstDistance may lie outside them, since only the target is clamped.
constexpr float MinDistance = 2.2f, MaxDistance = 2.3f, FirstDistance = 1000;

// A target is the camera's position, east of Greenwich and a little above the place.
constexpr float GreenwichTarget = 0.26f, CameraHeight = 0.13f;

// By Nationality
constexpr Vector2 CountryTargets[] = {
    { -2.0787f, -0.528379f },    // Australia
    { 0.262976f, 0.731389f },    // England
    { -1.137311f, 0.226471f },   // India
    { -2.784462f, -0.80402f },   // New Zealand
    { -0.916893f, 0.375505f },   // Pakistan
    { -0.171311f, -0.540029f },  // South Africa
    { -1.148762f, -0.007646f },  // Sri Lanka
    { 1.512457f, 0.196612f },    // West Indies
    { -0.23451f, -0.351388f },   // Zimbabwe
    { -1.313956f, 0.252311f },   // Bangladesh
    { -0.901554f, 0.465641f },   // Afghanistan
    { 0.406694f, 0.74366f },     // Ireland
    { 0.350111f, 0.808597f },    // Scotland
    { -0.647389f, 0.577597f },   // the Emirates
    { 0.163029f, 0.666617f },    // the Netherlands
    { -1.693219f, 0.243107f },   // Hong Kong
    { -1.16799f, 0.304597f },    // Nepal
    { -0.66399f, 0.199597f },    // Oman
};

// A square whose corner radii are half its side comes out as a circle.
void AddDisc(Canvas2D& canvas, Vector2 center, float radius, const Color& top, const Color& bottom)
{
    CanvasShape disc;
    disc.place = { center.x - radius, center.y - radius, 2 * radius, 2 * radius };
    disc.radii.fill(radius);
    disc.SetVerticalFill(top, bottom);
    canvas.AddShape(disc);
}
}

// The nationality is used directly as an index, so CountryTargets must keep the order of that
// enumeration and needs an entry for each value that a home can have. The fallback 0.6 means
// longitude 0.26 - 0.6 = -0.34, about 19 degrees west, at 0.13 or 7 degrees north.
Vector2 GetCountryTarget(int team)
{
    const Country* home = Countries::Instance().FindHome(team);
    return home ? CountryTargets[static_cast<std::size_t>(home->nationality)] : Vector2(0.6f, 0);
}

// Only sets the goal; OnFrame does the turning. If it is called before the globe is enabled,
// OnEnable starts at this target and there is no turn.
void RotateGlobe::rotateGlobeTo(Vector2 target)
{
    m_Target = target;
}

void RotateGlobe::OnEnable()
{
    Graphic::OnEnable();
    // The globe faces its target from the start and only the distance is animated. At 1000 radii
    // GetZoom gives about 0.002, so the globe grows out of a point.
    m_Rotation       = m_Target;
    m_Distance       = FirstDistance;
    m_DistanceTarget = MaxDistance;
}

void RotateGlobe::OnFrame()
{
    constexpr float TurnPerSecond = 6, ComePerSecond = 18, DistancePerLine = 0.1f;

    const float seconds = Clock::Get().GetFrameSeconds();
    // Scrolling moves the target, and the distance follows below. One line is 0.1, which is the
    // whole way from 2.3 to 2.2.
    m_DistanceTarget =
        std::clamp(m_DistanceTarget - DistancePerLine * Input::Get().GetScrolledLines().y, MinDistance, MaxDistance);
    const Vector2 left = m_Target - m_Rotation;
    const float   far  = m_DistanceTarget - m_Distance;
    // Once both rests are tiny, the frame ends without MarkChanged, so a globe at rest asks for no
    // new drawing.
    if (glm::length(left) < 0.001f && std::abs(far) < 0.001f)
        return;
    // Each frame covers a share of what is left: at 60 frames a second, 6 / 60 = 0.1 of the angle
    // and 18 / 60 = 0.3 of the distance. The limit of 1 keeps a long frame from overshooting the
    // target.
    m_Rotation += left * std::min(TurnPerSecond * seconds, 1.0f);
    m_Distance += far * std::min(ComePerSecond * seconds, 1.0f);
    MarkChanged();
}

// The globe's size on the screen, compared to the nearest view.
float RotateGlobe::GetZoom() const
{
    // The outline of a unit sphere seen from distance d has a size in proportion to 1 / sqrt(d * d
    // - 1). The nearest view gives 1, and 2.3 gives sqrt(3.84 / 4.29), about 0.95. OnEnable must
    // have set the distance first, because 0 would put a negative number under the root.
    return std::sqrt((MinDistance * MinDistance - 1) / (m_Distance * m_Distance - 1));
}

// Returns the place across, up, and towards the viewer, in parts of the radius.
Vector3 RotateGlobe::GetPlace(float longitude, float latitude) const
{
    // Turn is the longitude counted from the one that faces the camera, and tilt is the latitude
    // in the middle of the view. A place that matches both comes out as { 0, 0, 1 }, the centre of
    // the disc.
    const float turn = longitude - (GreenwichTarget - m_Rotation.x), tilt = m_Rotation.y + CameraHeight;
    const float across = std::cos(latitude) * std::sin(turn), depth = std::cos(latitude) * std::cos(turn),
                up = std::sin(latitude);
    return { across, up * std::cos(tilt) - depth * std::sin(tilt), up * std::sin(tilt) + depth * std::cos(tilt) };
}

std::optional<Vector2> RotateGlobe::FindOnGlobe(Vector2 target) const
{
    // Turns the target back into longitude and latitude. The result is scaled by the zoom, so its
    // unit is the radius at the nearest view. The limit of 0.1 drops a marker slightly before Draw
    // drops the dots around it.
    const Vector3 place = GetPlace(GreenwichTarget - target.x, target.y + CameraHeight);
    return place.z < 0.1f ? std::nullopt : std::optional(Vector2(place.x, place.y) * GetZoom());
}

void RotateGlobe::Draw(Canvas2D& canvas, Vector2 size)
{
    constexpr Color Glow{ 0.455f, 0.89f, 0.949f, 0.16f }, Sea{ 0.09f, 0.33f, 0.45f, 1 }, Depth{ 0.04f, 0.14f, 0.24f, 1 };

    const Vector2 center = size / 2.0f;
    // The margin of 16 leaves room for the glow, which reaches 14 beyond the sea. At zoom 1 it
    // ends 2 units inside the shorter side.
    const float   radius = (std::min(size.x, size.y) / 2 - 16) * GetZoom();
    AddDisc(canvas, center, radius + 14, Glow, Glow);
    AddDisc(canvas, center, radius, Sea, Depth);
    for (std::size_t row = 0; row < std::size(World); ++row)
    {
        // Takes the middle of the cell: row 0 is 88 degrees north, row 22 the equator, row 44 is
        // 88 south. The poles themselves are never hit, so the cosine below doesn't reach 0.
        const float latitude = (90 - (static_cast<float>(row) + 0.5f) * CellDegrees) * Pi / 180;
        // The cosine is at most 1, so the step is at least 1 and the loop moves on. At 72 degrees
        // 1 / 0.309 gives 3, at 88 degrees it gives 28.
        const auto  step     = static_cast<std::size_t>(1 / std::cos(latitude));  // fewer dots near the poles
        for (std::size_t column = 0; column < World[row].size(); column += step)
        {
            if (World[row][column] != '#')
                continue;
            const float   longitude = ((static_cast<float>(column) + 0.5f) * CellDegrees - 180) * Pi / 180;
            const Vector3 place     = GetPlace(longitude, latitude);
            // Leaves out the far side, and the rim where dots would crowd together.
            if (place.z <= 0.03f)
                continue;
            Color land = m_LandColor;
            // Dots fade and shrink towards the rim: alpha is full at depth 1 and about 0.27 of
            // that near 0.03.
            land.alpha *= 0.25f + 0.75f * place.z;
            const float dot = radius * 0.026f * std::sqrt(std::max(std::cos(latitude), 0.3f)) * (0.55f + 0.45f * place.z);
            // GetPlace counts up as positive, while y on the canvas grows downwards.
            AddDisc(canvas, center + Vector2(place.x, -place.y) * radius, dot, land, land);
        }
    }
}
