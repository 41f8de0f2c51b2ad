/*
 * Builds what surrounds the field of play: the rope, the advertising boards, the sight screens,
 * the walk in front of the stands and the dots of the inner circle. BuildBoundary adds them to the
 * masonry of the site, mostly as arcs around the middle of the field, where 0 and 180 degrees lie
 * behind the wickets. The white sight screens and the place mark are meshes of their own, with
 * their own masonry. Both kinds of screen share AddSightPanels, so they cover the same angles.
 */
#include "baker/ground/GroundPainter.h"
#include "baker/ground/Site.h"

#include <cmath>

namespace
{
// Of the sight screens
constexpr float HalfScreenDegrees = 4.7f, ScreenTop = 5.4f, ScreenRadius = BoardsRadius + 0.3f;

// Foam wedges, in turn white and in the host's colour. They are round, and darken the grass below them.
void AddRope(Site& site)
{
    // Each piece spans 2 degrees and each block of colour 6. That makes 60 blocks, an even number,
    // so white and the host's colour still alternate where the circle closes.
    constexpr int   Pieces = 180, PiecesOfOneColor = 3;
    constexpr float Step = 360.0f / Pieces, Height = 0.26f, HalfWidth = 0.19f;
    constexpr float ShadowWidth = 0.14f, AboveTurf = 0.012f;
    for (int i = 0; i < Pieces; ++i)
    {
        const float from = Step * static_cast<float>(i), to = from + Step;
        const Paint paint = i / PiecesOfOneColor % 2 ? Paint(0.96f) : FromColor(site.plan.home);
        // The shadow is a flat strip on the field's side of the rope, lifted slightly so that it
        // doesn't flicker against the turf.
        site.masonry.AddArc(from, to, { RopeRadius - ShadowWidth, AboveTurf }, { RopeRadius, AboveTurf },
                            { .paint = Paint(0.20f, 0.29f, 0.10f), .sun = 0.3f });
        // Three faces make the wedge look round: a steep, darker front up to 0.156 m, a bright
        // slope to the crest at 0.26 m, and a back that falls to the ground again.
        site.masonry.AddArc(from, to, { RopeRadius, 0 }, { RopeRadius + 0.3f * HalfWidth, 0.6f * Height },
                            { .paint = paint * 0.74f });
        site.masonry.AddArc(from, to, { RopeRadius + 0.3f * HalfWidth, 0.6f * Height }, { RopeRadius + HalfWidth, Height },
                            { .paint = paint });
        site.masonry.AddArc(from, to, { RopeRadius + HalfWidth, Height }, { RopeRadius + 2 * HalfWidth, 0 },
                            { .paint = paint * 0.9f });
    }
}

bool GetIsBehindWicket(float turnDegrees)
{
    constexpr float GapDegrees = 0.2f;
    // The remainder is the signed distance to the nearer of 0 and 180 degrees: 178 gives -2, which
    // is within 4.9, so it is behind a wicket.
    return std::abs(std::remainder(turnDegrees, 180.0f)) < HalfScreenDegrees + GapDegrees;
}

void AddBoards(Site& site)
{
    constexpr int   Boards = 88;
    constexpr float Step = 360.0f / Boards, Gap = 0.06f, Height = 1.1f, Lean = 0.24f;
    for (int i = 0; i < Boards; ++i)
    {
        const float from = Step * static_cast<float>(i), to = from + Step - Gap;
        // The middle of a board decides. Boards 0, 43, 44 and 87 are left out for the screens;
        // board 1 stays, because its middle is at about 6.1 degrees.
        if (GetIsBehindWicket((from + to) / 2))
            continue;
        // The row of the texture that this board shows, as a part of its height. Adding i /
        // BoardCount shifts the sequence by one after each BoardCount boards. Below, 0.001 is cut
        // from both edges of the row, so that the next brand doesn't show.
        const float brand = static_cast<float>((i * 5 + i / BoardCount) % BoardCount) / BoardCount;
        site.masonry.AddArc(from, to, { BoardsRadius, 0.04f }, { BoardsRadius + Lean, Height },
                            { .cladding = Cladding::Boards,
                              .texture  = { 0, brand + 0.001f, 1, 1.0f / BoardCount - 0.002f },
                              .glow     = { 0.55f, 0.95f } });
        site.masonry.AddArc(from, to, { BoardsRadius + Lean, Height }, { BoardsRadius + 2 * Lean, Height },
                            { .paint = Paint(0.3f) });
    }
}

void AddSightPanels(Masonry& masonry, float radius, Finish finish)
{
    constexpr int   Panels = 6;
    constexpr float Step = 2 * HalfScreenDegrees / Panels, Contrast = 0.014f;
    for (const float middle : { 0.0f, 180.0f })
        for (int i = 0; i < Panels; ++i)
        {
            const float from = middle - HalfScreenDegrees + Step * static_cast<float>(i);
            // The change adds up in the copy of the finish: panels are in turn 0.014 brighter and
            // as given. Panels must be even, so that the second screen starts with the same paint
            // as the first.
            finish.paint += i % 2 ? -Contrast : Contrast;
            masonry.AddArc(from, from + Step, { radius, 0.15f }, { radius, ScreenTop }, finish);
        }
}

// White and pink balls need a dark screen behind the bowler's arm. By day it has some light of its own, too: otherwise the one that
// faces away from the sun would look like a hole, as soon as a camera follows the ball there.
void AddSightScreens(Site& site)
{
    AddSightPanels(site.masonry, ScreenRadius, { .paint = Paint(0.125f, 0.147f, 0.168f), .lamps = 1.7f, .glow = { .day = 1 } });
    for (const float middle : { 0.0f, 180.0f })
        site.masonry.AddArc(middle - HalfScreenDegrees, middle + HalfScreenDegrees, { ScreenRadius, ScreenTop },
                            { ScreenRadius, ScreenTop + 0.2f }, { .paint = Paint(0.9f) });
}

void AddWalk(Site& site)
{
    constexpr float Step = 5;
    // The walk begins behind the foot of the boards and runs 2 m past StandsRadius, so its outer
    // edge isn't at the front of the stands.
    for (float from = 0; from < 360; from += Step)
        site.masonry.AddArc(from, from + Step, { BoardsRadius + 0.2f, 0.02f }, { StandsRadius + 2, 0.02f },
                            { .paint = Paint(0.48f, 0.50f, 0.48f), .sun = 0.8f, .sky = 0.9f });
}

void AddDot(Site& site, Vector2 place)
{
    constexpr float Radius = 0.10f, AboveTurf = 0.012f;
    constexpr int   Sides = 6;
    // The y of a place on the ground is z in the world.
    const Vector3   center(place.x, AboveTurf, place.y);
    for (int i = 0; i < Sides; ++i)
    {
        const float from = 360.0f / Sides * static_cast<float>(i), to = from + 360.0f / Sides;
        site.masonry.AddTriangle(center, center + AtTurn(to, Radius, 0), center + AtTurn(from, Radius, 0),
                                 { .paint = Paint(0.97f), .normal = Up });
    }
}

// Two half circles of 30 yards around the wickets, joined by straight lines.
void AddInnerCircle(Site& site)
{
    constexpr float Radius = 27.43f, WicketZ = 10.06f;
    constexpr int   DotsOfHalf = 18;
    for (const float end : { -1.0f, 1.0f })
    {
        // Both ends of the half circle count, so there are 19 dots, 10 degrees apart. The first
        // and last are level with the wicket, where the straight lines begin. Multiplying by `end`
        // mirrors the half for the other wicket.
        for (int i = 0; i <= DotsOfHalf; ++i)
        {
            const Vector3 place = AtTurn(180.0f * static_cast<float>(i) / DotsOfHalf - 90, Radius, 0);
            AddDot(site, { place.x, end * (WicketZ + place.z) });
        }
        // Here `end` chooses the side of the field. With the ends of the half circles at 10.06 m,
        // these dots continue the line in steps of 5.03 m.
        for (const float along : { -5.03f, 0.0f, 5.03f })
            AddDot(site, { end * Radius, along });
    }
}
}

