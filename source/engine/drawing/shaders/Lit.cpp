/*
 * Lights meshes with one fragment text, from which three shaders are built: an opaque one, one
 * whose texture cuts out shapes, and one that is see-through as a whole. Make fills the plan they
 * share, and a define in front of the text chooses what scales the result; the last two shaders
 * also change the blending and queue of their plans. The text uses names that it doesn't declare,
 * such as FindSun, Display, keyColor and vSurface, so their declarations must precede it when it
 * is compiled.
 */
#include "engine/drawing/Shader.h"

// For people and their things: cloth, skin, painted wood. A vertex's `surface` contains the light from the sky (x), the gloss
// (y), and how much it is skin (z), which lets some light through.
namespace
{
// The colour is squared before any light is applied, a cheap step towards linear values, and
// Display comes last, so new lights belong between the two. The key light and the highlight are
// multiplied by `sun`, but floodlights and sky light are not. Without CLOSE_UP, four squarings
// raise the highlight to the power 16. With it the power is between 12 and 90: a gloss of 0.25 and
// the default _Glossiness give mix(12, 90, 0.25) = 31.5.
constexpr std::string_view Fragment = R"(
// Turns the normal by the slope of a height. Screen neighbours tell the slope, so no tangents are needed.
vec3 Emboss(vec3 normal, float toRight, float toTop)
{
    vec3  right  = dFdx(vPlace);
    vec3  top    = dFdy(vPlace);
    vec3  first  = cross(top, normal);
    vec3  second = cross(normal, right);
    float area   = dot(right, first);
    return normalize(abs(area) * normal - sign(area) * (toRight * first + toTop * second));
}

vec3 FindNormal()
{
    vec3 normal = normalize(vNormal);
#ifdef CLOSE_UP
    if (_FoldDepth > 0.0)
    {
        float height = texture(_ClothMap, vTexture).r;
        normal = Emboss(normal, _FoldDepth * (texture(_ClothMap, vTexture + dFdx(vTexture)).r - height),
                        _FoldDepth * (texture(_ClothMap, vTexture + dFdy(vTexture)).r - height));
    }
#ifdef _NORMALMAP
    vec2 slope = (texture(_BumpMap, vTexture).xy * 2.0 - 1.0) * _BumpScale;
    normal     = Emboss(normal, dot(slope, dFdx(vTexture)) * 0.3, dot(slope, dFdy(vTexture)) * 0.3);
#endif
#endif
    return normal;
}

void main()
{
    vec4  texel  = texture(_BaseMap, vTexture);
    vec3  color  = texel.rgb * _BaseColor.rgb;
    vec3  normal = FindNormal();
    vec3  toEye  = normalize(eye - vPlace);
    float gloss  = vSurface.y;
    float skin   = vSurface.z;
    float facing = dot(normal, keyDirection);
    float sun    = FindSun(vec4(0.0006, 0.0, 0.0, 0.0006));
#ifdef CLOSE_UP
    color *= 2.0 * texture(_ClothMap, vTexture).g;
#endif
    color *= color;

#ifdef CLOSE_UP
    // Light creeps around soft skin and reddens where it fades.
    vec3  light = keyColor * (mix(max(facing, 0.0), max((facing + 0.25) / 1.25, 0.0), skin * 0.6) * sun);
    light += skin * vec3(0.10, 0.02, 0.01) * keyColor * sun * smoothstep(-0.25, 0.15, facing) * (1.0 - smoothstep(0.15, 0.5, facing));
#else
    vec3  light = keyColor * (max(facing, 0.0) * sun);
#endif
#ifdef FLOODLIT
    for (int i = 0; i < 4; ++i)
        light += keyColor * (floodlights[i].w * max((dot(normal, floodlights[i].xyz) + 0.1) / 1.1, 0.0));
#endif
    light += mix(groundColor, skyColor, normal.y * 0.5 + 0.5) * vSurface.x;
    light += vec3(0.62, 0.56, 0.50) * (fillLight * skin * max(dot(normal, toEye), 0.0) * (1.0 - smoothstep(0.0, 0.5, facing * sun)));

    float edge = 1.0 - max(dot(normal, toEye), 0.0);
    edge *= edge;
    edge *= edge;
    vec3  rim   = rimColor * (edge * (0.35 + 0.65 * max(facing * 0.5 + 0.5, 0.0)) * vSurface.x);
    float shine = max(dot(normal, normalize(toEye + keyDirection)), 0.0);
#ifdef CLOSE_UP
    shine = pow(shine, mix(12.0, 90.0, clamp(gloss + _Glossiness - 0.25, 0.0, 1.0)));
#else
    shine *= shine;
    shine *= shine;
    shine *= shine;
    shine *= shine;
#endif
    shine *= gloss * sun;

    vec3 seen = color * light + rim * (color * 0.7 + 0.08) + keyColor * (_SpecColor.rgb * 2.2 * shine) +
                skyColor * (edge * gloss * 0.35);
#if defined(LETTERING)
    result = vec4(Display(seen), 1.0) * texel.a;
#elif defined(SEE_THROUGH)
    result = vec4(Display(seen), 1.0) * _BaseColor.a;
#else
    result = vec4(Display(seen), 1.0);
#endif
}
)";

Shader::Plan Make(std::string_view name, std::string_view fragment)
{
    // Vertex text, blending and queue are left to the plan's defaults. The textures' colours are
    // neutral: a bump of 0.5 becomes 0.5 * 2 - 1 = 0, which is no slope. A _FoldDepth of 0 skips
    // the three reads for folds, and _NORMALMAP has an effect only together with CLOSE_UP.
    return {
        .name   = name,
        .values = { { "_BaseColor", Vector4(1) },
                    { "_SpecColor", Vector4(0.125f, 0.125f, 0.125f, 1) },
                    { "_Glossiness", Vector4(0.25f, 0, 0, 0), true },
                    { "_FoldDepth", Vector4(0), true },  // metres
                    { "_BumpScale", Vector4(1, 0, 0, 0), true } },
        // For cloth: the height of folds in red, the brightness of threads in green; 0.5 changes nothing.
        .textures = { { "_BaseMap", { 1, 1, 1, 1 } },
                      { "_BumpMap", { 0.5f, 0.5f, 1, 1 } },
                      { "_ClothMap", { 0, 0.5f, 0, 1 } } },
        .keywords = { "_NORMALMAP" },
        .fragment = fragment,
    };
}

// These strings must stay above the shaders that use them: objects in one source file are built
// from top to bottom and destroyed in reverse, so each text outlives its shader. The define goes
// first because the #if at the text's end tests it.
const std::string LetteringFragment  = "#define LETTERING\n" + std::string(Fragment);
const std::string SeeThroughFragment = "#define SEE_THROUGH\n" + std::string(Fragment);

const Shader s_Lit(Make("Lit", Fragment));
// For letters and marks on other surfaces, which are visible where the texture is transparent.
const Shader s_Lettering([] {
    Shader::Plan plan = Make("Lettering", LetteringFragment);
    plan.blending     = Shader::Blending::Transparent;
    plan.queue        = 2050;
    return plan;
}());
// Here _BaseColor's alpha scales the finished colour, highlights included, and the texture's alpha
// has no influence.
const Shader s_SeeThrough([] {
    Shader::Plan plan = Make("SeeThrough", SeeThroughFragment);
    plan.blending     = Shader::Blending::Transparent;
    plan.queue        = 3000;
    return plan;
}());
}
