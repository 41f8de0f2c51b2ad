#pragma once

#include "engine/Math.h"

#include <array>
#include <cmath>
#include <string_view>

enum class Expression { Calm, Joy, Dismay, Shout, Talk };

// The texture of a face is "Textures/FaceMaps/", the name of the face, and one of these endings. By Expression.
inline constexpr std::array<std::string_view, 5> ExpressionEndings{ "", "_Joy", "_Dismay", "_Shout", "_Talk" };

// Clips animate the position of this object to show a mood: joy, dismay and how far the mouth is open, each from 0 to 1. So
// moods blend from clip to clip as bones do, and end with their clip.
inline constexpr std::string_view MoodObject = "Mood";

inline Expression GetExpression(Vector3 mood)
{
    constexpr float Felt = 0.35f, Talking = 0.14f, Shouting = 0.55f;

    const float joy = std::abs(mood.x), dismay = mood.y, mouth = mood.z;  // mirrored clips change the sign of x
    if (mouth > Shouting)
        return Expression::Shout;
    if (joy > Felt || dismay > Felt)
        return joy > dismay ? Expression::Joy : Expression::Dismay;
    return mouth > Talking ? Expression::Talk : Expression::Calm;
}
