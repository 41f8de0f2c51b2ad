#include "engine/drawing/Rehearsal.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/PictureEffects.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/drawing/shaders/Common.h"
#include "engine/scenes/GameObject.h"

#include <GLES3/gl3.h>
#include <set>

namespace
{
constexpr std::size_t Corners = 3;

MeshData MakeTriangle()
{
    MeshData triangle;
    triangle.vertices.resize(Corners);
    triangle.indices = { 0, 1, 2 };
    return triangle;
}

bool GetIsOfSprites(const Shader& shader)
{
    return shader.GetPlan().vertex == SpriteVertexText;
}
}

Rehearsal::Rehearsal()
    : m_Triangle(MakeTriangle())
{
    for (const Shader* shader : Shader::GetAll())
        if (GetIsOfSprites(*shader))
            m_Sprites.push_back(std::make_unique<Material>(shader->GetPlan().name, "Rehearsal"));
}

Rehearsal::~Rehearsal() = default;

void Rehearsal::DrawCanvas()
{
    constexpr std::array<CanvasVertex, Corners>  Triangle{};
    constexpr std::array<std::uint16_t, Corners> Indices{ 0, 1, 2 };
    m_Canvas.Clear();
    for (const Texture* picture : { static_cast<const Texture*>(nullptr), static_cast<const Texture*>(&m_Picture) })
    {
        m_Canvas.AddShape({ .texture = picture });
        m_Canvas.AddTriangles(Triangle, Indices, picture);
    }
    m_Canvas.AddGlyph({ .texture = &m_Letter });
    m_Canvas.Draw(Matrix4(0));
}

void Rehearsal::DrawModels(Painter& painter, const Lighting& lighting)
{
    if (m_Model)
        return;
    m_Model = std::make_unique<RenderTexture>(1, 1);

    const Material                             cloth("Lit", "Rehearsal");
    const Material                             letters("Lettering", "Rehearsal");
    constexpr unsigned                         CloseUp = ShaderFeature::CloseUp;
    const std::pair<const Material*, unsigned> ways[]  = { { &cloth, CloseUp },
                                                           { &cloth, CloseUp | ShaderFeature::Skinned },
                                                           { &letters, CloseUp | ShaderFeature::Skinned } };
    DrawList                                   list;
    for (const auto& [material, features] : ways)
        list.Add({ .geometry = &m_Triangle.GetGeometry(),
                   .material = material,
                   .pose     = { .toWorld = &m_Place },
                   .count    = Corners,
                   .features = features });
    list.Sort();

    painter.GetBonePoses().Add(1);
    painter.GetBonePoses().Upload();
    const DrawingTarget before = Device::Get().GetTarget();
    Device::Get().SetTarget(m_Model->GetTarget());
    painter.Begin({}, lighting, 0);
    painter.Draw(list);
    Device::Get().SetTarget(before);
}

void Rehearsal::DrawEffects()
{
    // Only draws one pixel, which is enough.
    glScissor(0, 0, 1, 1);
    glEnable(GL_SCISSOR_TEST);
    for (PictureEffect* effect : GameObject::FindAll<PictureEffect>(true))
        effect->Rehearse();
    glDisable(GL_SCISSOR_TEST);
}

void Rehearsal::FillList(DrawList& list, bool hasShadows, bool hasDetail)
{
    using Way = std::pair<const Material*, unsigned>;
    std::set<Way>  known;
    const unsigned shadowed = hasShadows ? ShaderFeature::Shadowed : 0;
    const unsigned closeUp  = hasDetail ? ShaderFeature::CloseUp : 0;
    const auto     add      = [&](const Material& material, unsigned features) {
        list.Add({ .geometry = &m_Triangle.GetGeometry(),
                            .material = &material,
                            .pose     = { .toWorld = &m_Place },
                            .count    = Corners,
                            .features = features });
    };
    m_SeeThrough.clear();
    for (const auto& sprite : m_Sprites)
        list.AddSprites(*sprite, Corners, 1);
    for (const Drawable* drawable : GameObject::FindAll<Drawable>(true))
    {
        const unsigned skinned = dynamic_cast<const SkinnedMeshRenderer*>(drawable) ? ShaderFeature::Skinned : 0;
        for (const std::shared_ptr<Material>& material : drawable->GetSharedMaterials())
        {
            if (!material || GetIsOfSprites(material->GetShader()))
                continue;
            // Only the ground has variants with and without shadows.
            const Shader& shader = material->GetShader();
            for (const unsigned way : { shadowed, shadowed | closeUp, 0u, closeUp })
            {
                const unsigned features = skinned | shader.KeepUsedFeatures(way);
                const bool     isSeen   = (way & shadowed) == shadowed || shader.GetPlan().isGround;
                if (!isSeen || !known.emplace(material.get(), features).second)
                    continue;
                add(*material, features);
                if (std::shared_ptr<Material> seeThrough = skinned ? material->MakeSeeThrough(1) : nullptr)
                    add(*m_SeeThrough.emplace_back(std::move(seeThrough)), features);
            }
        }
    }
}
