#pragma once

#include "engine/Math.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

using Triangle = std::array<Vector3, 3>;

// A surface of triangles that finds those near a place quickly.
class TriangleMesh
{
public:
    // Three indices a triangle. Those that name no vertex, and triangles without an area, are left out.
    TriangleMesh(std::vector<Vector3> vertices, std::span<const std::uint32_t> indices);
    ~TriangleMesh();

    const Bounds& GetBounds() const { return m_Bounds; }

    // Every triangle that reaches into a box, and perhaps some beside it. Valid until the next call.
    std::span<const Triangle> FindNear(const Bounds& box) const;

private:
    struct Tree;

    std::unique_ptr<Tree>         m_Tree;  // none without triangles
    Bounds                        m_Bounds;
    mutable std::vector<Triangle> m_Found;
};
