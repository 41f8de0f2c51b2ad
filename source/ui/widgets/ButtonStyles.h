#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Ease.h"
#include "engine/ui/PointerListeners.h"

#include <string>
#include <string_view>

class Button;
class Graphic;

// Special effects for pressing cards, tabs and images. Put one on the object of a Button or Toggle; it finds children with the
// names of its fields, and ignores missing ones.
class ButtonStyle : public Component, public PressListener
{
    REFLECTED(ButtonStyle);

public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

protected:
    void OnCreate() override;

    virtual void OnButtonPressColorChange()   = 0;
    virtual void OnButtonReleaseColorChange() = 0;
    virtual void OnClicked() {}
    virtual void DoRestButton() {}  // restores the normal look

    bool GetIsLocked() const;
    void SetInteractable(bool isInteractable);
    void RestAfter(float seconds);  // in real time, also if the screen is hidden meanwhile
    void GrowPicture(float factor, float seconds);

    static void Paint(const Handle<Graphic>& graphic, std::string_view color);
    static void Show(const Handle<GameObject>& object, bool isShown);

    Handle<Graphic>    m_ImageCharacter;
    Handle<Graphic>    m_ImageFillGrey;
    Handle<Graphic>    m_TextName;
    Handle<GameObject> m_ImageSelectTab;  // a frame
    Handle<GameObject> m_SelectImage;
    Handle<GameObject> m_LockImage;   // if it is active, the button can't be pressed
    Handle<GameObject> m_PressShade;  // behind the picture, while a card with a player is pressed
    float              m_InitSize    = 1;
    float              m_WaitTime    = 0.2f;
    bool               m_ButtonReset = true;
};

// For a card with a player, which zooms in.
class ButtonCharacterStyle : public ButtonStyle
{
    REFLECTED(ButtonCharacterStyle);

public:
    ButtonCharacterStyle() { m_WaitTime = 2; }

protected:
    void OnButtonPressColorChange() override;
    void OnButtonReleaseColorChange() override;
    void OnClicked() override;
    void DoRestButton() override;

private:
    void PaintBack();
};

// The same for a toggle, which can be switched off again.
class ToggleCharacterStyle : public ButtonStyle
{
    REFLECTED(ToggleCharacterStyle);

public:
    ToggleCharacterStyle() { m_WaitTime = 0.45f; }

protected:
    void OnButtonPressColorChange() override;
    void OnButtonReleaseColorChange() override;
    void DoRestButton() override;

private:
    bool m_BResetTogle = false;
};

// For an icon that lights up and gets a frame.
class ButtonIconStyle : public ButtonStyle
{
    REFLECTED(ButtonIconStyle);

public:
    void ResetButton() { DoRestButton(); }

protected:
    void OnButtonPressColorChange() override;
    void OnButtonReleaseColorChange() override;
    void OnClicked() override;
    void DoRestButton() override;

private:
    void ShowCopy(bool isShown);

    std::string        m_InTextOnColor  = "#FFFFFF";
    std::string        m_InTextOffColor = "#D2D6E0";
    Handle<GameObject> m_ImageCharacterCopy;  // replaces the image while the button is pressed
    bool               m_ButtonDisable        = true;
    bool               m_SetButtonNormalState = false;
};

class ButtonTextStyle : public ButtonStyle
{
    REFLECTED(ButtonTextStyle);

protected:
    void OnButtonPressColorChange() override;
    void OnButtonReleaseColorChange() override { DoRestButton(); }
    void OnClicked() override;
    void DoRestButton() override;
};

class ButtonScaleAnimation : public ButtonStyle
{
    REFLECTED(ButtonScaleAnimation);

protected:
    void OnButtonPressColorChange() override;
    void OnButtonReleaseColorChange() override;

private:
    void PaintFace(std::string_view color);

    bool m_ColorChange = false;
};

// For a card that grows as a whole.
class ContentButton : public Component, public PressListener
{
    REFLECTED(ContentButton);

public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
};

// For the choice of controls in a match.
class ButtonGameControles : public ButtonStyle
{
    REFLECTED(ButtonGameControles);

protected:
    void OnButtonPressColorChange() override;
    void OnButtonReleaseColorChange() override;

private:
    Handle<Graphic> m_Text;
    Handle<Graphic> m_Icon;
    bool            m_BBatsmanControlsActive = false;
};

// Grows under the mouse pointer, or when its toggle is on.
class ButtonTweenAnimation : public Component, public HoverListener
{
    REFLECTED(ButtonTweenAnimation);

public:
    void OnValueChange(bool isOn);

    void OnPointerEnter(const PointerEvent& /*event*/) override { OnValueChange(true); }
    void OnPointerExit(const PointerEvent& /*event*/) override { OnValueChange(false); }

private:
    Ease  m_OnToggleEase         = Ease::InOutExpo;
    float m_OnToggleScaleValue   = 1.2f;
    float m_OnToggleTimeToScale  = 0.25f;
    Ease  m_OffToggleEase        = Ease::InOutExpo;
    float m_OffToggleScaleValue  = 1;
    float m_OffToggleTimeToScale = 0.154f;
};
