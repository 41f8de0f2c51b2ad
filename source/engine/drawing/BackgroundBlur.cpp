#include "engine/drawing/BackgroundBlur.h"

#include "engine/drawing/Program.h"
#include "engine/drawing/RenderTexture.h"

#include <GLES3/gl3.h>

namespace
{
constexpr std::string_view BlurVertexText = R"(
layout(location = 0) in vec2 corner;
out vec2 vTexture;

void main()
{
    vTexture    = corner * 0.5 + 0.5;
    gl_Position = vec4(corner, 0.0, 1.0);
}
)";

// Even steps on a spiral fill a disc; bright places count more, as they do in a lens.
constexpr std::string_view BlurText = R"(
in vec2 vTexture;
out vec4 result;
uniform sampler2D picture;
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
in vec2 vTexture;
out vec4 result;
uniform sampler2D picture;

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
    Program& blur =
        device.GetProgram("LensBlur", [] { return std::make_unique<Program>("LensBlur", BlurVertexText, BlurText); });
    Program& copy =
        device.GetProgram("FullPicture", [] { return std::make_unique<Program>("FullPicture", BlurVertexText, CopyText); });

    constexpr std::array Corners{ Vector2(-1, -1), Vector2(3, -1), Vector2(-1, 3) };
    m_Triangle.SetVertices(std::span<const Vector2>(Corners), { { .offset = 0, .count = 2 } }, Geometry::Use::Lasting);
    m_Triangle.Bind();
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glActiveTexture(GL_TEXTURE0);

    device.SetTarget(m_Blurred->GetTarget());
    blur.Use();
    blur.Set("radius", Vector2(blurPixels / area.width, blurPixels / area.height));
    glBindTexture(GL_TEXTURE_2D, m_Sharp->GetCardId());
    m_Triangle.DrawVertices(0, Corners.size());

    device.SetTarget(target);
    glViewport(static_cast<GLint>(area.x), static_cast<GLint>(area.y), static_cast<GLsizei>(area.width),
               static_cast<GLsizei>(area.height));
    glEnable(GL_SCISSOR_TEST);
    copy.Use();
    glBindTexture(GL_TEXTURE_2D, m_Blurred->GetCardId());
    m_Triangle.DrawVertices(0, Corners.size());
}
