/*
 * Draws a texture over the whole target with the program that is current, so the caller must use
 * one first. GetProgram puts the shared vertex text and head around an effect's own text.
 */
#include "engine/drawing/PicturePass.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Program.h"

#include <GLES3/gl3.h>

namespace
{
constexpr std::string_view PassVertexText = R"(
layout(location = 0) in vec2 corner;
out vec2 vTexture;

void main()
{
    vTexture    = corner * 0.5 + 0.5;
    gl_Position = vec4(corner, 0.0, 1.0);
}
)";

constexpr std::string_view PassHead = R"(
in vec2 vTexture;
out vec4 result;
uniform sampler2D picture;
)";
}

Program& PicturePass::GetProgram(std::string_view name, std::string_view text)
{
    return Device::Get().GetProgram(
        name, [&] { return std::make_unique<Program>(name, PassVertexText, std::string(PassHead) + std::string(text)); });
}

void PicturePass::Draw(unsigned textureId)
{
    // One triangle that reaches beyond the screen, so no diagonal edge crosses the picture. At
    // corner 3, vTexture is 2, which makes it exactly 1 at the screen's edge.
    constexpr std::array Corners{ Vector2(-1, -1), Vector2(3, -1), Vector2(-1, 3) };
    m_Triangle.SetVertices(std::span<const Vector2>(Corners), { { .offset = 0, .count = 2 } }, Geometry::Use::Lasting);
    m_Triangle.Bind();
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_BLEND);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, textureId);
    m_Triangle.DrawVertices(0, Corners.size());
}
