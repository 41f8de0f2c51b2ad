#pragma once

#include "baker/painting/Painting.h"
#include "engine/drawing/MeshData.h"

#include <array>
#include <optional>
#include <vector>

// The light that falls on everything around the field; it never changes, so it is baked into the vertices.
struct SiteLight
{
    Vector3 toSun;
    Paint   sun, sky, ground;  // linear, may be brighter than 1
    bool    isNight;
};
const SiteLight& GetSiteLight(bool isNight);

// Each has a material of its own.
enum class Cladding { Plain, Seats, Boards, Facade, Screen, Count };

struct Glow
{
    float                day = 0, night = 0;
    std::optional<Paint> paint{};  // of its light, if it isn't the wall's
};

struct Finish
{
    Paint     paint    = Paint(1);
    Cladding  cladding = Cladding::Plain;
    Rectangle texture{ 0, 0, 1, 1 };
    float     sun = 1, sky = 1;  // how much light gets there
    float     lamps = 1;         // how much of the floodlight
    Glow      glow{};            // what shines by itself
    Vector3   normal = Zero;     // none: the wall's own

    std::optional<Vector3> middle{};  // of something round: light goes softly around it
};

// A place around the middle: x to the right of somebody who looks there, z away from him.
Vector3 AtTurn(float turnDegrees, float radius, float height);

// Builds what stands around a field out of flat pieces.
class Masonry
{
public:
    // Everything that follows stands in this frame: x to the right of who looks at it from the middle, z away.
    void SetPlace(float turnDegrees = 0, float radius = 0, float scale = 1);

    // Corners as they are seen from outside.
    void AddQuad(Vector3 lowerLeft, Vector3 lowerRight, Vector3 upperRight, Vector3 upperLeft, const Finish& finish);
    void AddTriangle(Vector3 left, Vector3 right, Vector3 top, const Finish& finish) { AddQuad(left, right, top, top, finish); }
    void AddWall(Vector2 lowerLeft, Vector2 upperRight, float depth, const Finish& finish);  // seen from the middle
    void AddBox(Vector3 center, Vector3 halfSize, const Finish& finish);                     // without a floor
    void AddBeam(Vector3 from, Vector3 to, float width, const Finish& finish);               // square, without ends

    // Between two directions, along circles around the middle; seen from the middle or, if it lies flat, from above.
    struct Edge
    {
        float radius, height;
    };
    void AddArc(float fromDegrees, float toDegrees, Edge low, Edge high, const Finish& finish);

    MeshData Build(const SiteLight& light) const;

private:
    struct Corner
    {
        Vector3 place, normal;
        Vector2 texture;
    };
    struct Piece
    {
        std::array<Corner, 4> corners;
        Finish                finish;
    };

    Matrix4            m_Place{ 1 };
    std::vector<Piece> m_Pieces;
};
