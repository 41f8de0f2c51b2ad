#include "engine/drawing/shaders/Common.h"

namespace
{
// Values for everything in a camera's picture: FrameValues in C++. Colours are linear, directions point to the light.
constexpr std::string_view FrameText = R"(
layout(std140) uniform Frame
{
    mat4  toScreen;
    mat4  toShadow;
    vec3  eye;
    float time;
    vec3  keyDirection;
    float exposure;
    vec3  keyColor;
    float hazePerMetre;
    vec3  skyColor;
    float fillLight;
    vec3  groundColor;
    float groundPixel;
    vec3  rimColor;
    float shadowStrength;
    vec3  hazeColor;
    float fadeFrom;
    vec4  floodlights[4];
    vec3  keyOnGround;  // what flat ground gets of the key light, and of the sky
    float fadeTo;
    vec3  skyOnGround;
    float unused;
};
)";

// The outputs of the vertex shader. A vertex shader must write those that the fragment shader reads.
constexpr std::string_view OutputText = R"(
out vec3  vPlace;
out vec3  vNormal;
out vec2  vTexture;
out vec4  vColor;
out vec4  vSurface;
out vec3  vShadow;
out float vHaze;
)";

constexpr std::string_view InputText = R"(
in vec3  vPlace;
in vec3  vNormal;
in vec2  vTexture;
in vec4  vColor;
in vec4  vSurface;
in vec3  vShadow;
in float vHaze;
)";

constexpr std::string_view PoseText = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texturePlace;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 weights;
layout(location = 6) in vec4 surface;

#ifdef SKINNED
layout(std140) uniform Bones
{
    vec4 boneRows[192];
};
#else
uniform vec4 toWorld[3];
#endif

// Three rows of the matrix that brings this vertex to its place in the world.
void FindPose(out vec4 x, out vec4 y, out vec4 z)
{
#ifdef SKINNED
    ivec4 rows = ivec4(bones) * 3;
    x = weights.x * boneRows[rows.x] + weights.y * boneRows[rows.y] + weights.z * boneRows[rows.z];
    y = weights.x * boneRows[rows.x + 1] + weights.y * boneRows[rows.y + 1] + weights.z * boneRows[rows.z + 1];
    z = weights.x * boneRows[rows.x + 2] + weights.y * boneRows[rows.y + 2] + weights.z * boneRows[rows.z + 2];
    if (weights.w > 0.0)
    {
        x += weights.w * boneRows[rows.w];
        y += weights.w * boneRows[rows.w + 1];
        z += weights.w * boneRows[rows.w + 2];
    }
#else
    x = toWorld[0];
    y = toWorld[1];
    z = toWorld[2];
#endif
}
)";

constexpr std::string_view MeshVertexText = R"(
void main()
{
    vec4 x, y, z;
    FindPose(x, y, z);
    vec4 local = vec4(position, 1.0);
    vec4 place = vec4(dot(x, local), dot(y, local), dot(z, local), 1.0);
    vPlace     = place.xyz;
    vNormal    = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
    vTexture   = texturePlace * _BaseMapPlace.xy + _BaseMapPlace.zw;
    vColor     = color;
    vSurface   = surface;
    vShadow    = (toShadow * place).xyz;
    vHaze      = 1.0 - exp(-length(place.xyz - eye) * hazePerMetre);
    gl_Position = toScreen * place;
}
)";

constexpr std::string_view DepthVertexText = R"(
void main()
{
    vec4 x, y, z;
    FindPose(x, y, z);
    vec4 local  = vec4(position, 1.0);
    gl_Position = toScreen * vec4(dot(x, local), dot(y, local), dot(z, local), 1.0);
}
)";

constexpr std::string_view FragmentText = R"(
out vec4 result;

// A film's answer to light, with the screen's own curve built in: one division a channel.
vec3 Develop(vec3 light)
{
    light = max(light * exposure - 0.004, 0.0);
    return (light * (6.2 * light + 0.5)) / (light * (6.2 * light + 1.7) + 0.06);
}

vec3 Display(vec3 light)
{
    return Develop(mix(light, hazeColor, vHaze));
}

#ifdef SHADOWED
uniform sampler2DShadow shadowMap;

// The part of the sun that comes through.
float FindSun(vec4 spread)
{
    if (any(greaterThan(abs(vShadow - 0.5), vec3(0.499))))
        return 1.0;
#ifndef CLOSE_UP
    float sun = texture(shadowMap, vShadow);
#else
    float sun = 0.25 * (texture(shadowMap, vShadow + vec3(spread.xy, 0.0)) + texture(shadowMap, vShadow - vec3(spread.xy, 0.0)) +
                        texture(shadowMap, vShadow + vec3(spread.zw, 0.0)) + texture(shadowMap, vShadow - vec3(spread.zw, 0.0)));
#endif
    return mix(1.0, sun, shadowStrength);
}
#else
float FindSun(vec4 spread)
{
    return 1.0;
}
#endif
)";

std::string MakeDefinitions(const Shader& shader, unsigned features)
{
    std::string text;
    for (const auto& [bit, name] :
         { std::pair(ShaderFeature::Skinned, "SKINNED"), std::pair(ShaderFeature::Shadowed, "SHADOWED"),
           std::pair(ShaderFeature::CloseUp, "CLOSE_UP"), std::pair(ShaderFeature::Simple, "SIMPLE"),
           std::pair(ShaderFeature::Fading, "FADING"), std::pair(ShaderFeature::Floodlit, "FLOODLIT") })
        if (features & bit)
            text += std::string("#define ") + name + "\n";
    for (const std::string_view keyword : shader.GetPlan().keywords)
        if (features & shader.GetFeatureOf(keyword))
            text += "#define " + std::string(keyword) + "\n";

    for (const Shader::Picture& picture : shader.GetPlan().textures)
    {
        const std::string& name = picture.name.GetText();
        text += "uniform sampler2D " + name + ";\nuniform vec4 " + name + "Place;\n";
    }
    for (const Shader::Value& value : shader.GetPlan().values)
        text += (value.isNumber ? "uniform float " : "uniform vec4 ") + value.name.GetText() + ";\n";
    return text;
}
}

const std::string_view SpriteVertexText = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 color;

void main()
{
    vTexture    = texturePlace;
    vColor      = color;
    vHaze       = 1.0 - exp(-length(position - eye) * hazePerMetre);
    gl_Position = toScreen * vec4(position, 1.0);
}
)";

std::string MakeVertexText(const Shader& shader, unsigned features)
{
    const std::string_view own     = shader.GetPlan().vertex;
    const std::string      opening = MakeDefinitions(shader, features) + std::string(FrameText) + std::string(OutputText);
    if (own == SpriteVertexText)
        return opening + std::string(own);
    return opening + std::string(PoseText) + std::string(own.empty() ? MeshVertexText : own);
}

std::string MakeFragmentText(const Shader& shader, unsigned features)
{
    return MakeDefinitions(shader, features) + std::string(FrameText) + std::string(InputText) + std::string(FragmentText) +
           std::string(shader.GetPlan().fragment);
}

std::string MakeDepthVertexText(unsigned features)
{
    return (features & ShaderFeature::Skinned ? "#define SKINNED\n" : "") + std::string(FrameText) + std::string(PoseText) +
           std::string(DepthVertexText);
}
