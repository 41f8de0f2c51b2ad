/*
 * Swaps a mesh's materials once, at the start, if the drawing quality is Low at that moment; a
 * later change of quality has no effect on it.
 */
#include "core/quality/MaterialSwapper.h"

#include "engine/Log.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Renderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(MaterialSwapper)
{
    FIELD(m_PlainMaterials);
}

void MaterialSwapper::OnStart()
{
    // Checked before the quality, so that a missing Drawable is reported on every device.
    Drawable* drawable = GetComponent<Drawable>();
    if (!drawable)
        return Log::Error(GetGameObject().GetName() + " Material sawpper needs a mesh renderer to swap");
    if (Renderer::Get().GetSettings().quality != DrawingQuality::Low)
        return;
    // The plain materials replace the others slot by slot, so a list of another length is refused
    // and the mesh keeps its materials.
    if (m_PlainMaterials.size() != drawable->GetMaterialCount())
        return Log::Error(GetGameObject().GetName() +
                          " Material Swapper material info count not equal to number of materials on Mesh renderer");
    drawable->SetSharedMaterials(m_PlainMaterials);
}
