#pragma once

#include "engine/drawing/PicturePass.h"
#include "engine/scenes/Component.h"

#include <memory>

class RenderTexture;

// Base class of effects that change each picture of the camera beside them, while they are enabled. The camera must fill its
// whole target. Several effects are applied in order.
class PictureEffect : public Component
{
public:
    void Rehearse();  // applies the effect to the current target, even while disabled: see Rehearsal.h

protected:
    void OnCreate() override;
    void OnDisable() override;

    virtual void UseProgram() const = 0;  // with all its values set

private:
    REFLECTED(PictureEffect);

    void OnPictureDrawn();
    void Change();

    std::shared_ptr<RenderTexture> m_Seen;
    PicturePass                    m_Pass;
};

class GrayscaleFX final : public PictureEffect
{
    REFLECTED(GrayscaleFX);

public:
    float GrayScaleAmount = 1;  // 0: in full colour
    float RedCorrection = 0.299f, GreenCorrection = 0.587f, BlueCorrection = 0.3f;

private:
    void UseProgram() const override;
};

// Shows brightness as heat: black and steel blue for cold, white for hot.
class ThermalVision final : public PictureEffect
{
    REFLECTED(ThermalVision);

public:
    float _ColorAmplification = 0.6f;
    float _RedCorrection = 1, _GreenCorrection = 1, _BlueCorrection = 1;

private:
    void UseProgram() const override;
};

// Darker towards the corners, as an old lens draws.
class Vignette final : public PictureEffect
{
    REFLECTED(Vignette);

public:
    float _falloff = 0.5f;

private:
    void UseProgram() const override;
};

// Changes hue, saturation and contrast. 0 means no change.
class ColorAdjustments final : public PictureEffect
{
    REFLECTED(ColorAdjustments);

public:
    float HueShift   = 0;  // degrees
    float Saturation = 0;  // -1: grey, 1: twice as colourful
    float Contrast   = 0;  // -1: none, 1: twice as much

private:
    void UseProgram() const override;
};
