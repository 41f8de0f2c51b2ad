#pragma once

#include "engine/Math.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

using Triangle = std::array<Vector3, 3>;

// A surface of triangles with a fast search for those near a place.
class TriangleMesh
{
public:
    // Three indices per triangle. Triangles with invalid indices or without an area are ignored.
    TriangleMesh(std::vector<Vector3> vertices, std::span<const std::uint32_t> indices);
    ~TriangleMesh();

    const Bounds& GetBounds() const { return m_Bounds; }

    // All triangles that reach into a box, and perhaps a few more. Valid until the next call.
    std::span<const Triangle> FindNear(const Bounds& box) const;

private:
    struct Tree;

    std::unique_ptr<Tree>         m_Tree;  // none without triangles
    Bounds                        m_Bounds;
    mutable std::vector<Triangle> m_Found;
};
