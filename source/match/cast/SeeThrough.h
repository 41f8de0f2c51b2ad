#pragma once

#include "engine/Handle.h"

#include <memory>
#include <vector>

class Drawable;
class GameObject;
class Material;

// Makes a model see-through for a camera behind it, and remembers its materials. Change a model's kit only while it is solid.
class SeeThrough
{
public:
    static constexpr float UsualAlpha = 0.4f;

    // The model before it, if any, becomes solid again.
    void Apply(GameObject& model, float alpha = UsualAlpha);
    void Restore();
    bool GetIsApplied() const { return !m_Worn.empty(); }

private:
    struct Worn
    {
        Handle<Drawable>                       drawable;
        std::vector<std::shared_ptr<Material>> materials;
    };
    std::vector<Worn> m_Worn;
};
