#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class ChoiceRow;

namespace Orvel::UI
{
// Swipe or joystick for batting.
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
