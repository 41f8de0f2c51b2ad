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
    std::array<std::uint8_t, 4> surface{ 255, 0, 0, 0 };  // sky light, gloss, skin, free for the shader
};

struct MeshBone
{
    std::string path;         // from the model's root: "MainRoot/Root_J/Spine_J"
    Matrix4     toBone{ 1 };  // from the mesh at rest to the bone
};

// Triangles of one material.
struct SubMesh
{
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
};

// A model for files and tools; Mesh is its version for the GPU. Triangles are clockwise from outside.
struct MeshData
{
    std::vector<MeshVertex>    vertices;
    std::vector<std::uint32_t> indices;
    std::vector<SubMesh>       subMeshes;
    std::vector<MeshBone>      bones;

    // For large meshes such as the ground: splits the mesh into squares of this width, so that only visible ones are drawn. 0:
    // no splitting.
    float sectionMetres = 0;
};
