/*
 * Chooses the name of a key or gamepad button for the device used last, and shows or hides the
 * label with it. Refresh runs on enabling and in every frame, so a change of device needs no
 * event.
 */
#include "ui/widgets/KeyHint.h"

#include "core/settings/Settings.h"
#include "engine/input/Input.h"
#include "engine/input/PadNames.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

REFLECT(KeyHint)
{
    FIELD(m_Key);
    FIELD(m_Pad);
    FIELD(m_IsPrinted);
    FIELD(m_Cap);
    FIELD(m_CapText);
}

void KeyHint::Refresh()
{
    const InputDevice device = Input::Get().GetLastDevice();
    const std::string name   = device == InputDevice::Gamepad ? GetNameOnPad(m_Pad) : m_Key;
    // Whoever touches the screen has no keys at hand.
    const bool        isShown = !name.empty() && (device != InputDevice::Pointer ||
                                           (Settings::GetIsOn(Settings::Switch::Tutorial) && !Input::Get().GetHasTouched()));
    if (GameObject* cap = m_Cap.Get())
        cap->SetActive(isShown);
    // A hidden label keeps its old text; it is set again in the frame that shows it.
    if (Text* text = m_CapText.Get(); text && isShown)
        m_IsPrinted ? text->SetPlainText(name) : text->SetText(name);
}
