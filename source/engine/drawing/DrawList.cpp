#include "engine/drawing/DrawList.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"

#include <bit>

namespace
{
constexpr int HighestQueue = 0xFFFF;

std::uint64_t FindKey(const DrawList::Item& item)
{
    if (!item.material)
        return 0;

    const int  queue = std::clamp(item.material->GetQueue(), 0, HighestQueue);
    const auto high  = static_cast<std::uint64_t>(queue) << 48;

    // Positive floats sort like their bits.
    if (queue >= FirstSortedQueue)
        return high | (0xFFFFFFFFu - std::bit_cast<std::uint32_t>(std::max(item.distance, 0.0f)));

    const auto shader   = static_cast<std::uint64_t>(item.material->GetShader().GetNumber()) & 0xFF;
    const auto material = reinterpret_cast<std::uintptr_t>(item.material) >> 4 & 0xFFFFFF;
    return high | shader << 40 | static_cast<std::uint64_t>(item.features & 0xFF) << 32 | material;
}
}

void DrawList::Clear()
{
    m_Items.clear();
    m_Order.clear();
    m_Sprites.clear();
}

void DrawList::Add(const Item& item)
{
    m_Items.push_back(item);
}

void DrawList::AddShadow(const Mesh& mesh, const DrawPose& pose)
{
    m_Items.push_back({ .geometry = &mesh.GetGeometry(),
                        .pose     = pose,
                        .count    = static_cast<std::uint32_t>(mesh.GetData().indices.size()),
                        .features = mesh.GetIsSkinned() ? ShaderFeature::Skinned : 0 });
}

std::span<SpriteVertex> DrawList::AddSprites(const Material& material, std::size_t vertexCount, float distance)
{
    const std::size_t first = m_Sprites.size();
    m_Sprites.resize(first + vertexCount);

    // Unsorted pieces are added to the last ones with the same material.
    const bool isSorted = material.GetQueue() >= FirstSortedQueue;
    if (!isSorted && m_LastSprites < m_Items.size() && m_Items[m_LastSprites].material == &material)
        m_Items[m_LastSprites].count += static_cast<std::uint32_t>(vertexCount);
    else
    {
        m_LastSprites = m_Items.size();
        Add({ .material = &material,
              .first    = static_cast<std::uint32_t>(first),
              .count    = static_cast<std::uint32_t>(vertexCount),
              .distance = distance });
    }
    return { &m_Sprites[first], vertexCount };
}

void DrawList::AddSprite(const Material& material, const std::array<Vector3, 4>& corners, const Vector4& color, float distance)
{
    constexpr std::array<Vector2, 4> Texture{ Vector2(0, 0), Vector2(1, 0), Vector2(1, 1), Vector2(0, 1) };
    const std::span<SpriteVertex>    vertices = AddSprites(material, 6, distance);
    std::size_t                      next     = 0;
    for (const std::size_t corner : { 0u, 1u, 2u, 0u, 2u, 3u })
        vertices[next++] = { corners[corner], Texture[corner], color };
}

void DrawList::Sort()
{
    m_Order.clear();
    for (std::uint32_t i = 0; i < m_Items.size(); ++i)
        m_Order.push_back({ FindKey(m_Items[i]), i });
    std::sort(m_Order.begin(), m_Order.end(),
              [](const Place& a, const Place& b) { return a.key != b.key ? a.key < b.key : a.item < b.item; });
}
