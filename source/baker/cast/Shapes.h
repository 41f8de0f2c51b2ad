#pragma once

#include "baker/Curves.h"
#include "engine/Math.h"

#include <functional>
#include <vector>

// A solid as a distance function: the distance from a place to the surface, negative inside. They can be combined into bodies
// and clothes.
using Shape = std::function<float(Vector3 place)>;

// Combines two solids. Where they are closer than `softness`, they join smoothly.
float Join(float first, float second, float softness);
float Carve(float solid, float hole, float softness);

float DistanceToBall(Vector3 place, Vector3 center, float radius);
float DistanceToEllipsoid(Vector3 place, Vector3 center, Vector3 radii);
float DistanceToCone(Vector3 place, Vector3 from, Vector3 to, float radiusFrom, float radiusTo);

Vector3 DirectionOut(const Shape& shape, Vector3 place);
Vector3 MoveOnto(const Shape& shape, Vector3 place, int steps = 6);

// The outline of a loft at one point of its axis: an oval whose front and back may differ.
struct LoftSection
{
    float along      = 0;
    float centerSide = 0, centerFront = 0;
    float halfWidth = 0, frontDepth = 0, backDepth = 0;
};

struct LoftAxes
{
    Vector3 origin  = Zero;
    Vector3 along   = Up;
    Vector3 side    = Right;
    Vector3 forward = Forward;
};

// A tube along a straight axis with a given outline at each point, for limbs, trunks, gloves and shoes.
class Loft
{
public:
    // Squareness 2 gives ovals, more gives rounded boxes.
    Loft(LoftAxes axes, std::vector<LoftSection> sections, float squareness = 2);

    float   GetDistance(Vector3 place) const;
    Vector3 GetPlace(float along, float angle) const;  // angle 0 is at the side, a quarter turn in front
    Vector3 GetPlaceOnAxis(float along) const { return m_Axes.origin + m_Axes.along * along; }
    float   GetAlong(Vector3 place) const { return glm::dot(place - m_Axes.origin, m_Axes.along); }
    float   GetEnd() const { return m_Sections.back().along; }

private:
    LoftSection GetSection(float along) const;

    LoftAxes                 m_Axes;
    std::vector<LoftSection> m_Sections;
    float                    m_Squareness;
};
