#pragma once

#include "engine/ui/PointerListeners.h"
#include "ui/widgets/ToggleStyles.h"

namespace KeltraLite::UI
{
// Stands on a graphic: its colours while the GraphicAnimator above it is on, and while it is off.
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

    std::vector<Handle<GameObject>> m_ActiveStateSwitchers;  // visible only while it is on
};

// Stands on a toggle and switches everything below it on and off, or on a button and does so while that is pressed.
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
