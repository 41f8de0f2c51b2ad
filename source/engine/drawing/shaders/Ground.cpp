#include "engine/drawing/Shader.h"

// Flat ground. Textures are placed by the position in the world, not by texture coordinates.
namespace
{
constexpr std::string_view GroundVertex = R"(
void main()
{
    vec4 x, y, z;
    FindPose(x, y, z);
    vec4 local  = vec4(position, 1.0);
    vec4 place  = vec4(dot(x, local), dot(y, local), dot(z, local), 1.0);
    vPlace      = place.xyz;
    vShadow     = (toShadow * place).xyz;
    vTexture    = place.xz * _BaseMapPlace.xy + _BaseMapPlace.zw;
    vHaze       = 1.0 - exp(-length(place.xyz - eye) * hazePerMetre);
    gl_Position = toScreen * place;
}
)";

// The brightness of mown bands depends on the view's direction, as on real grass.
const Shader s_Turf({
    .name     = "Turf",
    .values   = { { "_BandsPerMetre", Vector4(0.1094f, 0, 0, 0), true },  // pairs of a light and a dark one
                  { "_BandOffset", Vector4(0.25f, 0.02f, 0, 0) },
                  { "_BandStrength", Vector4(0.16f, 0, 0, 0), true } },
    .textures = { { "_BaseMap", { 0.30f, 0.47f, 0.13f, 1 } },  // the whole field's colours
                  { "_BladeMap", { 0.5f, 0.5f, 0.5f, 1 } } },  // repeats; grey is neutral
    .vertex   = GroundVertex,
    .fragment = R"(
void main()
{
    vec3  look       = vPlace - eye;
    float square     = dot(look, look);
    float byDistance = inversesqrt(square);
    vec3  color      = texture(_BaseMap, vTexture).rgb;
#ifndef SIMPLE
    color *= 0.76 + 0.48 * texture(_BladeMap, vPlace.zx * 0.09).rgb;
#ifdef CLOSE_UP
    // From afar single blades are one green.
    float near = clamp(1.15 - square * byDistance * 0.010, 0.40, 0.95);
    color *= 1.0 - near + 2.0 * near * texture(_BladeMap, vPlace.xz * 0.5, -0.8).rgb;
#endif
#endif
    color *= color;

    float softness = 1.0 / (0.014 + square * groundPixel * _BandsPerMetre);
    vec2  bands    = clamp((abs(fract(vPlace.xz * _BandsPerMetre + _BandOffset.xy) - 0.5) - 0.25) * softness, -1.0, 1.0);
    color *= 1.0 + _BandStrength * byDistance * (bands.x * look.z * 1.05 + bands.y * look.x);

    color *= keyOnGround * FindSun(vec4(0.00055, 0.00022, -0.00022, 0.00055)) + skyOnGround;
#ifdef FLOODLIT
    // Floodlights are aimed at the wickets, and each leaves a pool of light on its way there.
    vec2 part = abs(vPlace.xz) * 0.0147;  // of the way to the rope
    vec2 pool = part - vec2(0.40, 0.48);
    color *= 0.50 + 0.55 * exp(-1.5 * dot(part, part)) + 0.16 * exp(-14.0 * dot(pool, pool));
#endif
    result = vec4(Display(color), 1.0);
#ifdef FADING
    result *= 1.0 - smoothstep(fadeFrom, fadeTo, square * byDistance);
#endif
}
)",
    .queue    = 1800,
    .isGround = true,
});

