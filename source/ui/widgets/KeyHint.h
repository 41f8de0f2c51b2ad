#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class Text;

// A label on a control with its key or gamepad button. Shown while the player uses that device. With a mouse the keys are
// shown, too, or he might never find them, until he switches the hints off.
class KeyHint : public Component
{
    REFLECTED(KeyHint);

protected:
    void OnEnable() override { Refresh(); }
    void OnFrame() override { Refresh(); }

private:
    void Refresh();

    std::string        m_Key;  // either may be empty
    std::string        m_Pad;
    bool               m_IsPrinted = false;  // both names stand on the device itself, so no language changes them
    Handle<GameObject> m_Cap;
    Handle<Text>       m_CapText;
};
