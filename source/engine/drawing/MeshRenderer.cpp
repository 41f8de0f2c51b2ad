#include "engine/drawing/MeshRenderer.h"

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/View.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"

namespace
{
constexpr float SmallestWall = 2;  // in metres, from its middle to a corner
}

REFLECT(MeshRenderer)
{
    Base<Drawable>();
    FIELD(m_Mesh);
}

Bounds MeshRenderer::GetBounds() const
{
    return m_Mesh ? TransformBounds(GetTransform().GetMatrix(), m_Mesh->GetBounds()) : Bounds{ GetTransform().GetPosition() };
}

void MeshRenderer::Collect(const View& view, DrawList& list)
{
    if (!m_Mesh)
        return;
    // In front of a crowd, walls needn't be detailed. Things that people hold still are.
    const Bounds bounds = GetBounds();
    const bool   isWall = glm::length(bounds.extents) > SmallestWall;
    AddMesh(view, list, *m_Mesh, { .toWorld = &GetTransform().GetMatrix() }, bounds,
            view.hasDetail && !(view.isCrowd && isWall));
}

void MeshRenderer::CollectShadow(const View&, DrawList& list)
{
    if (m_Mesh)
        list.AddShadow(*m_Mesh, { .toWorld = &GetTransform().GetMatrix() });
}