// Worn ground with painted lines, which are computed, so that they are sharp in close pictures. Each line is a rectangle from
// (x, y) to (z, w) in metres from the middle, and repeated in all four quarters. Where the texture is transparent, the turf is
// visible. _Wear, from 0 to 1, damages the ground along the inner side of the third line, and in patches towards the middle.
const Shader s_MarkedGround({
    .name     = "MarkedGround",
    .values   = { { "_Line1", Vector4(0) }, { "_Line2", Vector4(0) }, { "_Line3", Vector4(0) }, { "_Wear", Vector4(0), true } },
    .textures = { { "_BaseMap", { 0.70f, 0.62f, 0.45f, 1 } }, { "_BladeMap", { 0.5f, 0.5f, 0.5f, 1 } } },
    .vertex   = GroundVertex,
    .fragment = R"(
float FindLine(vec2 place, vec4 line, vec2 pixel)
{
    vec2 inside = clamp((min(place - line.xy, line.zw - place)) / pixel + 0.5, 0.0, 1.0);
    return inside.x * inside.y;
}

void main()
{
    vec4  texel   = texture(_BaseMap, vTexture, -0.6);
    float grain   = texture(_BladeMap, vPlace.xz * 0.9).g;
    vec2  quarter = abs(vPlace.xz);
    vec2  pixel   = fwidth(vPlace.xz) + 0.004;
    float paint   = max(max(FindLine(quarter, _Line1, pixel), FindLine(quarter, _Line2, pixel)), FindLine(quarter, _Line3, pixel));
    paint         = min(paint * (0.80 + 0.3 * grain), 1.0);
    vec3 color    = mix(texel.rgb * mix(1.0, grain * 2.0, 0.35), vec3(0.95), paint);

    vec2  heavy = (quarter - _Line3.xy * vec2(0.45, 0.89)) * vec2(1.5, 0.55);
    vec2  light = (quarter - _Line3.xy * vec2(0.10, 0.55)) * vec2(1.3, 0.30);
    float trod  = max(1.0 - dot(heavy, heavy), 0.6 - 0.6 * dot(light, light));
    float scuff = clamp(trod * _Wear * (texture(_BladeMap, vPlace.xz * vec2(0.11, 0.05)).g * 7.0 - 2.2), 0.0, 1.0);
    color *= mix(vec3(1.0), vec3(0.70, 0.63, 0.56), scuff);
    color *= color;
    color *= keyOnGround * FindSun(vec4(0.00055, 0.00022, -0.00022, 0.00055)) + skyOnGround;

    result = vec4(Display(color), 1.0) * max(texel.a, paint);
#ifdef FADING
    result *= 1.0 - smoothstep(fadeFrom, fadeTo, length(vPlace - eye));
#endif
}
)",
    .blending = Shader::Blending::Transparent,
    .queue    = 1810,
    .isGround = true,
});

// Draws a mesh as a flat shadow on the ground.
const Shader s_FlatShadow({
    .name         = "FlatShadow",
    .values       = { { "_ShadowPlane", Vector4(0, 1, 0, 0.02f) },  // its normal and height
                      { "_ShadowProjDir", Vector4(0.66f, -0.62f, 0.42f, 1) },
                      { "_ShadowColor", Vector4(0, 0, 0, 1) },
                      { "_ShadowFadeParams", Vector4(0.1f, 4, 0.8f, 0) },  // start of the fade, its speed, darkness
                      { "_ShadowInvLen", Vector4(0.02f, 0, 0, 0), true },  // the fade's scale a metre
                      { "_WorldPos", Vector4(0) } },
    .vertex       = R"(
void main()
{
    vec4 x, y, z;
    FindPose(x, y, z);
    vec4  local = vec4(position, 1.0);
    vec3  place = vec3(dot(x, local), dot(y, local), dot(z, local));
    float above = max(dot(place, _ShadowPlane.xyz) - _ShadowPlane.w, 0.0);
    vPlace      = place - _ShadowProjDir.xyz * (above / min(dot(_ShadowProjDir.xyz, _ShadowPlane.xyz), -0.1));
    gl_Position = toScreen * vec4(vPlace, 1.0);
}
)",
    .fragment     = R"(
void main()
{
    float far  = clamp(length(vPlace - _WorldPos.xyz) * _ShadowInvLen - _ShadowFadeParams.x, 0.0, 1.0);
    float dark = _ShadowFadeParams.z * pow(1.0 - far, _ShadowFadeParams.y) * _ShadowColor.a;
    result     = vec4(_ShadowColor.rgb * dark, dark);
}
)",
    .blending     = Shader::Blending::Transparent,
    .queue        = 2290,
    .isTwoSided   = true,
    .isFlatShadow = true,
});
}
