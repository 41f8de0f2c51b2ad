#pragma once

#include "engine/Math.h"
#include "engine/Object.h"

#include <cstdint>
#include <vector>

// The positions of all meshes' bones in this frame. They are sent to the GPU once, for all views.
class BonePoses
{
public:
    BonePoses() = default;
    ~BonePoses();
    BonePoses(const BonePoses&)            = delete;
    BonePoses& operator=(const BonePoses&) = delete;

    void Clear();

    // Finds the pose of a skeleton, which all parts of a person share. Null if it doesn't exist yet.
    struct Pose
    {
        ObjectId      root;          // the object above the bones
        std::size_t   skeleton = 0;  // Mesh::GetSkeleton
        std::uint32_t first    = 0;
        Bounds        joints;  // around the positions of the bones
    };
    const Pose* Find(ObjectId root, std::size_t skeleton) const;
    void        Share(const Pose& pose) { m_Poses.push_back(pose); }

    const std::vector<Pose>& GetPoses() const { return m_Poses; }

    // Adds a pose with three rows of a matrix for each bone, and returns its start. Fill it in through GetRows.
    std::uint32_t Add(std::size_t boneCount);
    Vector4*      GetRows(std::uint32_t first) { return &m_Rows[first]; }

    void Upload();
    void Use(std::uint32_t first) const;  // for the next draw calls

private:
    std::vector<Vector4> m_Rows;
    std::vector<Pose>    m_Poses;
    unsigned             m_Buffer = 0;
};
