#pragma once

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// x points right, y up, z forward: a left-handed world. Only projection matrices know about the screen.
using Vector2    = glm::vec2;
using Vector3    = glm::vec3;
using Vector4    = glm::vec4;
using Quaternion = glm::quat;
using Matrix4    = glm::mat4;

// The ball's path is computed in double precision.
using DoubleVector3 = glm::dvec3;

inline constexpr Vector3    Right{ 1, 0, 0 };
inline constexpr Vector3    Up{ 0, 1, 0 };
inline constexpr Vector3    Forward{ 0, 0, 1 };
inline constexpr Vector3    Zero{ 0, 0, 0 };
inline constexpr Quaternion NoRotation{ 1, 0, 0, 0 };  // w first

inline constexpr float Pi               = 3.14159265358979f;
inline constexpr float FullTurn         = 2 * Pi;
inline constexpr float QuarterTurn      = Pi / 2;
inline constexpr float RadiansPerDegree = Pi / 180.0f;
inline constexpr float DegreesPerRadian = 180.0f / Pi;

// Components from 0 to 1, in sRGB.
struct Color
{
    float red = 1, green = 1, blue = 1, alpha = 1;

    bool operator==(const Color&) const = default;
};

struct Rectangle
{
    float x = 0, y = 0, width = 0, height = 0;

    bool operator==(const Rectangle&) const = default;
    bool GetContains(Vector2 point) const
    {
        return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
    }
};

struct Ray
{
    Vector3 origin    = Zero;
    Vector3 direction = Forward;  // of length 1
};

struct Bounds
{
    Vector3 center  = Zero;
    Vector3 extents = Zero;  // half of the size
};

// Pitch looks down, yaw turns forward to the right, roll leans to the left; roll is applied first, yaw last.
Quaternion FromEulerDegrees(Vector3 pitchYawRoll);
Vector3    ToEulerDegrees(Quaternion rotation);

// The rotation that looks along a direction. No rotation for a direction without length.
Quaternion LookRotation(Vector3 direction, Vector3 up = Up);

// True if the distance is less than a hundredth of a millimetre.
bool GetIsSamePlace(Vector3 a, Vector3 b);
bool GetIsFinite(Vector3 vector);

Vector3 MoveTowards(Vector3 from, Vector3 to, float largestStep);
float   MoveTowards(float from, float to, float largestStep);
float   Clamp01(float value);
float   Lerp(float from, float to, float part);  // part is held within 0 and 1
Color   Lerp(const Color& from, const Color& to, float part);
