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
void        SetWeights(MeshVertex& vertex, const BoneWeights& weights);  // the four strongest

// A finished piece of a model, with what each triangle is.
struct Sculpture
{
    MeshData             mesh;  // its bones are all of the skeleton, in order
    std::vector<Surface> surfaces;

    void Append(const Sculpture& other);
};

// Near and far models of one thing as they are drawn: with the bones that they need, which are the same for both.
struct MeshPair
{
    MeshData near, far;
};
MeshPair MakeMeshes(const Sculpture& near, const Sculpture& far);
MeshData MakeSkeletonMesh();  // bones alone

// A planned net of faces, drawn onto a shape until it fits: the way to clean edge loops and texture seams, which
// meshes computed from the shape alone don't have.
class Cage
{
public:
    struct Corner
    {
        Vector3     place  = Zero;
        Vector3     normal = Up;
        BoneWeights weights{};
        bool        isFixed = false;  // ShrinkOnto leaves it where it is
    };
    using Ring = std::vector<int>;  // corners in order, closed unless said otherwise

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

    // Texture places are parts of the surface's patch.
    void AddQuad(const std::array<int, 4>& corners, const std::array<Vector2, 4>& texture, Surface surface);
    void AddTriangle(const std::array<int, 3>& corners, const std::array<Vector2, 3>& texture, Surface surface);

    struct Band
    {
        Surface                   surface;
        float                     from = 0, to = 1;  // down the patch
        // Across the patch for each corner and the seam; even steps if it is empty.
        const std::vector<float>* across = nullptr;
    };
    void Bridge(const Ring& from, const Ring& to, const Band& band, const std::function<bool(int column)>& isHole = {});
    void Close(const Ring& ring, int tip, const Band& band);
    void AddSheet(const std::vector<Ring>& rows, Surface surface);  // rows are open and fill the whole patch

    void ShrinkOnto(const Shape& shape, int slides);  // then slides along it until the corners are evenly spread
    void TakeNormalsFrom(const Shape& shape);
    void ComputeNormals();
    void TurnNormalsAwayFrom(const std::function<Vector3(Vector3 place)>& inside);
    void SkinWith(const std::function<BoneWeights(Vector3 place)>& weightsOf);
    void SmoothWeights(int passes);
    void AddMirrored();  // the other arm, leg or ear, with the same texture

    // `body` casts soft shade into folds and corners; without one the piece is lit freely.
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
