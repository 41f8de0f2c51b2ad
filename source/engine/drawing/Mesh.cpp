/*
 * Prepares a model for drawing. The constructor takes over the data, measures its bounds and
 * divides each sub-mesh into sections, reordering the indices by squares of the ground.
 * GetGeometry passes on vertices and indices at its first call, and later only what is marked as
 * old. SetTexturePlaces marks just the vertices, because bounds and sections don't depend on
 * texture coordinates.
 */
#include "engine/drawing/Mesh.h"

#include "engine/drawing/BoundsBuilder.h"
#include "engine/time/SlowFrames.h"

namespace
{
struct Triangle
{
    std::array<std::uint32_t, 3> corners;
    std::int64_t                 square = 0;  // the square of the ground to which a triangle belongs
};

// Hashes the paths and matrix bytes of the bones in their order. The same bones in another order,
// or a matrix that differs in its last bit, count as another skeleton.
std::size_t HashOf(const std::vector<MeshBone>& bones)
{
    std::string all;
    for (const MeshBone& bone : bones)
    {
        all += bone.path;
        all.append(reinterpret_cast<const char*>(&bone.toBone), sizeof(bone.toBone));
    }
    return std::hash<std::string>()(all);
}
}

Mesh::Mesh(MeshData data)
    : m_Data(std::move(data))
    , m_Skeleton(HashOf(m_Data.bones))
{
    // A model without parts becomes a single part with all indices, so there is at least one
    // sub-mesh to split and draw.
    if (m_Data.subMeshes.empty())
        m_Data.subMeshes.push_back({ 0, static_cast<std::uint32_t>(m_Data.indices.size()) });
    BoundsBuilder bounds;
    for (const MeshVertex& vertex : m_Data.vertices)
        bounds.Include(vertex.position);
    m_Bounds = bounds.Get();
    // Has to come last, because a part that isn't split takes m_Bounds as its own.
    SplitIntoSections();
}

void Mesh::SplitIntoSections()
{
    std::vector<Triangle> triangles;
    for (const SubMesh& part : m_Data.subMeshes)
    {
        std::vector<MeshSection>& sections = m_Sections.emplace_back();
        if (m_Data.sectionMetres <= 0)
        {
            sections.push_back({ part.firstIndex, part.indexCount, m_Bounds });
            continue;
        }

        triangles.clear();
        // A view into m_Data, so the sorted triangles are written back in place and stay within
        // their part.
        const std::span<std::uint32_t> indices(m_Data.indices.data() + part.firstIndex, part.indexCount);
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
        {
            Triangle triangle{ { indices[i], indices[i + 1], indices[i + 2] } };
            Vector3  middle = Zero;
            for (const std::uint32_t corner : triangle.corners)
                middle += m_Data.vertices[corner].position / 3.0f;
            // Rounds down, not towards zero: with squares of 10 metres, -5 belongs to column -1
            // and 5 to column 0. Otherwise the squares around zero would be twice as wide.
            const auto column = static_cast<std::int64_t>(std::floor(middle.x / m_Data.sectionMetres));
            const auto row    = static_cast<std::int64_t>(std::floor(middle.z / m_Data.sectionMetres));
            // Puts row and column into one number to sort by: row 2 and column -1 give 2 *
            // 4294967296 - 1 = 8589934591.
            triangle.square   = row * (std::int64_t{ 1 } << 32) + column;
            triangles.push_back(triangle);
        }
        // Stable, so that triangles of the same square keep their order from the model.
        std::stable_sort(triangles.begin(), triangles.end(),
                         [](const Triangle& a, const Triangle& b) { return a.square < b.square; });

        std::size_t next = 0;
        // Each turn makes a section from one run of equal squares, and next stops at the following
        // run. For the squares 3, 3, 7, the first section has 6 indices from 0, the second 3
        // indices from 6.
        for (std::size_t first = 0; first < triangles.size(); first = next)
        {
            // Measured from the corners, since a triangle belongs to the square of its middle and
            // can reach beyond it.
            BoundsBuilder bounds;
            for (next = first; next < triangles.size() && triangles[next].square == triangles[first].square; ++next)
                for (std::size_t corner = 0; corner < 3; ++corner)
                {
                    indices[next * 3 + corner] = triangles[next].corners[corner];
                    bounds.Include(m_Data.vertices[triangles[next].corners[corner]].position);
                }
            sections.push_back({ part.firstIndex + static_cast<std::uint32_t>(first * 3),
                                 static_cast<std::uint32_t>((next - first) * 3), bounds.Get() });
        }
    }
}

bool Mesh::SetTexturePlaces(std::span<const Vector2> places)
{
    if (places.size() != m_Data.vertices.size())
        return false;
    for (std::size_t i = 0; i < places.size(); ++i)
        m_Data.vertices[i].texture = places[i];
    m_AreVerticesOld = true;
    return true;
}

const Geometry& Mesh::GetGeometry() const
{
    const SlowFrames::Work work("mesh", "");
    if (m_AreVerticesOld)
        m_Geometry.SetVertices(std::span<const MeshVertex>(m_Data.vertices),
                               {
                                   VertexAttribute::Of(&MeshVertex::position),
                                   VertexAttribute::Of(&MeshVertex::normal),
                                   VertexAttribute::Of(&MeshVertex::texture),
                                   VertexAttribute::Of(&MeshVertex::color),
                                   VertexAttribute::Of(&MeshVertex::bones, VertexAttribute::Bytes::Whole),
                                   VertexAttribute::Of(&MeshVertex::weights),
                                   VertexAttribute::Of(&MeshVertex::surface),
                               },
                               Geometry::Use::Lasting);
    if (m_AreIndicesOld)
        m_Geometry.SetIndices(m_Data.indices, Geometry::Use::Lasting);
    m_AreVerticesOld = false;
    m_AreIndicesOld  = false;
    return m_Geometry;
}
