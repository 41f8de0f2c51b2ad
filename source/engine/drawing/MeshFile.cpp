#include "engine/drawing/MeshFile.h"

#include <cstring>

namespace
{
constexpr std::array<char, 8> Mark{ 'M', 'E', 'S', 'H', '0', '0', '0', '1' };

// The bytes of an element are its file form: every device that we know keeps numbers like this.
static_assert(std::is_trivially_copyable_v<MeshVertex> && sizeof(MeshVertex) == 48);

constexpr float SmallestSection = 0.1f;  // metres

class Writer
{
public:
    template <class T>
    void Write(const T& value)
    {
        const auto* bytes = reinterpret_cast<const std::byte*>(&value);
        m_Bytes.insert(m_Bytes.end(), bytes, bytes + sizeof(T));
    }

    template <class T>
    void WriteList(std::span<const T> list)
    {
        Write(static_cast<std::uint32_t>(list.size()));
        const auto bytes = std::as_bytes(list);
        m_Bytes.insert(m_Bytes.end(), bytes.begin(), bytes.end());
    }

    Bytes Take() { return std::move(m_Bytes); }

private:
    Bytes m_Bytes;
};

class Reader
{
public:
    explicit Reader(BytesView bytes)
        : m_Bytes(bytes)
    {}

    template <class T>
    bool Read(T& value)
    {
        if (m_Bytes.size() < sizeof(T))
            return false;
        std::memcpy(&value, m_Bytes.data(), sizeof(T));
        m_Bytes = m_Bytes.subspan(sizeof(T));
        return true;
    }

    template <class List>
    bool ReadList(List& list)
    {
        constexpr std::size_t ElementSize = sizeof(typename List::value_type);
        std::uint32_t         count       = 0;
        if (!Read(count) || m_Bytes.size() / ElementSize < count)
            return false;
        list.resize(count);
        if (count > 0)
            std::memcpy(list.data(), m_Bytes.data(), count * ElementSize);
        m_Bytes = m_Bytes.subspan(count * ElementSize);
        return true;
    }

private:
    BytesView m_Bytes;
};

bool GetCanBeDrawn(const MeshData& mesh)
{
    const auto isIndexGood = [&](std::uint32_t index) { return index < mesh.vertices.size(); };
    const auto isPartGood  = [&](const SubMesh& part) {
        return part.firstIndex <= mesh.indices.size() && part.indexCount <= mesh.indices.size() - part.firstIndex;
    };
    const auto isVertexGood = [&](const MeshVertex& vertex) {
        return mesh.bones.empty() || std::all_of(vertex.bones.begin(), vertex.bones.end(),
                                                 [&](std::uint8_t bone) { return bone < mesh.bones.size(); });
    };
    const bool isWidthGood = mesh.sectionMetres == 0 || (mesh.sectionMetres >= SmallestSection && mesh.sectionMetres < 1e6f);
    return isWidthGood && std::all_of(mesh.indices.begin(), mesh.indices.end(), isIndexGood) &&
           std::all_of(mesh.subMeshes.begin(), mesh.subMeshes.end(), isPartGood) &&
           std::all_of(mesh.vertices.begin(), mesh.vertices.end(), isVertexGood);
}
}

Bytes WriteMesh(const MeshData& mesh)
{
    Writer writer;
    writer.Write(Mark);
    writer.WriteList(std::span<const MeshVertex>(mesh.vertices));
    writer.WriteList(std::span<const std::uint32_t>(mesh.indices));
    writer.WriteList(std::span<const SubMesh>(mesh.subMeshes));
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
    Reader              reader(bytes);
    std::array<char, 8> mark{};
    MeshData            mesh;
    std::uint32_t       boneCount = 0;
    if (!reader.Read(mark) || mark != Mark || !reader.ReadList(mesh.vertices) || !reader.ReadList(mesh.indices) ||
        !reader.ReadList(mesh.subMeshes) || !reader.Read(boneCount))
        return std::nullopt;

    for (std::uint32_t i = 0; i < boneCount; ++i)
    {
        MeshBone bone;
        if (!reader.ReadList(bone.path) || !reader.Read(bone.toBone))
            return std::nullopt;
        mesh.bones.push_back(std::move(bone));
    }
    if (!reader.Read(mesh.sectionMetres) || !GetCanBeDrawn(mesh))
        return std::nullopt;
    return mesh;
}
