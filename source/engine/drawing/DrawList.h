#pragma once

#include "engine/Math.h"
#include "engine/drawing/Geometry.h"

#include <memory>
#include <vector>

class Material;
class Mesh;

// A vertex of a flat shape that is created anew in each frame: marks, trails, sparks, glows.
struct SpriteVertex
{
    Vector3 place = Zero;
    Vector2 texture{ 0, 0 };
    Vector4 color{ 1 };  // premultiplied with its alpha
};

// Where a mesh is drawn.
struct DrawPose
{
    const Matrix4* toWorld   = nullptr;  // of a mesh without bones
    std::uint32_t  firstBone = 0;        // of a mesh with bones: see BonePoses
};

// Everything that a view draws, in the best order: by queue, then with as few changes of program and material as possible, and
// transparent things from far to near.
class DrawList
{
public:
    struct Item
    {
        const Geometry* geometry = nullptr;  // null: sprites
        const Material* material = nullptr;
        DrawPose        pose;
        std::uint32_t   first    = 0;  // index, or vertex of a sprite
        std::uint32_t   count    = 0;
        unsigned        features = 0;  // as Shader knows them
        float           distance = 0;
    };

    void Clear();
    void Add(const Item& item);
    void AddShadow(const Mesh& mesh, const DrawPose& pose);

    // Returns vertices to fill in, three per triangle. Valid until the next call.
    std::span<SpriteVertex> AddSprites(const Material& material, std::size_t vertexCount, float distance);
    // Adds a quad with the whole texture. The corners are in clockwise order.
    void AddSprite(const Material& material, const std::array<Vector3, 4>& corners, const Vector4& color, float distance);

    void Sort();

    std::size_t                      GetCount() const { return m_Order.size(); }
    const Item&                      Get(std::size_t index) const { return m_Items[m_Order[index].item]; }
    const std::vector<SpriteVertex>& GetSprites() const { return m_Sprites; }

private:
    struct Place
    {
        std::uint64_t key  = 0;
        std::uint32_t item = 0;
    };

    std::vector<Item>         m_Items;
    std::vector<Place>        m_Order;
    std::vector<SpriteVertex> m_Sprites;
    std::size_t               m_LastSprites = 0;  // the item to which the newest ones belong
};
