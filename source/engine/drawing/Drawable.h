#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <memory>
#include <vector>

class BonePoses;
class DrawList;
class Material;
class Mesh;
struct DrawPose;
struct View;

// Anything that cameras see. It has materials by slots; an empty slot draws nothing.
class Drawable : public Component
{
    REFLECTED(Drawable);

public:
    std::size_t                                   GetMaterialCount() const { return m_Materials.size(); }
    const std::vector<std::shared_ptr<Material>>& GetSharedMaterials() const { return m_Materials; }
    void                                          SetSharedMaterials(std::vector<std::shared_ptr<Material>> materials);
    std::shared_ptr<Material>                     GetSharedMaterial(std::size_t slot = 0) const;
    void                                          SetSharedMaterial(std::shared_ptr<Material> material, std::size_t slot = 0);

    // This one's own, to be changed: a copy, made at the first call. None in an empty slot.
    Material* GetMaterial(std::size_t slot = 0);

    bool GetCastsShadow() const { return m_CastsShadow; }
    void SetCastsShadow(bool castsShadow) { m_CastsShadow = castsShadow; }

    // Whether it lies flat under everything, by its first material.
    bool GetIsGround() const;

    // The space in the world that it may fill.
    virtual Bounds GetBounds() const = 0;

    // For the renderer, once a frame, before any view is drawn.
    virtual void Prepare(BonePoses&) {}
    // Adds what this view shows of it. The bounds are in sight already.
    virtual void Collect(const View& view, DrawList& list) = 0;
    // Adds what throws its shadow. Materials don't matter there.
    virtual void CollectShadow(const View&, DrawList&) {}

protected:
    void OnEnable() override;
    void OnDisable() override;

    // The first one, for what can do without.
    const Material& GetMaterialOr(const Material& other) const;

    // For Collect: every part of a mesh with the material of its slot; slots beyond the parts draw all of it once more.
    void AddMesh(const View& view, DrawList& list, const Mesh& mesh, const DrawPose& pose, const Bounds& bounds,
                 bool hasDetail) const;

private:
    std::vector<std::shared_ptr<Material>> m_Materials;
    std::vector<bool>                      m_AreOwn;  // materials that nobody else has
    bool                                   m_CastsShadow    = true;
    bool                                   m_ReceivesShadow = true;
};
