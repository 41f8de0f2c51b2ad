#include "ui/widgets/KeyHint.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

REFLECT(KeyHint)
{
    FIELD(m_Key);
    FIELD(m_Pad);
    FIELD(m_Cap);
    FIELD(m_CapText);
}

void KeyHint::Refresh()
{
    const InputDevice  device  = Input::Get().GetLastDevice();
    const std::string& name    = device == InputDevice::Gamepad ? m_Pad : m_Key;
    const bool         isShown = device != InputDevice::Pointer && !name.empty();
    if (GameObject* cap = m_Cap.Get())
        cap->SetActive(isShown);
    if (Text* text = m_CapText.Get(); text && isShown)
        text->SetText(name);
}
