#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/time/Ease.h"
#include "engine/ui/PointerListeners.h"

#include <vector>

class Graphic;
class Image;

// What follows a toggle on the same object, from the moment it is seen.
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

// Paints what stands on a toggle from the palette of GraphicColorController. Of a button: once it was pressed it stays on.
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
    Graphics m_Borders;      // in the palette's border colour, and unseen when off
    Graphics m_OnlyVisible;  // in their own colours, and unseen when off

    // With colours for each, in the same order.
    Graphics           m_Colored;
    std::vector<Color> m_OnToggleOn;
    std::vector<Color> m_OnToggleOff;

    Handle<Graphic> m_Outline;  // drawn when on
};

// A part of it fills as it turns on.
class ToggleFillAnimation : public ToggleFollower
{
    REFLECTED(ToggleFillAnimation);

protected:
    void Show(bool isOn) override;

private:
    Handle<Image> m_FillImage;
    float         m_OnToggleFillValue   = 1;
    float         m_OffToggleFillValue  = 0;
    float         m_OnToggleTimeToFill  = 0.5f;
    float         m_OffToggleTimeToFill = 0.5f;
};

// A part of it grows as it turns on.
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
};

// A card to choose: its picture comes out of the dark, in a frame.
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

// Something on a toggle that keeps another colour once it was pressed.
class ToggleImageFillGreyEffect : public Component, public ClickListener
{
    REFLECTED(ToggleImageFillGreyEffect);

public:
    void OnClick(const PointerEvent& event) override;

private:
    Handle<Graphic> m_ImageFillGrey;
    Color           m_ButtonReleaseColor{ 1, 1, 1, 1 };
};

// A thumb up or down: what a player thinks of another match.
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
