#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

// On the buttons to bat or bowl first: lights up under the mouse pointer.
class TossChoiceButton : public Component, public HoverListener
{
    REFLECTED(TossChoiceButton);

public:
    void OnPointerEnter(const PointerEvent& /*event*/) override { Paint(Color(1), m_BtnSelectedColor); }
    void OnPointerExit(const PointerEvent& /*event*/) override { Paint(m_TextDefaultColor, Color(1)); }

protected:
    // Also when it is hidden under the pointer, which then never leaves it.
    void OnEnable() override { Paint(m_TextDefaultColor, Color(1)); }

private:
    void Paint(const Color& text, const Color& button) const;

    Color m_TextDefaultColor{ 1 };
    Color m_BtnSelectedColor{ 1 };
};
