#pragma once

#include "engine/ui/PointerListeners.h"
#include "ui/widgets/ToggleStyles.h"

namespace KeltraLite::UI
{
// Beside a graphic: how it looks while the GraphicAnimator above it is on, and while it is off.
class ToggleGraphicColorGroup : public Component
{
    REFLECTED(ToggleGraphicColorGroup);

public:
    void SetState(bool isOn);

private:
    Color m_OnColor{ 1, 1, 1, 1 };
    Color m_OffColor{ 0.824f, 0.839f, 0.878f, 1 };
    float m_OnScale  = 1;
    float m_OffScale = 1;

    std::vector<Handle<GameObject>> m_ActiveStateSwitchers;  // seen only while it is on
};

// Beside a toggle, which turns everything below it on and off, or beside a button, which does so while it is pressed.
class GraphicAnimator : public ToggleFollower, public PressListener
{
    REFLECTED(GraphicAnimator);

public:
    void SetOn() { Show(true); }
    void SetOff() { Show(false); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void Show(bool isOn) override;
};
}
