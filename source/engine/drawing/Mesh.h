#pragma once

#include "engine/drawing/Geometry.h"
#include "engine/drawing/MeshData.h"

#include <memory>
#include <span>

// Triangles that lie together and are drawn or left out together.
struct MeshSection
{
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
    Bounds        bounds;
};

// A model that can be drawn. Several renderers share one; a player with a name of his own on the shirt gets a copy.
// It goes to the GPU when it is first drawn, so one can be made on any thread.
class Mesh
{
public:
    explicit Mesh(MeshData data);
    Mesh(const Mesh&)            = delete;
    Mesh& operator=(const Mesh&) = delete;

    std::shared_ptr<Mesh> Copy() const { return std::make_shared<Mesh>(m_Data); }

    const MeshData&              GetData() const { return m_Data; }
    const Bounds&                GetBounds() const { return m_Bounds; }
    std::size_t                  GetSubMeshCount() const { return m_Data.subMeshes.size(); }
    std::span<const MeshSection> GetSections(std::size_t subMesh) const { return m_Sections[subMesh]; }
    bool                         GetIsSkinned() const { return !m_Data.bones.empty(); }
    std::size_t                  GetSkeleton() const { return m_Skeleton; }  // equal for meshes with equal bones

    // Picks other parts of the texture, for example other letters. False, and nothing changes, unless there is one
    // place for each vertex.
    bool SetTexturePlaces(std::span<const Vector2> places);

    // Its triangles on the GPU, brought up to date.
    const Geometry& GetGeometry() const;

private:
    void SplitIntoSections();

    MeshData                              m_Data;
    Bounds                                m_Bounds;
    std::size_t                           m_Skeleton = 0;
    std::vector<std::vector<MeshSection>> m_Sections;  // of each sub-mesh

    mutable Geometry m_Geometry;
    mutable bool     m_AreVerticesOld = true;
    mutable bool     m_AreIndicesOld  = true;
};