void BuildBoundary(Site& site)
{
    // The pieces are measured from the middle of the field, so a place left by earlier masonry
    // must not apply to them.
    site.masonry.SetPlace();
    AddRope(site);
    AddBoards(site);
    AddSightScreens(site);
    AddWalk(site);
    AddInnerCircle(site);
}

MeshData MakeWhiteSightScreens()
{
    constexpr float BeforeDarkOnes = 0.2f;

    // One of them always faces away from the sun, so they get some light of their own, or it would look grey.
    Masonry sheets;
    // The smaller radius puts them on the field's side of the dark screens, which they hide from
    // there.
    AddSightPanels(sheets, ScreenRadius - BeforeDarkOnes, { .paint = Paint(0.95f, 0.95f, 0.93f), .glow = { .day = 1 } });
    return sheets.Build(GetSiteLight(false));
}

MeshData MakePlaceMark()
{
    constexpr float Step = 22.5f, White = 0.8f, Rim = 1, AboveTurf = 0.03f;
    constexpr Glow  ByDayAndNight{ 1, 1 };

    Masonry mark;
    // Sixteen sectors of a flat disc with a dark rim. The step of 22.5 has no rounding error as a
    // float, so the loop closes the circle exactly.
    for (float from = 0; from < 360; from += Step)
    {
        mark.AddTriangle(Up * AboveTurf, AtTurn(from + Step, White, AboveTurf), AtTurn(from, White, AboveTurf),
                         { .glow = ByDayAndNight });
        mark.AddArc(from, from + Step, { White, AboveTurf }, { Rim, AboveTurf },
                    { .paint = Paint(0.1f), .glow = ByDayAndNight });
    }
    return mark.Build(GetSiteLight(false));
}
