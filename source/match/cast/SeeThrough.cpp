/*
 * Swaps the materials of a model for see-through copies, and remembers the shared originals in
 * m_Worn until Restore puts them back.
 */
#include "match/cast/SeeThrough.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/scenes/GameObject.h"

void SeeThrough::Apply(GameObject& model, float alpha)
{
    // Otherwise a second Apply would record the copies as originals.
    Restore();
    for (Drawable* drawable : model.GetAllBelow<Drawable>(true))
    {
        std::vector<std::shared_ptr<Material>> materials = drawable->GetSharedMaterials();
        m_Worn.push_back({ drawable, materials });
        // An empty slot, or a material that yields no copy, stays as it is.
        for (std::shared_ptr<Material>& material : materials)
            if (std::shared_ptr<Material> copy = material ? material->MakeSeeThrough(alpha) : nullptr)
                material = std::move(copy);
        drawable->SetSharedMaterials(std::move(materials));
    }
}

void SeeThrough::Restore()
{
    for (Worn& worn : std::exchange(m_Worn, {}))
        if (Drawable* drawable = worn.drawable.Get())
            drawable->SetSharedMaterials(std::move(worn.materials));
}
