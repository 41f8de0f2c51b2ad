#include "engine/drawing/BackgroundBlur.h"

#include "engine/drawing/Program.h"
#include "engine/drawing/RenderTexture.h"

#include <GLES3/gl3.h>

namespace
{
// Samples on a spiral cover a disc evenly. Bright places count more, as in a lens.
constexpr std::string_view BlurText = R"(
uniform vec2 radius;

void main()
{
    vec3  sum    = vec3(0.0);
    float weight = 0.0;
    for (int i = 0; i < 22; ++i)
    {
        float angle  = float(i) * 2.39996;
        float part   = sqrt((float(i) + 0.5) / 22.0);
        vec3  color  = texture(picture, vTexture + vec2(cos(angle), sin(angle)) * part * radius).rgb;
        float bright = 0.25 + dot(color, color);
        sum += color * bright;
        weight += bright;
    }
    result = vec4(sum / weight, 1.0);
}
)";

constexpr std::string_view CopyText = R"(
void main()
{
    result = texture(picture, vTexture);
}
)";
}

BackgroundBlur::BackgroundBlur()  = default;
BackgroundBlur::~BackgroundBlur() = default;

std::shared_ptr<RenderTexture> BackgroundBlur::MakePicture(std::shared_ptr<RenderTexture> last, int width, int height)
{
    if (last && last->GetWidth() == width && last->GetHeight() == height)
        return last;
    return std::make_shared<RenderTexture>(width, height);
}

DrawingTarget BackgroundBlur::Begin(int width, int height)
{
    m_Sharp              = MakePicture(m_Sharp, std::max(width / 2, 1), std::max(height / 2, 1));
    m_Blurred            = MakePicture(m_Blurred, std::max(width / 4, 1), std::max(height / 4, 1));
    DrawingTarget target = m_Sharp->GetTarget();
    target.isUpsideDown  = false;
    return target;
}

void BackgroundBlur::Put(const DrawingTarget& target, const Rectangle& area, float blurPixels)
{
    Device&  device = Device::Get();
    Program& blur   = PicturePass::GetProgram("LensBlur", BlurText);
    Program& copy   = PicturePass::GetProgram("FullPicture", CopyText);

    glDisable(GL_SCISSOR_TEST);
    device.SetTarget(m_Blurred->GetTarget());
    blur.Use();
    blur.Set("radius", Vector2(blurPixels / area.width, blurPixels / area.height));
    m_Pass.Draw(m_Sharp->GetCardId());

    device.SetTarget(target);
    glViewport(static_cast<GLint>(area.x), static_cast<GLint>(area.y), static_cast<GLsizei>(area.width),
               static_cast<GLsizei>(area.height));
    glEnable(GL_SCISSOR_TEST);
    copy.Use();
    m_Pass.Draw(m_Blurred->GetCardId());
}
