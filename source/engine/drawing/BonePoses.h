#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

#include <cstdint>
#include <vector>

// Where the bones of all skinned meshes are in this frame. They go to the GPU once, for every view.
class BonePoses
{
public:
    BonePoses() = default;
    ~BonePoses();
    BonePoses(const BonePoses&)            = delete;
    BonePoses& operator=(const BonePoses&) = delete;

    void Clear();

    // All that a person wears hangs on the same bones, so one pose serves it all. None if there is no such pose yet.
    struct Pose
    {
        ObjectId      root;          // the object above the bones
        std::size_t   skeleton = 0;  // Mesh::GetSkeleton
        std::uint32_t first    = 0;
        Bounds        joints;  // the space around the bones' places
    };
    const Pose* Find(ObjectId root, std::size_t skeleton) const;
    void        Share(const Pose& pose) { m_Poses.push_back(pose); }

    const std::vector<Pose>& GetPoses() const { return m_Poses; }

    // Three rows of a matrix for each bone, to be filled in. Answers where they begin; GetRows leads there.
    std::uint32_t Add(std::size_t boneCount);
    Vector4*      GetRows(std::uint32_t first) { return &m_Rows[first]; }

    void Upload();
    void Use(std::uint32_t first) const;  // for the draws that follow

private:
    std::vector<Vector4> m_Rows;
    std::vector<Pose>    m_Poses;
    unsigned             m_Buffer = 0;
};
