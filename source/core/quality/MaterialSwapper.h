#pragma once

#include "engine/scenes/Component.h"

#include <memory>
#include <vector>

class Material;

// Gives a mesh plainer materials on weak devices, one for each slot.
class MaterialSwapper : public Component
{
    REFLECTED(MaterialSwapper);

protected:
    void OnStart() override;

private:
    std::vector<std::shared_ptr<Material>> m_PlainMaterials;
};
