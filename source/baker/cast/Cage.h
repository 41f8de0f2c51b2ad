#pragma once

#include "baker/cast/Shapes.h"
#include "baker/cast/Skeleton.h"
#include "baker/cast/Surfaces.h"
#include "engine/drawing/MeshData.h"

#include <array>
#include <functional>
#include <vector>

using BoneWeights = std::array<float, BoneCount>;
BoneWeights OnlyOn(Bone bone);
void        SetWeights(MeshVertex& vertex, const BoneWeights& weights);  // uses the four strongest

// A finished part of a model, with the surface of each triangle.
struct Sculpture
{
    MeshData             mesh;  // its bones are all of the skeleton, in order
    std::vector<Surface> surfaces;

    void Append(const Sculpture& other);
};

// A near and a far model of the same part, for the game. Both have the same bones.
struct MeshPair
{
    MeshData near, far;
};
MeshPair MakeMeshes(const Sculpture& near, const Sculpture& far);
MeshData MakeSkeletonMesh();  // only the skeleton's bones

// A net of faces that is pulled onto a shape until it fits. This gives clean edges and texture seams, which a mesh computed
// from the shape alone lacks.
class Cage
{
public:
    struct Corner
    {
        Vector3     place  = Zero;
        Vector3     normal = Up;
        BoneWeights weights{};
        bool        isFixed = false;  // ShrinkOnto doesn't move it
    };
    using Ring = std::vector<int>;  // indices of corners, closed unless a function says otherwise

    std::vector<Corner> corners;

    int AddCorner(Vector3 place, bool isFixed = false);
    int AddCorner(Vector3 place, Vector3 normal, const BoneWeights& weights);

    template <class PlaceOf>  // Vector3 PlaceOf(int index)
    Ring AddRing(int count, PlaceOf placeOf, bool isFixed = false)
    {
        Ring ring;
        for (int i = 0; i < count; ++i)
            ring.push_back(AddCorner(placeOf(i), isFixed));
        return ring;
    }

    // `texture` is in parts of the surface's patch.
    void AddQuad(const std::array<int, 4>& corners, const std::array<Vector2, 4>& texture, Surface surface);
    void AddTriangle(const std::array<int, 3>& corners, const std::array<Vector2, 3>& texture, Surface surface);

    struct Band
    {
        Surface                   surface;
        float                     from = 0, to = 1;  // down the patch
        // Texture positions across the patch, for each corner and the seam; evenly spread if null.
        const std::vector<float>* across = nullptr;
    };
    void Bridge(const Ring& from, const Ring& to, const Band& band, const std::function<bool(int column)>& isHole = {});
    void Close(const Ring& ring, int tip, const Band& band);
    void AddSheet(const std::vector<Ring>& rows, Surface surface);  // rows are open, and fill the whole patch

    void ShrinkOnto(const Shape& shape, int slides);  // then moves the corners along the shape until they are evenly spread
    void TakeNormalsFrom(const Shape& shape);
    void ComputeNormals();
    void TurnNormalsAwayFrom(const std::function<Vector3(Vector3 place)>& inside);
    void SkinWith(const std::function<BoneWeights(Vector3 place)>& weightsOf);
    void SmoothWeights(int passes);
    void AddMirrored();  // adds the other arm, leg or ear, with the same texture

    // Folds and corners are darker where `body` is near; without a body they aren't.
    Sculpture Finish(const Shape& body = {}) const;

private:
    struct Face
    {
        std::array<int, 4>     corners;
        std::array<Vector2, 4> texture;
        int                    count;  // 3 or 4
        Surface                surface;
    };

    std::vector<std::vector<int>> GetNeighbours() const;
    Vector3                       GetFaceNormal(const Face& face) const;

    std::vector<Face> m_Faces;
};
