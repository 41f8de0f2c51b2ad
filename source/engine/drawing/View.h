#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

#include <array>
#include <limits>
#include <span>

class SunShadows;

// Of something that is moved, turned and scaled.
Bounds TransformBounds(const Matrix4& matrix, const Bounds& bounds);

// What a camera, or the sun, looks at.
struct View
{
    Matrix4                   toScreen{ 1 };  // to OpenGL's cube from -1 to 1
    std::array<Vector4, 6>    planes{};       // of the space in sight: what is inside has a positive distance to each
    Vector3                   eye            = Zero;
    Vector3                   right          = Right;
    Vector3                   up             = Up;
    Vector3                   forward        = Forward;
    float                     pixelsPerMetre = 1;      // high, for what is one metre away
    bool                      isFlat         = false;  // the same from any distance
    bool                      hasDetail      = true;   // else everything is drawn as from far away
    // In a crowd only these people are drawn finely. They are named by the objects above their bones, as in BonePoses.
    bool                      isCrowd = false;
    std::span<const ObjectId> inDetail;
    // Only what is that far away is seen: see Camera::SetFocus.
    float                     fromMetres = 0;
    float                     toMetres   = std::numeric_limits<float>::max();
    unsigned                  layers     = ~0u;  // a bit for each layer that is seen
    const SunShadows*         shadows    = nullptr;
    bool                      hasShadows = false;  // drawn by the renderer, in whatever way

    void SetToScreen(const Matrix4& matrix);
    void SetReach(float metres);  // nothing beyond is in sight

    bool  GetSees(const Bounds& bounds) const;
    bool  GetIsInRange(const Bounds& bounds) const;
    float GetDistance(Vector3 place) const { return glm::length(place - eye); }
    float GetPixelsPerMetre(Vector3 place) const;  // of something that stands there
    float GetNotice(Vector3 place) const;          // how much something there catches the eye: near, and in the middle
    bool  GetHasDetail(ObjectId person) const;
};
