/*
 * Tells listeners the index and id of this answer when its toggle goes on, and paints the image
 * black while it is pressed. The toggle is listened to only between OnEnable and OnDisable.
 */
#include "ui/widgets/OptionButton.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"

REFLECT(OptionButton)
{
    FIELD(index);
    FIELD(id);
}

void OptionButton::OnEnable()
{
    if (Toggle* toggle = GetComponent<Toggle>())
        toggle->onChanged.Add(this, &OptionButton::OnValueChanged);
}

void OptionButton::OnDisable()
{
    if (Toggle* toggle = GetComponent<Toggle>())
        toggle->onChanged.Remove(this, &OptionButton::OnValueChanged);
}

void OptionButton::OnValueChanged(bool isOn)
{
    // A toggle that goes off stays silent, so a change from one answer to another reports only the
    // new one.
    if (isOn)
        m_OnToggleSelected.Call(index, id);
}

void OptionButton::OnPointerDown(const PointerEvent& /*event*/)
{
    if (Image* image = GetComponent<Image>())
    {
        // Kept before the black goes on, for OnPointerUp to put back.
        m_Color = image->GetColor();
        image->SetColor({ 0, 0, 0, 1 });
    }
}

void OptionButton::OnPointerUp(const PointerEvent& /*event*/)
{
    if (Image* image = GetComponent<Image>())
        image->SetColor(m_Color);
}
