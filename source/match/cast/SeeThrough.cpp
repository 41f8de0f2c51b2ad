#include "match/cast/SeeThrough.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/scenes/GameObject.h"

namespace
{
// Lettering and shadows stay as they are.
std::shared_ptr<Material> MakeSeeThroughCopy(const std::shared_ptr<Material>& material, float alpha)
{
    if (!material || material->GetShader().GetPlan().blending == Shader::Blending::Transparent)
        return material;
    auto  copy  = std::make_shared<Material>(*material);
    Color color = copy->GetColor("_BaseColor");
    color.alpha = alpha;
    copy->SetShader("SeeThrough");
    copy->SetColor("_BaseColor", color);
    return copy;
}
}

void SeeThrough::Apply(GameObject& model, float alpha)
{
    Restore();
    for (Drawable* drawable : model.GetAllBelow<Drawable>(true))
    {
        std::vector<std::shared_ptr<Material>> materials = drawable->GetSharedMaterials();
        m_Worn.push_back({ drawable, materials });
        for (std::shared_ptr<Material>& material : materials)
            material = MakeSeeThroughCopy(material, alpha);
        drawable->SetSharedMaterials(std::move(materials));
    }
}

void SeeThrough::Restore()
{
    for (Worn& worn : std::exchange(m_Worn, {}))
        if (Drawable* drawable = worn.drawable.Get())
            drawable->SetSharedMaterials(std::move(worn.materials));
}
