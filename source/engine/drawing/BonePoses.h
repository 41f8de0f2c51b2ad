#pragma once

#include "engine/Math.h"

#include <cstdint>
#include <vector>

// Where the bones of all skinned meshes are in this frame. They go to the graphics card once, for every view.
class BonePoses
{
public:
    BonePoses() = default;
    ~BonePoses();
    BonePoses(const BonePoses&)            = delete;
    BonePoses& operator=(const BonePoses&) = delete;

    void Clear() { m_Rows.clear(); }

    // Three rows of a matrix for each bone, to be filled in. Answers where they begin; GetRows leads there.
    std::uint32_t Add(std::size_t boneCount);
    Vector4*      GetRows(std::uint32_t first) { return &m_Rows[first]; }

    void Upload();
    void Use(std::uint32_t first) const;  // for the draws that follow

private:
    std::vector<Vector4> m_Rows;
    unsigned             m_Buffer = 0;
};
