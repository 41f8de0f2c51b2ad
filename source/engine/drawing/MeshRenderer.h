#pragma once

#include "engine/drawing/Drawable.h"

class Mesh;

// Draws a mesh at its object's place, each part with the material of its slot. Additional slots draw the whole mesh again, for
// example as its shadow.
class MeshRenderer : public Drawable
{
    REFLECTED(MeshRenderer);

public:
    const std::shared_ptr<Mesh>& GetMesh() const { return m_Mesh; }
    void                         SetMesh(std::shared_ptr<Mesh> mesh) { m_Mesh = std::move(mesh); }

    Bounds GetBounds() const override;

protected:
    void Collect(const View& view, DrawList& list) override;
    void CollectShadow(const View& view, DrawList& list) override;

private:
    std::shared_ptr<Mesh> m_Mesh;
};
