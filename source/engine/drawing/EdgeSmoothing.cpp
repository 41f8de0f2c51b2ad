#include "engine/drawing/EdgeSmoothing.h"

#include "engine/drawing/Device.h"
#include "engine/drawing/Program.h"
#include "engine/drawing/Texture.h"

namespace
{
// Slightly tilted edges have visible steps. The last pixels before a step are mixed with the colour on the other side. Without
// branches, which would cost time for each pixel if there is no GPU.
constexpr std::string_view SmoothText = R"(
float LightAt(ivec2 place)
{
    return dot(texelFetch(picture, place, 0).rg, vec2(0.4, 0.6));
}

void main()
{
    ivec2 place = ivec2(gl_FragCoord.xy);
    vec3  color = texelFetch(picture, place, 0).rgb;
    float light = dot(color.rg, vec2(0.4, 0.6));
    float up    = LightAt(place + ivec2(0, 1)) - light;
    float down  = LightAt(place - ivec2(0, 1)) - light;
    float right = LightAt(place + ivec2(1, 0)) - light;
    float left  = LightAt(place - ivec2(1, 0)) - light;

    float vertical   = abs(up) > abs(down) ? up : down;
    float horizontal = abs(right) > abs(left) ? right : left;
    bool  isLevel    = abs(vertical) > abs(horizontal);
    float contrast   = isLevel ? vertical : horizontal;
    ivec2 along      = isLevel ? ivec2(1, 0) : ivec2(0, 1);
    ivec2 across     = isLevel ? ivec2(0, vertical == up ? 1 : -1) : ivec2(horizontal == right ? 1 : -1, 0);

    // How far the next pixels on this side have the other side's light: 0 to 1
    float toPart = contrast / (contrast * contrast + 0.0001);
    vec2  next   = clamp((isLevel ? vec2(left, right) : vec2(down, up)) * toPart, 0.0, 1.0);
    vec2  second = clamp((vec2(LightAt(place - 2 * along), LightAt(place + 2 * along)) - light) * toPart, 0.0, 1.0);
    float part   = 0.2 * max(next.x, next.y) + 0.15 * max(second.x, second.y);
    part *= clamp(abs(contrast) * 16.0 - 1.0, 0.0, 1.0);

    ivec2 beyond = clamp(place + across, ivec2(0), textureSize(picture, 0) - 1);
    result       = vec4(mix(color, texelFetch(picture, beyond, 0).rgb, part), 1.0);
}
)";
}

EdgeSmoothing::EdgeSmoothing()  = default;
EdgeSmoothing::~EdgeSmoothing() = default;

unsigned EdgeSmoothing::GetPicture(int width, int height)
{
    if (!m_Picture || m_Picture->GetWidth() != width || m_Picture->GetHeight() != height)
        m_Picture = std::make_unique<Texture>(width, height, Texture::Format::Color, TextureOptions{ .hasMipmaps = false });
    return m_Picture->GetCardId();
}

void EdgeSmoothing::Put(const DrawingTarget& target)
{
    Device::Get().SetTarget(target);
    PicturePass::GetProgram("EdgeSmoothing", SmoothText).Use();
    m_Pass.Draw(m_Picture->GetCardId());
}
