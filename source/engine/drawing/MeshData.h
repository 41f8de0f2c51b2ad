#pragma once

#include "engine/Math.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

struct MeshVertex
{
    Vector3                     position = Zero;
    Vector3                     normal   = Up;
    Vector2                     texture{ 0, 0 };
    std::array<std::uint8_t, 4> color{ 255, 255, 255, 255 };
    std::array<std::uint8_t, 4> bones{};                  // indices into MeshData::bones
    std::array<std::uint8_t, 4> weights{};                // of 255 together; all 0: not skinned
    std::array<std::uint8_t, 4> surface{ 255, 0, 0, 0 };  // open to the sky, gloss, skin, free for the shader
};

struct MeshBone
{
    std::string path;         // from the model's root: "MainRoot/Root_J/Spine_J"
    Matrix4     toBone{ 1 };  // from the mesh's space at rest to the bone's
};

// Triangles of one material.
struct SubMesh
{
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
};

// A model as files and tools know it; Mesh is the same on the GPU. Triangles are clockwise from outside.
struct MeshData
{
    std::vector<MeshVertex>    vertices;
    std::vector<std::uint32_t> indices;
    std::vector<SubMesh>       subMeshes;
    std::vector<MeshBone>      bones;

    // For things as wide as a ground: the mesh is split into squares of this width, and only those in sight are drawn.
    // 0: it is drawn whole.
    float sectionMetres = 0;
};
