/*
 * Adds the big screens and the lamp towers to a site's masonry, one for each direction in the
 * plan's two lists. Both builders call SetPlace first, which turns the local axes so that x runs
 * across, y up and negative z towards the field, and then add their pieces in those axes. The
 * scene recipe calls GetScreenPlace too, so the side screen lies where the picture is built.
 */
#include "baker/ground/Site.h"

#include <algorithm>

namespace
{
constexpr float   TowerRadius = 146, TowerHeight = 40;
constexpr Vector2 HalfFace(7.4f, 3.7f);  // of a big screen

void AddBigScreen(Site& site, float turnDegrees)
{
    const Vector3 place  = GetScreenPlace(site.plan, turnDegrees);
    const float   middle = place.y;

    Masonry& masonry = site.masonry;
    masonry.SetPlace(turnDegrees, glm::length(Vector2(place.x, place.z)));
    // The case begins at z 0.7 - 0.6 = 0.1, so the picture at z 0 stays in front of it.
    masonry.AddBox({ 0, middle, 0.7f }, { HalfFace.x + 0.5f, HalfFace.y + 0.5f, 0.6f },
                   { .paint = Paint(0.14f, 0.15f, 0.18f) });
    for (const float side : { -5.4f, 5.4f })
        masonry.AddBox({ side, middle / 2, 0.7f }, { 0.3f, middle / 2, 0.3f }, { .paint = Paint(0.35f) });
    masonry.AddWall({ -HalfFace.x, middle - HalfFace.y }, { HalfFace.x, middle + HalfFace.y }, 0,
                    { .cladding = Cladding::Screen, .glow = { 1, 1 } });
}

void AddTower(Site& site, float turnDegrees)
{
    constexpr int     Braces = 8, LampsAcross = 8, LampsDown = 6;
    constexpr Vector2 HalfPanel(6.4f, 4.3f);
    constexpr float   Lean = 0.35f;  // of the panel, towards the field

    Masonry& masonry = site.masonry;
    masonry.SetPlace(turnDegrees, TowerRadius);
    const auto halfWidthAt = [](float height) { return Lerp(2.3f, 0.9f, height / TowerHeight); };
    for (const float side : { -1.0f, 1.0f })
        masonry.AddBeam({ side * halfWidthAt(0), 0, 0 }, { side * halfWidthAt(TowerHeight), TowerHeight, 0 }, 0.55f,
                        { .paint = Paint(0.80f, 0.82f, 0.85f) });
    // Each brace starts where the last one ended: the first goes from x 2.3 on the ground to x
    // -2.125 at 5 m, and the second crosses back from there.
    for (int i = 0; i < Braces; ++i)
    {
        const float from = TowerHeight / Braces * static_cast<float>(i), to = from + TowerHeight / Braces;
        const float side = i % 2 ? -1.0f : 1.0f;
        masonry.AddBeam({ side * halfWidthAt(from), from, 0 }, { -side * halfWidthAt(to), to, 0 }, 0.3f,
                        { .paint = Paint(0.75f) });
    }

    // These two stay perpendicular for any Lean, as the products -Lean and +Lean cancel out.
    const Vector3 up = glm::normalize(Vector3(0, 1, -Lean)), towardsField = glm::normalize(Vector3(0, -Lean, -1));
    const auto    at = [&](float x, float y, float forward) {
        return Vector3(x, TowerHeight + 3.6f, -1) + up * y + towardsField * forward;
    };
    const auto addPanel = [&](Vector2 center, Vector2 half, float forward, const Finish& finish) {
        masonry.AddQuad(at(center.x - half.x, center.y - half.y, forward), at(center.x + half.x, center.y - half.y, forward),
                        at(center.x + half.x, center.y + half.y, forward), at(center.x - half.x, center.y + half.y, forward),
                        finish);
    };
    addPanel({ 0, 0 }, HalfPanel, 0, { .paint = Paint(0.30f, 0.32f, 0.36f) });
    for (int row = 0; row < LampsDown; ++row)
        for (int column = 0; column < LampsAcross; ++column)
        {
            // Column 0 gives 0.0625, which becomes -0.875 and then x -5.43. With a half width of
            // 0.56 the lamp ends at -5.99, inside the panel's edge at -6.4.
            const Vector2 part((static_cast<float>(column) + 0.5f) / LampsAcross, (static_cast<float>(row) + 0.5f) / LampsDown);
            addPanel((part * 2.0f - 1.0f) * HalfPanel * 0.97f, { 0.56f, 0.50f }, 0.15f,
                     { .paint = Paint(0.92f, 0.96f, 1), .glow = { 0.45f, 1 } });
        }
}
}

// Returns the middle of the picture. A stand top at 10 m gives 10 + 3.7 + 0.8 = 14.5 m; one at 5 m
// gives only 9.5, so the minimum of 11.6 m holds.
Vector3 GetScreenPlace(const GroundPlan& plan, float turnDegrees)
{
    constexpr float     BehindBank = 108, AboveBank = 11.6f, AboveStand = 0.8f;
    const Masonry::Edge stand = GetStandTop(plan, turnDegrees);
    return AtTurn(turnDegrees, std::max(BehindBank, stand.radius + 0.5f),
                  std::max(AboveBank, stand.height + HalfFace.y + AboveStand));
}

void BuildEquipment(Site& site)
{
    for (const float turn : site.plan.screens)
        AddBigScreen(site, turn);
    for (const float turn : site.plan.towers)
        AddTower(site, turn);
}
