/*
 * Describes each emblem by a formula for how far a place lies outside its edge, so that no
 * pictures are stored. DistanceToEmblem picks the formula; y points up and the centre is at zero.
 * Shapes are combined with std::min for a union and std::max for an intersection, and a negated
 * distance cuts a shape away.
 */
#include "baker/painting/Emblem.h"

#include "baker/painting/Painting.h"
#include "engine/reflection/Reflect.h"

#include <algorithm>
#include <cmath>

REFLECT_ENUM(Emblem, Ring, Star, Diamond, Bolt, Crescent, Sun, Leaf, Waves, Crown, Shield)

namespace
{
// The radius of the star's edge depends on the angle, between its points and its hollows.
float DistanceToStar(Vector2 place, int points, float hollow)
{
    const float sector = 2 * Pi / static_cast<float>(points);
    const float turn   = std::atan2(place.x, place.y);
    // Folds all points of the star onto half of one, so that a single straight edge is enough.
    // With 5 points a sector is 72 degrees, and `within` runs from 0 to 36.
    const float within = std::abs(turn - sector * std::round(turn / sector));
    const float radius = glm::length(place);

    const Vector2 folded(std::sin(within) * radius, std::cos(within) * radius);
    const Vector2 tip(0, 0.5f), valley = Vector2(std::sin(sector / 2), std::cos(sector / 2)) * hollow;
    const Vector2 edge = glm::normalize(valley - tip);
    // The part of the way from the tip that is perpendicular to the edge: positive outside,
    // negative towards the centre.
    return (folded.x - tip.x) * -edge.y + (folded.y - tip.y) * edge.x;
}

float DistanceToBolt(Vector2 place)
{
    const float upper = DistanceToLine(place, { 0.14f, 0.46f }, { -0.12f, 0.02f });
    const float step  = DistanceToLine(place, { -0.12f, 0.02f }, { 0.12f, 0.02f });
    const float lower = DistanceToLine(place, { 0.12f, 0.02f }, { -0.14f, -0.46f });
    return std::min({ upper, step, lower }) - 0.09f;
}
}

float DistanceToEmblem(Emblem emblem, Vector2 place)
{
    const float radius = glm::length(place);
    switch (emblem)
    {
    case Emblem::Ring: return std::abs(radius - 0.36f) - 0.12f;
    case Emblem::Star: return DistanceToStar(place, 5, 0.21f);
    // The sum grows about 1.8 times as fast as a real distance; 0.6 corrects this, so that soft
    // edges keep their width.
    case Emblem::Diamond: return (std::abs(place.x) * 1.5f + std::abs(place.y) - 0.48f) * 0.6f;
    case Emblem::Bolt: return DistanceToBolt(place);
    // A disc from which a smaller one, shifted to the upper right, is cut.
    case Emblem::Crescent: return std::max(radius - 0.46f, 0.38f - glm::length(place - Vector2(0.18f, 0.08f)));
    // The rays start at 0.27 and the disc ends at 0.22, which leaves a gap between them.
    case Emblem::Sun: return std::min(radius - 0.22f, std::max(DistanceToStar(place, 12, 0.30f), 0.27f - radius));
    case Emblem::Leaf: return std::max(glm::length(place - Vector2(0.35f, 0)), glm::length(place + Vector2(0.35f, 0))) - 0.58f;
    case Emblem::Waves:
        return std::max(DistanceToStripe(place.y + 0.05f * std::sin(place.x * 12), 3.2f) / 3.2f - 0.085f, radius - 0.48f);
    case Emblem::Crown:
        return std::max(DistanceToBox(place, { 0, 0 }, { 0.42f, 0.36f }),
                        place.y - 0.02f - 0.34f * std::abs(std::cos(place.x / 0.42f * Pi)));
    case Emblem::Shield:
        return std::max(std::abs(place.x) - 0.36f + std::max(0.0f, -place.y) * 0.55f, std::abs(place.y) - 0.46f);
    }
    // A value outside the enum counts as outside everywhere.
    return 1;
}
