#include "presentation/cameras/Framing.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float DegreesInCircle = 360;

float GetTurn(float fromBearing, float toBearing)
{
    return std::remainder(toBearing - fromBearing, DegreesInCircle);
}

bool GetIsViewClear(Vector3 eye, Vector3 subject, std::span<const Vector3> people)
{
    constexpr float BoardsRadius = 86, BodyRadius = 0.9f;

    const Vector2 from(eye.x, eye.z), way = Vector2(subject.x, subject.z) - from;
    return glm::length(from) < BoardsRadius && std::ranges::none_of(
                                                   people,
                                                   [&](Vector3 person) {
                                                       const Vector2 place = Vector2(person.x, person.z) - from;
                                                       const float   part  = glm::dot(place, way) / glm::dot(way, way);
                                                       return part < 1 &&
                                                              glm::distance(place, way * std::max(part, 0.0f)) < BodyRadius;
                                                   });
}
}

Vector2 GetAim(Vector3 eye, Vector3 place)
{
    const Vector3 way = place - eye;
    return Vector2(std::atan2(way.x, way.z), std::atan2(way.y, std::hypot(way.x, way.z))) * DegreesPerRadian;
}

Quaternion GetRotationOfAim(Vector2 aim)
{
    return FromEulerDegrees({ -aim.y, aim.x, 0 });
}

Vector2 TurnAim(Vector2 from, Vector2 to, float part)
{
    return from + Vector2(GetTurn(from.x, to.x), to.y - from.y) * part;
}

Framing FramePlaces(Vector3 eye, std::span<const Vector3> places, float aspect)
{
    const Vector2 first = GetAim(eye, places.front());
    Vector2       least = first, most = first;
    for (const Vector3& place : places)
    {
        const Vector2 aim = TurnAim(first, GetAim(eye, place), 1);
        least             = glm::min(least, aim);
        most              = glm::max(most, aim);
    }
    return { (least + most) / 2.0f, std::max(most.y - least.y, (most.x - least.x) / aspect) };
}

Vector2 KeepInPicture(Vector2 wanted, Vector2 subject, float lens, float aspect)
{
    constexpr float Above = 0.28f, Below = 0.36f, Aside = 0.33f;  // of the picture's size, from its middle

    const float aside = Aside * lens * aspect;
    return { subject.x + std::clamp(GetTurn(subject.x, wanted.x), -aside, aside),
             std::clamp(wanted.y, subject.y - Above * lens, subject.y + Below * lens) };
}

Vector3 GetPlaceOfStandpoint(Vector3 subject, const Standpoint& standpoint)
{
    const float angle = standpoint.bearing * RadiansPerDegree;
    return { subject.x + std::sin(angle) * standpoint.distance, standpoint.height,
             subject.z + std::cos(angle) * standpoint.distance };
}

float FindClearBearing(Vector3 subject, Standpoint wanted, std::span<const Vector3> people)
{
    constexpr float StepDegrees = 12;

    for (float turn = 0; turn <= DegreesInCircle / 2; turn += StepDegrees)
        for (const float bearing : { wanted.bearing + turn, wanted.bearing - turn })
            if (GetIsViewClear(GetPlaceOfStandpoint(subject, { bearing, wanted.distance, wanted.height }), subject, people))
                return bearing;
    return wanted.bearing;
}
