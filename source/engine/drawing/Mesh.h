#pragma once

#include "engine/drawing/Geometry.h"
#include "engine/drawing/MeshData.h"

#include <memory>
#include <span>

// Neighbouring triangles that are drawn together, or left out together.
struct MeshSection
{
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
    Bounds        bounds;
};

// A model that can be drawn. Several renderers can share one; a player with a name on his shirt gets a copy. It is sent to the
// GPU when it is first drawn, so it can be created on any thread.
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

    // Changes the texture coordinates, for example to show other letters. False, without a change, unless there is one for each
    // vertex.
    bool SetTexturePlaces(std::span<const Vector2> places);

    // The triangles on the GPU, updated if necessary.
    const Geometry& GetGeometry() const;

private:
    void SplitIntoSections();

    MeshData                              m_Data;
    Bounds                                m_Bounds;
    std::size_t                           m_Skeleton = 0;
    std::vector<std::vector<MeshSection>> m_Sections;  // for each sub-mesh

    mutable Geometry m_Geometry;
    mutable bool     m_AreVerticesOld = true;
    mutable bool     m_AreIndicesOld  = true;
};
