#pragma once

#include "engine/Math.h"

#include <array>
#include <cstdint>
#include <span>
#include <type_traits>

// One attribute of a vertex, as a shader receives it.
struct VertexAttribute
{
    enum class Bytes { Parts, Whole };  // Parts converts 0 to 255 into 0 to 1, Whole keeps the numbers

    std::size_t offset      = 0;
    int         count       = 0;
    bool        isRealValue = true;  // otherwise bytes
    Bytes       bytes       = Bytes::Parts;

    template <class Vertex, class Member>
    static VertexAttribute Of(Member Vertex::* member, Bytes bytes = Bytes::Parts)
    {
        using Value = std::remove_cvref_t<decltype(std::declval<Member&>()[0])>;
        alignas(Vertex) static const std::byte place[sizeof(Vertex)]{};
        const Member*                          value = &(reinterpret_cast<const Vertex*>(place)->*member);
        return { static_cast<std::size_t>(reinterpret_cast<const std::byte*>(value) - place), sizeof(Member) / sizeof(Value),
                 std::is_same_v<Value, float>, bytes };
    }
};

// Triangles on the GPU. Buffers are created when it is first filled. Without a GPU, it does nothing.
class Geometry
{
public:
    enum class Use { Lasting, OneFrame };

    Geometry() = default;
    ~Geometry();
    Geometry(const Geometry&)            = delete;
    Geometry& operator=(const Geometry&) = delete;

    // The attributes have the locations 0, 1, 2 ... in the shader. The first call fixes them.
    template <class Vertex>
    void SetVertices(std::span<const Vertex> vertices, std::initializer_list<VertexAttribute> attributes, Use use)
    {
        SetVertices(std::as_bytes(vertices), sizeof(Vertex), attributes, use);
    }
    void SetIndices(std::span<const std::uint32_t> indices, Use use);

    void Bind() const;
    void Draw(std::size_t firstIndex, std::size_t indexCount) const;  // after Bind
    void DrawVertices(std::size_t first, std::size_t count) const;    // without indices; after Bind

private:
    void SetVertices(std::span<const std::byte> bytes, std::size_t stride, std::initializer_list<VertexAttribute> attributes,
                     Use use);

    unsigned m_VertexArray  = 0;
    unsigned m_VertexBuffer = 0;
    unsigned m_IndexBuffer  = 0;
};
