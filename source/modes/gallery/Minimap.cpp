#include "modes/gallery/Minimap.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"

REFLECT(Minimap)
{
    FIELD(m_Target);
    FIELD(m_Dot);
    FIELD(m_Offset);
    FIELD(m_UnitsPerMetre);
}

void Minimap::OnFrame()
{
    const Vector3 place = m_Target.Get()->GetTransform().GetPosition();
    m_Dot.Get()->SetPosition((Vector2(place.x, place.z) - m_Offset) * m_UnitsPerMetre);
}
