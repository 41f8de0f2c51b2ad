#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;

namespace Orvel::UI
{
// The setting for the batting controls: swipe or joystick.
class ControlPanelView : public Component
{
    REFLECTED(ControlPanelView);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void OnClickButton(int option);

    Handle<ChoiceRow> m_Schemes;  // swipe, then joystick
};
}
