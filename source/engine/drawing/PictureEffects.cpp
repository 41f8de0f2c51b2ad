/*
 * Changes the finished picture of a camera. PictureEffect listens to the camera beside it; after
 * each picture, Change copies the target into a texture and draws that back over the target
 * through a program. The derived classes only supply this program and its values in UseProgram.
 * Their shader texts are appended to the common head of PicturePass, which declares `picture`,
 * `vTexture` and `result`.
 */
#include "engine/drawing/PictureEffects.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/reflection/Reflect.h"

#include <GLES3/gl3.h>

REFLECT(PictureEffect)
{}

REFLECT(GrayscaleFX)
{
    Base<PictureEffect>();
    FIELD(GrayScaleAmount);
    FIELD(RedCorrection);
    FIELD(GreenCorrection);
    FIELD(BlueCorrection);
}

REFLECT(ThermalVision)
{
    Base<PictureEffect>();
    FIELD(_ColorAmplification);
    FIELD(_RedCorrection);
    FIELD(_GreenCorrection);
    FIELD(_BlueCorrection);
}

REFLECT(Vignette)
{
    Base<PictureEffect>();
    FIELD(_falloff);
}

REFLECT(ColorAdjustments)
{
    Base<PictureEffect>();
    FIELD(HueShift);
    FIELD(Saturation);
    FIELD(Contrast);
}

void PictureEffect::OnCreate()
{
    // Without a camera beside it, the effect changes nothing by itself. It listens from its
    // creation on, so OnPictureDrawn has to check whether it is enabled.
    if (Camera* camera = GetComponent<Camera>())
        camera->onAfterDraw.Add(this, &PictureEffect::OnPictureDrawn);
}

void PictureEffect::OnDisable()
{
    // Frees a texture as large as the picture. Change makes a new one when needed.
    m_Seen.reset();
}

void PictureEffect::Rehearse()
{
    Change();
    // A disabled effect gets no further OnDisable that would free the copy.
    if (!GetIsActiveAndEnabled())
        m_Seen.reset();
}

void PictureEffect::OnPictureDrawn()
{
    if (GetIsActiveAndEnabled() && Device::Get().GetCanDraw())
        Change();
}

void PictureEffect::Change()
{
    Device&             device = Device::Get();
    const DrawingTarget target = device.GetTarget();
    // The copy has to match the target exactly, so a new size needs a new texture.
    if (!m_Seen || m_Seen->GetWidth() != target.width || m_Seen->GetHeight() != target.height)
        m_Seen = std::make_shared<RenderTexture>(target.width, target.height);
    const unsigned seen = m_Seen->GetTarget().frameId;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target.frameId);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, seen);
    // A shader can't read the picture it is drawing to, hence the copy. If the target has several
    // samples per pixel, this also merges them, for which both rectangles must be the same.
    glBlitFramebuffer(0, 0, target.width, target.height, 0, 0, target.width, target.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // The drawing framebuffer is still the copy; the result must go back to the target.
    device.SetTarget(target);
    // Must come before the pass, which binds a triangle and a texture but no program.
    UseProgram();
    m_Pass.Draw(m_Seen->GetCardId());
}

void GrayscaleFX::UseProgram() const
{
    // The weights aren't divided by their sum, so they also set the brightness: if they add up to
    // 0.8, white becomes a grey of 0.8 at the full amount.
    Program& program = PicturePass::GetProgram("GrayscaleFX", R"(
uniform float _LuminosityAmount;
uniform vec3  _Weights;

void main()
{
    vec3 color = texture(picture, vTexture).rgb;
    result     = vec4(mix(color, vec3(dot(color, _Weights)), _LuminosityAmount), 1.0);
}
)");
    program.Use();
    program.Set("_LuminosityAmount", GrayScaleAmount);
    program.Set("_Weights", Vector3(RedCorrection, GreenCorrection, BlueCorrection));
}

void ThermalVision::UseProgram() const
{
    // With the default values, heat is the average of the channels. The ramp from black to steel
    // blue ends at 0.55 and the one to white starts at 0.45, so they overlap without a visible
    // edge.
    Program& program = PicturePass::GetProgram("ThermalVision", R"(
uniform float _ColorAmplification;
uniform vec3  _Weights;

void main()
{
    vec3  color = texture(picture, vTexture).rgb;
    float heat  = clamp(dot(color, _Weights) / 3.0 * (0.4 + _ColorAmplification), 0.0, 1.0);
    vec3  cold  = mix(vec3(0.03, 0.04, 0.08), vec3(0.32, 0.38, 0.47), smoothstep(0.0, 0.55, heat));
    result      = vec4(mix(cold, vec3(0.92, 0.95, 1.0), smoothstep(0.45, 1.0, heat)), 1.0);
}
)");
    program.Use();
    program.Set("_ColorAmplification", _ColorAmplification);
    program.Set("_Weights", Vector3(_RedCorrection, _GreenCorrection, _BlueCorrection));
}

void Vignette::UseProgram() const
{
    // Light falls with the fourth power of the cosine, as in a real lens. In a picture twice as
    // wide as high, with a falloff of 0.5, `place` is (1, 0.5) in a corner: light is 1 / 2.25 =
    // 0.44, and its square leaves 0.2 of the brightness. The centre stays as it is.
    Program&             program = PicturePass::GetProgram("Vignette", R"(
uniform vec2  _Aspect;
uniform float _Falloff;

void main()
{
    vec2  place = (vTexture - 0.5) * _Aspect * 2.0 * _Falloff;
    float light = 1.0 / (1.0 + dot(place, place));
    result      = vec4(texture(picture, vTexture).rgb * light * light, 1.0);
}
)");
    const DrawingTarget& target  = Device::Get().GetTarget();
    program.Use();
    program.Set("_Aspect", Vector2(static_cast<float>(target.width) / static_cast<float>(target.height), 1));
    program.Set("_Falloff", _falloff);
}

void ColorAdjustments::UseProgram() const
{
    // Hue is a rotation around the axis of greys, whose unit vector has 1 / sqrt(3) = 0.57735 in
    // each channel, so greys keep their colour. Contrast then stretches around 0.5: with a factor
    // of 2, 0.6 becomes 0.7.
    Program& program = PicturePass::GetProgram("ColorAdjustments", R"(
uniform vec3 _Adjustments;  // hue in radians, then factors of saturation and contrast

void main()
{
    const vec3 Grey = vec3(0.57735);
    vec3 color = texture(picture, vTexture).rgb;
    // Around the grey axis
    color  = color * cos(_Adjustments.x) + cross(Grey, color) * sin(_Adjustments.x) +
             Grey * dot(Grey, color) * (1.0 - cos(_Adjustments.x));
    color  = mix(vec3(dot(color, vec3(0.2126, 0.7152, 0.0722))), color, _Adjustments.y);
    result = vec4(clamp((color - 0.5) * _Adjustments.z + 0.5, 0.0, 1.0), 1.0);
}
)");
    program.Use();
    // Adding 1 turns the neutral setting 0 into a factor that changes nothing.
    program.Set("_Adjustments", Vector3(HueShift * RadiansPerDegree, 1 + Saturation, 1 + Contrast));
}
