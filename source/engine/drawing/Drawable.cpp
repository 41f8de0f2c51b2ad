#include "engine/drawing/Drawable.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SunShadows.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"

namespace
{
// From this size on, fine details are visible: folds of cloth, single blades of grass.
constexpr float CloseUpPixelsPerMetre       = 94;
constexpr float CloseUpGroundPixelsPerMetre = 45;
}

REFLECT(Drawable)
{
    FIELD(m_Materials);
    FIELD(m_CastsShadow);
    FIELD(m_ReceivesShadow);
}

void Drawable::SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials)
{
    m_Materials = std::move(materials);
    m_AreOwn.clear();
}

std::shared_ptr<Material> Drawable::GetSharedMaterial(std::size_t slot) const
{
    return slot < m_Materials.size() ? m_Materials[slot] : nullptr;
}

void Drawable::SetSharedMaterial(std::shared_ptr<Material> material, std::size_t slot)
{
    if (slot >= m_Materials.size())
        m_Materials.resize(slot + 1);
    m_Materials[slot] = std::move(material);
    if (slot < m_AreOwn.size())
        m_AreOwn[slot] = false;
}

Material* Drawable::GetMaterial(std::size_t slot)
{
    if (slot >= m_Materials.size() || !m_Materials[slot])
        return nullptr;

    m_AreOwn.resize(m_Materials.size());
    if (!m_AreOwn[slot])
        m_Materials[slot] = std::make_shared<Material>(*m_Materials[slot]);
    m_AreOwn[slot] = true;
    return m_Materials[slot].get();
}

bool Drawable::GetIsGround() const
{
    return !m_Materials.empty() && m_Materials.front() && m_Materials.front()->GetShader().GetPlan().isGround;
}

const Material& Drawable::GetMaterialOr(const Material& other) const
{
    return !m_Materials.empty() && m_Materials.front() ? *m_Materials.front() : other;
}

void Drawable::AddMesh(const View& view, DrawList& list, const Mesh& mesh, const DrawPose& pose, const Bounds& bounds,
                       bool hasDetail) const
{
    DrawList::Item item{ .geometry = &mesh.GetGeometry(), .pose = pose, .distance = view.GetDistance(bounds.center) };
    if (mesh.GetIsSkinned())
        item.features |= ShaderFeature::Skinned;
    if (hasDetail && view.GetPixelsPerMetre(bounds.center) >= CloseUpPixelsPerMetre)
        item.features |= ShaderFeature::CloseUp;

    const bool isWhole    = mesh.GetData().sectionMetres <= 0;
    const auto addSection = [&](const MeshSection& section) {
        const Bounds place = isWhole ? bounds : TransformBounds(*pose.toWorld, section.bounds);
        if (!isWhole && !view.GetSees(place))
            return;
        // Objects that are drawn as a whole are small: for them, unnecessary shadow lookups cost less than another shader
        // program.
        const bool isShadowed = m_ReceivesShadow && view.shadows && (isWhole || view.shadows->GetReaches(place));
        unsigned   features   = (item.features & ~ShaderFeature::Shadowed) | (isShadowed ? ShaderFeature::Shadowed : 0);
        if (!isWhole && view.hasDetail && view.GetPixelsPerMetre(place.center) >= CloseUpGroundPixelsPerMetre)
            features |= ShaderFeature::CloseUp;
        features = item.material->GetShader().KeepUsedFeatures(features);
        // Neighbouring sections are drawn together.
        if (item.count > 0 && (item.features != features || item.first + item.count != section.firstIndex))
        {
            list.Add(item);
            item.count = 0;
        }
        if (item.count == 0)
            item.first = section.firstIndex;
        item.features = features;
        item.count += section.indexCount;
    };

    const std::size_t partCount = mesh.GetSubMeshCount();
    for (std::size_t slot = 0; slot < m_Materials.size(); ++slot)
    {
        item.material = m_Materials[slot].get();
        if (!item.material || (view.hasShadows && item.material->GetShader().GetPlan().isFlatShadow))
            continue;
        item.count = 0;
        for (std::size_t part = slot < partCount ? slot : 0; part < (slot < partCount ? slot + 1 : partCount); ++part)
            for (const MeshSection& section : mesh.GetSections(part))
                addSection(section);
        if (item.count > 0)
            list.Add(item);
    }
}

void Drawable::OnEnable()
{
    Renderer::Get().Enlist(*this);
}

void Drawable::OnDisable()
{
    Renderer::Get().Delist(*this);
}
