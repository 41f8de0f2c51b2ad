/*
 * Prepares triangles for box queries through a Bullet bounding volume tree. The constructor
 * filters the index list, and if any triangle is left, it moves the data into a Tree and takes the
 * bounds from it. FindNear then walks that tree and gathers copies of the triangles in m_Found,
 * which the returned span refers to.
 */
#include "engine/physics/TriangleMesh.h"

#include "engine/physics/BulletVectors.h"

#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>

namespace
{

class Collector : public btTriangleCallback
{
public:
    explicit Collector(std::vector<Triangle>& found)
        : m_Found(found)
    {}

    void processTriangle(btVector3* corners, int, int) override
    {
        m_Found.push_back({ FromBullet(corners[0]), FromBullet(corners[1]), FromBullet(corners[2]) });
    }

private:
    std::vector<Triangle>& m_Found;
};
}

// Bullet keeps pointers to these arrays rather than copies, so the members must stay in this
// order: data, then the view of it, then the shape. There must be at least one vertex.
struct TriangleMesh::Tree
{
    Tree(std::vector<Vector3> meshVertices, std::vector<int> meshIndices)
        : vertices(std::move(meshVertices))
        , indices(std::move(meshIndices))
        , triangles(static_cast<int>(indices.size() / 3), indices.data(), 3 * sizeof(int), static_cast<int>(vertices.size()),
                    &vertices.front().x, sizeof(Vector3))
        , shape(&triangles, true)
    {}

    std::vector<Vector3>       vertices;
    std::vector<int>           indices;
    btTriangleIndexVertexArray triangles;
    btBvhTriangleMeshShape     shape;
};

TriangleMesh::TriangleMesh(std::vector<Vector3> vertices, std::span<const std::uint32_t> indices)
{
    std::vector<int> kept;
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
    {
        const std::span<const std::uint32_t> corners = indices.subspan(i, 3);
        // Must come before the corners are used to read vertices.
        if (std::ranges::any_of(corners, [&](std::uint32_t corner) { return corner >= vertices.size(); }))
            continue;
        const Vector3 first = vertices[corners[0]];
        // Three corners on a line, such as x = 0, 1 and 2, give a cross product of zero.
        if (glm::cross(vertices[corners[1]] - first, vertices[corners[2]] - first) != Zero)
            kept.insert(kept.end(), corners.begin(), corners.end());
    }
    if (kept.empty())
        return;

    m_Tree = std::make_unique<Tree>(std::move(vertices), std::move(kept));
    btVector3 low, high;
    m_Tree->shape.getAabb(btTransform::getIdentity(), low, high);
    m_Bounds = { FromBullet(low + high) * 0.5f, FromBullet(high - low) * 0.5f };
}

// Defined here because unique_ptr needs the complete Tree to delete it.
TriangleMesh::~TriangleMesh() = default;

std::span<const Triangle> TriangleMesh::FindNear(const Bounds& box) const
{
    m_Found.clear();
    if (m_Tree)
    {
        Collector collector(m_Found);
        m_Tree->shape.processAllTriangles(&collector, ToBullet(box.center - box.extents), ToBullet(box.center + box.extents));
    }
    return m_Found;
}
