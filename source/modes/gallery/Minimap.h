#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

class GameObject;
class UiRect;

// A plan of the halls, with a dot for the visitor. All halls fit on it, so it needn't follow the visitor.
class Minimap : public Component
{
    REFLECTED(Minimap);

protected:
    void OnFrame() override;

private:
    Handle<GameObject> m_Target;
    Handle<UiRect>     m_Dot;
    Vector2            m_Offset{ 0, 0 };  // the middle of the plan, in metres
    float              m_UnitsPerMetre = 10;
};
