#include "ui/widgets/ThumbStick.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/ui/UiRect.h"

REFLECT(ThumbStick)
{
    FIELD(m_AcrossAxis);
    FIELD(m_UpAxis);
    FIELD(m_Thumb);
    FIELD(m_Reach);
    FIELD(m_StaysForMouse);
}

void ThumbStick::OnPointerDown(const PointerEvent& event)
{
    if (m_IsHeld)
        return;
    m_IsHeld  = true;
    m_Pointer = event.pointer;
    Follow(event);
}

// A thumb that has stayed on the screen while the stick was hidden, such as between two balls, takes it again when it moves.
void ThumbStick::OnDrag(const PointerEvent& event)
{
    OnPointerDown(event);
    Follow(event);
}

void ThumbStick::OnPointerUp(const PointerEvent& event)
{
    if (event.pointer != m_Pointer)
        return;
    if (m_StaysForMouse && event.pointer == InputEvents::MousePointer)
        m_IsHeld = false;
    else
        Reset();
}

void ThumbStick::Reset()
{
    m_IsHeld = false;
    Write({ 0, 0 });
}

void ThumbStick::OnDisable()
{
    Reset();
}

void ThumbStick::Follow(const PointerEvent& event)
{
    if (!m_IsHeld || event.pointer != m_Pointer)
        return;
    const Vector2 way    = Vector2(GetTransform().ToLocal({ event.position, 0 })) / m_Reach;
    const float   length = glm::length(way);
    Write(length > 1 ? way / length : way);
}

void ThumbStick::Write(Vector2 value)
{
    Input::Get().SetAxis(m_AcrossAxis, value.x);
    Input::Get().SetAxis(m_UpAxis, value.y);
}

void ThumbStick::OnFrame()
{
    constexpr float Pushed = 0.5f;  // less may be a gamepad's inaccuracy

    // Keys and gamepads take over from where the mouse has left it.
    const Vector2 bound(Input::Get().GetBoundAxis(m_AcrossAxis), Input::Get().GetBoundAxis(m_UpAxis));
    if (!m_IsHeld && glm::length(bound) > Pushed)
        Reset();
    if (UiRect* thumb = m_Thumb.Get())
        thumb->SetPosition(Vector2(Input::Get().GetAxis(m_AcrossAxis), Input::Get().GetAxis(m_UpAxis)) * m_Reach);
}
