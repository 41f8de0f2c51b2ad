#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Ease.h"
#include "engine/ui/PointerListeners.h"

#include <vector>

class Graphic;
class Image;

// Base class for effects that depend on the toggle on the same object.
class ToggleFollower : public Component
{
    REFLECTED(ToggleFollower);

protected:
    void OnEnable() override;
    void OnDisable() override;

    virtual void Show(bool isOn) = 0;

private:
    void OnChanged(bool isOn) { Show(isOn); }
};

// Colours the parts of a toggle with the palette of GraphicColorController. A button stays on once it was pressed.
class ToggleGraphicColorHandler : public ToggleFollower
{
    REFLECTED(ToggleGraphicColorHandler);

public:
    enum class Palette { Choice, BlueChoice, HeaderTab, Tab };

    void SetOn() { Show(true); }

protected:
    void OnEnable() override;
    void OnDisable() override;
    void Show(bool isOn) override;

private:
    using Graphics = std::vector<Handle<Graphic>>;

    Palette  m_Palette = Palette::Choice;
    Graphics m_Faces;        // in the palette's colours
    Graphics m_Labels;       // always white
    Graphics m_Borders;      // in the palette's border colour; hidden when off
    Graphics m_OnlyVisible;  // in their own colours; hidden when off

    // Each of these has its own colour in the next list.
    Graphics           m_Colored;
    std::vector<Color> m_OnToggleOn;
    std::vector<Color> m_OnToggleOff;

    Handle<Graphic> m_Outline;  // shown when on
};

// Fills a part of the toggle when it is switched on.
class ToggleFillAnimation : public ToggleFollower
{
    REFLECTED(ToggleFillAnimation);

protected:
    void Show(bool isOn) override;

private:
    Handle<Image> m_FillImage;
    Ease          m_OnToggleEase        = Ease::OutExpo;
    Ease          m_OffToggleEase       = Ease::InExpo;
    float         m_OnToggleFillValue   = 1;
    float         m_OffToggleFillValue  = 0;
    float         m_OnToggleTimeToFill  = 0.5f;
    float         m_OffToggleTimeToFill = 0.5f;
    float         m_OnToggleAnimDelay   = 0;
    float         m_OffToggleAnimDelay  = 0;
};

// Enlarges a part of the toggle when it is switched on.
class ToggleScaleAnimation : public ToggleFollower
{
    REFLECTED(ToggleScaleAnimation);

protected:
    void Show(bool isOn) override;

private:
    Handle<GameObject> m_TransformToScale;
    Ease               m_OnToggleEase         = Ease::InOutExpo;
    Ease               m_OffToggleEase        = Ease::InOutExpo;
    float              m_OnToggleScaleValue   = 1.5f;
    float              m_OffToggleScaleValue  = 1;
    float              m_OnToggleTimeToScale  = 0.25f;
    float              m_OffToggleTimeToScale = 0.25f;
    float              m_OnToggleAnimDelay    = 0;
    float              m_OffToggleAnimDelay   = 0;
};

// For a card that can be selected: its picture gets brighter, with a frame.
class ToggleButtonStyle : public ToggleFollower
{
    REFLECTED(ToggleButtonStyle);

protected:
    void Show(bool isOn) override;

private:
    Handle<GameObject> m_SelectImage;
    Handle<GameObject> m_BorderImage;
    Handle<Graphic>    m_ImageCharacter;
};

// Changes the colour of a part for good once the toggle was pressed.
class ToggleImageFillGreyEffect : public Component, public ClickListener
{
    REFLECTED(ToggleImageFillGreyEffect);

public:
    void OnClick(const PointerEvent& event) override;

private:
    Handle<Graphic> m_ImageFillGrey;
    Color           m_ButtonReleaseColor{ 1, 1, 1, 1 };
};

// Thumb up or down, for the player's opinion on another match.
class ThumbToggleAnimator : public Component
{
    REFLECTED(ThumbToggleAnimator);

public:
    void OnToggleChanged(bool isUp);
    void Show();
    void Hide();

private:
    Color m_OnColor{ 0.18f, 0.722f, 0.447f, 1 };
    Color m_OffColor{ 1, 0.541f, 0.478f, 1 };
};
