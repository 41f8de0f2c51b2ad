#pragma once

#include "baker/painting/Painting.h"
#include "engine/drawing/MeshData.h"

#include <array>
#include <optional>
#include <vector>

// The light on everything around the field. It never changes, so it is stored in the vertices.
struct SiteLight
{
    Vector3 toSun;
    Paint   sun, sky, ground;  // linear, may be brighter than 1
    bool    isNight;
};
const SiteLight& GetSiteLight(bool isNight);

// Each value has its own material.
enum class Cladding { Plain, Seats, Boards, Facade, Screen, Count };

struct Glow
{
    float                day = 0, night = 0;
    std::optional<Paint> paint{};  // the light's colour, if it differs from the wall's
};

struct Finish
{
    Paint     paint    = Paint(1);
    Cladding  cladding = Cladding::Plain;
    Rectangle texture{ 0, 0, 1, 1 };
    float     sun = 1, sky = 1;  // how much light gets there
    float     lamps = 1;         // how much floodlight gets there
    Glow      glow{};            // its own light
    Vector3   normal = Zero;     // Zero: the normal of the face

    std::optional<Vector3> middle{};  // for round objects: their middle, for smooth light around them
};

// A place at this angle and distance from the middle. For somebody who looks there, x is to the right and z away from him.
Vector3 AtTurn(float turnDegrees, float radius, float height);

// Builds the objects around a field from flat pieces.
class Masonry
{
public:
    // Sets the frame for everything that is added next: x is to the right of a viewer in the middle, z away from him.
    void SetPlace(float turnDegrees = 0, float radius = 0, float scale = 1);

    // The corners in the order seen from outside.
    void AddQuad(Vector3 lowerLeft, Vector3 lowerRight, Vector3 upperRight, Vector3 upperLeft, const Finish& finish);
    void AddTriangle(Vector3 left, Vector3 right, Vector3 top, const Finish& finish) { AddQuad(left, right, top, top, finish); }
    void AddWall(Vector2 lowerLeft, Vector2 upperRight, float depth, const Finish& finish);  // seen from the middle
    void AddBox(Vector3 center, Vector3 halfSize, const Finish& finish);                     // without a floor
    void AddBeam(Vector3 from, Vector3 to, float width, const Finish& finish);               // square, without ends

    // A wall or floor between two directions, along circles around the middle. Visible from the middle, or from above if it is
    // flat.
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
