#include "ui/widgets/KeyHint.h"

#include "core/settings/Settings.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"

#include <algorithm>

REFLECT(KeyHint)
{
    FIELD(m_Key);
    FIELD(m_Pad);
    FIELD(m_Cap);
    FIELD(m_CapText);
}

namespace
{
// Whoever touches the screen has no keys at hand.
bool GetHasTouched()
{
    static bool s_HasTouched = false;
    s_HasTouched |= std::ranges::any_of(Input::Get().GetTouches(),
                                        [](const Touch& touch) { return touch.pointer != InputEvents::MousePointer; });
    return s_HasTouched;
}
}

void KeyHint::Refresh()
{
    const InputDevice  device  = Input::Get().GetLastDevice();
    const std::string& name    = device == InputDevice::Gamepad ? m_Pad : m_Key;
    const bool         isShown = !name.empty() && (device != InputDevice::Pointer ||
                                           (Settings::GetIsOn(Settings::Switch::Tutorial) && !GetHasTouched()));
    if (GameObject* cap = m_Cap.Get())
        cap->SetActive(isShown);
    if (Text* text = m_CapText.Get(); text && isShown)
        text->SetText(name);
}
