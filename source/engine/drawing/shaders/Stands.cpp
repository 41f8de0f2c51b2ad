#include "engine/drawing/Shader.h"

// For everything around the field. Its light is computed in advance and stored in the vertices' colours, divided by four, so
// that bright values fit. Alpha above 0 marks lights.
namespace
{
const Shader s_Baked({
    .name       = "Baked",
    .values     = { { "_BaseColor", Vector4(1) } },
    .textures   = { { "_BaseMap", { 1, 1, 1, 1 } } },
    .fragment   = R"(
void main()
{
    vec3 color = texture(_BaseMap, vTexture).rgb * vColor.rgb * _BaseColor.rgb;
    float haze = vColor.a > 0.01 ? vHaze * 0.6 : vHaze;
    result     = vec4(Develop(mix(color * color * 4.0, hazeColor, haze)), 1.0);
}
)",
    .queue      = 2100,
    .isTwoSided = true,
});

// The same with transparent holes, for nets and fences.
const Shader s_Netting({
    .name       = "Netting",
    .values     = { { "_BaseColor", Vector4(1) } },
    .textures   = { { "_BaseMap", { 1, 1, 1, 1 } } },
    .fragment   = R"(
void main()
{
    vec4 texel = texture(_BaseMap, vTexture);
    vec3 color = texel.rgb * vColor.rgb * _BaseColor.rgb;
    result     = vec4(Develop(mix(color * color * 4.0, hazeColor, vHaze)), 1.0) * texel.a;
}
)",
    .blending   = Shader::Blending::Transparent,
    .queue      = 2900,
    .isTwoSided = true,
});

// Cards with two spectators each. The texture has 16 pairs side by side, with three moods below each other: sitting, clapping,
// cheering; then the next 16. A vertex is placed at the card's foot. Its texture coordinates say which side (x: 0 or 1) and
// whether it is the upper end (y: 1). Its surface contains the pair's number (x), a phase (y), the sunlight (z) and a shade
// (w).
const Shader s_Crowd({
    .name       = "Crowd",
    .values     = { { "_Joy", Vector4(0.35f, 0, 0, 0), true },       // 0: all people sit, 1: most cheer
                    { "_KeyShare", Vector4(0.52f, 0, 0, 0), true },  // the part of the main light that reaches the stands
                    { "_SkyShare", Vector4(0.80f, 0, 0, 0), true },
                    { "_CardHeight", Vector4(1.46f, 0, 0, 0), true } },
    .textures   = { { "_BaseMap", { 0, 0, 0, 0 } } },
    .vertex     = R"(
float Scatter(float value)
{
    return fract(sin(value * 12.9898) * 43758.547);
}

void main()
{
    vec4 x, y, z;
    FindPose(x, y, z);
    vec4  local  = vec4(position, 1.0);
    vec3  place  = vec3(dot(x, local), dot(y, local), dot(z, local));
    float phase  = surface.y * 255.0;
    float pair   = floor(surface.x * 255.0 + 0.5);
    float chance = Scatter(phase * 0.731 + floor(time * 0.55 + phase * 0.37));
    float mood   = chance < _Joy * 0.62 ? 2.0 : chance < _Joy ? 1.0 : 0.0;
    float jump   = mood > 1.5   ? abs(sin(time * 5.0 + phase)) * 0.14
                   : mood > 0.5 ? abs(sin(time * 9.0 + phase * 3.0)) * 0.02
                                : sin(time * 0.8 + phase) * 0.008;
    float row    = floor(pair / 16.0) * 3.0 + mood;

    // Cells are 64 x 170 texels of 1024, with a border so that neighbours don't show.
    vTexture = vec2((mod(pair, 16.0) + 0.03 + texturePlace.x * 0.94) / 16.0,
                    (row * 170.0 + 4.0 + (1.0 - texturePlace.y) * 162.0) / 1024.0);
    float sun = surface.z;
    vColor.rgb = (keyColor * (_KeyShare * sun * sun) + skyColor * (_SkyShare * (0.45 + 0.55 * sun))) * (0.82 + 0.36 * surface.w);
    vColor.a   = 1.0;
    vHaze      = 1.0 - exp(-length(place - eye) * hazePerMetre);

    // From afar each one is but a few pixels, which would flicker if they kept their contrast.
    float texels = 162.0 / _CardHeight * length(place - eye) * groundPixel * max(eye.y, 1.0);  // a pixel
    vec2  middle = vec2((mod(pair, 16.0) + 0.5) / 16.0, (row * 170.0 + mix(140.0, 30.0, texturePlace.y)) / 1024.0);
    vSurface     = vec4(textureLod(_BaseMap, middle, 6.0).rgb * 1.35, smoothstep(5.0, 22.0, texels) * 0.7);
    place.y += texturePlace.y * _CardHeight + jump;
    gl_Position = toScreen * vec4(place, 1.0);
}
)",
    .fragment   = R"(
void main()
{
    vec4 texel = texture(_BaseMap, vTexture);
    if (texel.a < 0.08)
        discard;
    texel.rgb = mix(texel.rgb, vSurface.rgb, vSurface.a);
    result = vec4(Display(texel.rgb * texel.rgb * vColor.rgb), clamp((texel.a - 0.18) * 1.7, 0.0, 1.0));
}
)",
    .blending   = Shader::Blending::Covering,
    .queue      = 2110,
    .isTwoSided = true,
});

// A panorama on the dome of SkyDome.h.
const Shader s_Sky({
    .name       = "Sky",
    .textures   = { { "_BaseMap", { 0.5f, 0.7f, 0.9f, 1 } } },
    .vertex     = R"(
void main()
{
    vTexture      = texturePlace * _BaseMapPlace.xy + _BaseMapPlace.zw;
    gl_Position   = toScreen * vec4(position + eye, 1.0);
    gl_Position.z = gl_Position.w * 0.99999;  // behind everything
}
)",
    .fragment   = R"(
void main()
{
    result = vec4(texture(_BaseMap, vTexture).rgb, 1.0);
}
)",
    .queue      = 2400,
    .isTwoSided = true,
});
}
