/*
 * Turns a model into bytes and back. WriteMesh and ReadMesh use the same order, with the bones
 * after the lists and the section width at the end, so a change to one needs the same change in
 * the other. ReadMesh gives up at the first part that can't be read, then has GetCanBeDrawn check
 * the indices and ranges on which Mesh relies without checks of its own.
 */
#include "engine/drawing/MeshFile.h"

#include "engine/files/ByteStream.h"

namespace
{
// Files that begin differently are refused. If the layout changes, this has to change too, or old
// files would be misread.
constexpr std::array<char, 8> Mark{ 'M', 'E', 'S', 'H', '0', '0', '0', '1' };

// Elements are stored as in memory, because all supported devices store numbers in the same way.
static_assert(std::is_trivially_copyable_v<MeshVertex> && sizeof(MeshVertex) == 48);

constexpr float SmallestSection = 0.1f;  // metres

bool GetCanBeDrawn(const MeshData& mesh)
{
    const auto isIndexGood = [&](std::uint32_t index) { return index < mesh.vertices.size(); };
    const auto isPartGood  = [&](const SubMesh& part) {
        // Subtracts instead of adding, because a sum of two 32-bit numbers can wrap around:
        // 4294967295 + 2 would be 1. Of 12 indices, a part from 9 may have 3, but not 4.
        return part.firstIndex <= mesh.indices.size() && part.indexCount <= mesh.indices.size() - part.firstIndex;
    };
    // Checks all four bones, even those with a weight of 0.
    const auto isVertexGood = [&](const MeshVertex& vertex) {
        return mesh.bones.empty() || std::all_of(vertex.bones.begin(), vertex.bones.end(),
                                                 [&](std::uint8_t bone) { return bone < mesh.bones.size(); });
    };
    // Also refuses a width that is not a number, because all these comparisons are then false.
    const bool isWidthGood = mesh.sectionMetres == 0 || (mesh.sectionMetres >= SmallestSection && mesh.sectionMetres < 1e6f);
    return isWidthGood && std::all_of(mesh.indices.begin(), mesh.indices.end(), isIndexGood) &&
           std::all_of(mesh.subMeshes.begin(), mesh.subMeshes.end(), isPartGood) &&
           std::all_of(mesh.vertices.begin(), mesh.vertices.end(), isVertexGood);
}
}

Bytes WriteMesh(const MeshData& mesh)
{
    ByteWriter writer;
    writer.Write(Mark);
    writer.WriteList(std::span<const MeshVertex>(mesh.vertices));
    writer.WriteList(std::span<const std::uint32_t>(mesh.indices));
    writer.WriteList(std::span<const SubMesh>(mesh.subMeshes));
    // Bones have paths of different lengths, so they are counted here and written one by one, not
    // as a block.
    writer.Write(static_cast<std::uint32_t>(mesh.bones.size()));
    for (const MeshBone& bone : mesh.bones)
    {
        writer.WriteList(std::span<const char>(bone.path));
        writer.Write(bone.toBone);
    }
    writer.Write(mesh.sectionMetres);
    return writer.Take();
}

std::optional<MeshData> ReadMesh(BytesView bytes)
{
    ByteReader          reader(bytes);
    std::array<char, 8> mark{};
    MeshData            mesh;
    std::uint32_t       boneCount = 0;
    if (!reader.Read(mark) || mark != Mark || !reader.ReadList(mesh.vertices) || !reader.ReadList(mesh.indices) ||
        !reader.ReadList(mesh.subMeshes) || !reader.Read(boneCount))
        return std::nullopt;

    // The list grows only with bones that were really read, so a damaged count ends at the first
    // failed read instead of reserving a huge amount of memory.
    for (std::uint32_t i = 0; i < boneCount; ++i)
    {
        MeshBone bone;
        if (!reader.ReadList(bone.path) || !reader.Read(bone.toBone))
            return std::nullopt;
        mesh.bones.push_back(std::move(bone));
    }
    // The check has to wait until everything is read, because vertices refer to bones that come
    // later in the file.
    if (!reader.Read(mesh.sectionMetres) || !GetCanBeDrawn(mesh))
        return std::nullopt;
    return mesh;
}
