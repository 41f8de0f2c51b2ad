#pragma once

#include "engine/scenes/Component.h"

#include <memory>
#include <vector>

class Material;

// Replaces the materials of a mesh with simpler ones on weak devices, one for each slot.
class MaterialSwapper : public Component
{
    REFLECTED(MaterialSwapper);

protected:
    void OnStart() override;

private:
    std::vector<std::shared_ptr<Material>> m_PlainMaterials;
};
