#include "engine/drawing/shaders/Common.h"

// Shaders for flat shapes without lighting. Their colours are premultiplied with alpha.
namespace
{
const Shader s_Sprite({
    .name       = "Sprite",
    .values     = { { "_BaseColor", Vector4(1) } },
    .textures   = { { "_BaseMap", { 1, 1, 1, 1 } } },
    .vertex     = SpriteVertexText,
    .fragment   = R"(
void main()
{
    vec4 texel = texture(_BaseMap, vTexture) * _BaseColor;
    result     = vec4(texel.rgb * texel.a, texel.a) * vColor;
}
)",
    .blending   = Shader::Blending::Transparent,
    .queue      = 3000,
    .isTwoSided = true,
});

// Dark at the feet (texture y 0), softer and wider at the other end of the shadow (y 1).
constexpr std::string_view SoftShadowFragment = R"(
void main()
{
    float along = vTexture.y;
    float side  = (vTexture.x * 2.0 - 1.0) / mix(0.30, 0.62, along);
    result      = vColor * (exp(-side * side * 2.2) * smoothstep(0.0, 0.10, along) * (1.0 - smoothstep(0.35, 1.0, along)));
}
)";

// On the ground, below everything transparent.
const Shader s_SoftShadow({
    .name       = "SoftShadow",
    .vertex     = SpriteVertexText,
    .fragment   = SoftShadowFragment,
    .blending   = Shader::Blending::Transparent,
    .queue      = 2300,
    .isTwoSided = true,
});

// Round, and fading towards its edge
constexpr std::string_view SoftSpotFragment = R"(
void main()
{
    vec2  place = vTexture * 2.0 - 1.0;
    float part  = max(1.0 - dot(place, place), 0.0);
    result      = vColor * (part * part);
}
)";

// The shadow of a flying object, also on the ground.
const Shader s_SoftSpot({
    .name       = "SoftSpot",
    .vertex     = SpriteVertexText,
    .fragment   = SoftSpotFragment,
    .blending   = Shader::Blending::Transparent,
    .queue      = 2300,
    .isTwoSided = true,
});

// For sparks, which trails stretch.
const Shader s_Spark({
    .name       = "Spark",
    .vertex     = SpriteVertexText,
    .fragment   = SoftSpotFragment,
    .blending   = Shader::Blending::Transparent,
    .queue      = 3000,
    .isTwoSided = true,
});

// A dazzling lamp: a bright middle, a wide halo, and a thin streak as in a lens.
const Shader s_Glow({
    .name       = "Glow",
    .vertex     = SpriteVertexText,
    .fragment   = R"(
void main()
{
    vec2  place  = vTexture * 2.0 - 1.0;
    float square = dot(place, place);
    float halo   = max(1.0 - square, 0.0);
    halo *= halo;
    float streak = max(1.0 - abs(place.y) * 14.0, 0.0) * max(1.0 - abs(place.x), 0.0);
    result       = vec4(vColor.rgb * (halo * halo * 0.75 + halo * 0.10 / (square * 14.0 + 0.16) + streak * 0.25), 1.0);
}
)",
    .blending   = Shader::Blending::Additive,
    .queue      = 3100,
    .isTwoSided = true,
});
}
