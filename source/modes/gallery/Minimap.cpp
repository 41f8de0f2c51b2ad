/*
 * Draws the gallery's exhibits and the visitor on a flat plan. The marks are made and placed once
 * at the start, while the dot's position and the marks' colours are renewed each frame.
 */
#include "modes/gallery/Minimap.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "modes/gallery/MuseumItems.h"
#include "modes/gallery/Showcase.h"

REFLECT(Minimap)
{
    FIELD(m_Target);
    FIELD(m_Dot);
    FIELD(m_Exhibits);
    FIELD(m_SampleMark);
    FIELD(m_Offset);
    FIELD(m_UnitsPerMetre);
}

namespace
{
const Color OwnedColor  = Color(1, 1, 1, 1);
const Color LockedColor = Color(0.05f, 0.08f, 0.12f, 0.7f);
}

void Minimap::OnStart()
{
    GameObject& sample = m_SampleMark.Get()->GetGameObject();
    for (MuseumClickableShowcase* exhibit : m_Exhibits.Get()->GetGameObject().GetAllBelow<MuseumClickableShowcase>(true))
    {
        // Clones go under the sample's own parent, so they share its coordinates.
        GameObject& mark = sample.Clone(sample.GetParent());
        mark.SetActive(true);
        UiRect::Of(mark).SetPosition(GetPlace(exhibit->GetGameObject()));
        m_Marks.push_back({ exhibit, mark.Get<Image>() });
    }
}

void Minimap::OnFrame()
{
    m_Dot.Get()->SetPosition(GetPlace(*m_Target.Get()));
    // Read again each frame, so a newly unlocked exhibit changes colour without a notification.
    for (const Mark& mark : m_Marks)
        mark.image.Get()->SetColor(mark.exhibit.Get()->GetIsLocked() ? LockedColor : OwnedColor);
}

// Drops the height and scales metres to units. With an offset of (5, 0) and 10 units a metre, x =
// 3 and z = -2 give (-20, -20).
Vector2 Minimap::GetPlace(const GameObject& object) const
{
    const Vector3 place = object.GetTransform().GetPosition();
    return (Vector2(place.x, place.z) - m_Offset) * m_UnitsPerMetre;
}
