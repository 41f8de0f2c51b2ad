/*
 * Turns pointer positions and key steps into a value between two limits, and shows it by moving
 * the anchors of a fill and a thumb. Both kinds of input go through SetValue, which rounds,
 * limits, redraws and informs the listeners; OnEnable only redraws, so a loaded value causes no
 * call.
 */
#include "engine/ui/Slider.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

namespace
{
constexpr float KeySteps = 20;  // key presses from end to end
}

void Slider::SetValue(float value)
{
    // Rounds before it limits; std::max keeps the bounds in order, which std::clamp requires. A
    // NaN passes through and is refused below.
    value = std::clamp(m_IsWhole ? std::round(value) : value, m_Lowest, std::max(m_Lowest, m_Highest));
    if (m_Value == value || std::isnan(value))
        return;
    m_Value = value;
    ShowValue();
    onChanged.Call(value);
}

bool Slider::Steer(Vector2 direction)
{
    if (direction.x == 0)
        return false;
    const float step = (m_Highest - m_Lowest) / KeySteps;
    // A range of 8 in whole numbers gives a step of 0.4, which rounds to 0, so at least 1 is
    // taken.
    SetValue(m_Value + direction.x * (m_IsWhole ? std::max(std::round(step), 1.0f) : step));
    return true;
}

void Slider::OnPointerDown(const PointerEvent& event)
{
    Follow(event.position);
}

void Slider::Follow(Vector2 pixel)
{
    if (!GetTakesInput())
        return;
    const Rectangle room  = GetRect().GetRectangle();
    const Vector3   place = GetTransform().ToLocal({ pixel, 0 });
    if (room.width > 0)
        SetValue(m_Lowest + (m_Highest - m_Lowest) * Clamp01((place.x - room.x) / room.width));
}

void Slider::OnEnable()
{
    Control::OnEnable();
    ShowValue();
}

void Slider::ShowValue()
{
    const float part = m_Highest > m_Lowest ? Clamp01((m_Value - m_Lowest) / (m_Highest - m_Lowest)) : 0;
    if (UiRect* fill = m_Fill.Get())
        fill->SetAnchors(fill->GetAnchorMin(), { part, fill->GetAnchorMax().y });
    if (UiRect* thumb = m_Thumb.Get())
        thumb->SetAnchors({ part, thumb->GetAnchorMin().y }, { part, thumb->GetAnchorMax().y });
}

REFLECT(Slider)
{
    Base<Control>();
    FIELD(m_Value);
    FIELD(m_Lowest);
    FIELD(m_Highest);
    FIELD(m_IsWhole);
    FIELD(m_Fill);
    FIELD(m_Thumb);
    FIELD(onChanged);
}
