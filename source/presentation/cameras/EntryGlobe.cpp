#include "presentation/cameras/EntryGlobe.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Ease.h"

REFLECT(EntryGlobe)
{}

namespace
{
// Directions in the shader are those of the camera: right, up and ahead. The earth has the radius 1.
const Shader s_EntryGlobe({
    .name       = "EntryGlobe",
    .values     = { { "_View", Vector4(0) },  // longitude and latitude below the camera; distance to the middle, 0: no earth
                    { "_Sun", Vector4(0) },   // the direction to it
                    { "_Clouds", Vector4(0) } },  // how thick they are around the camera, and how far it has flown through them
    .textures   = { { "_BaseMap", {} }, { "_LampMap", { 0, 0, 0, 1 } }, { "_CloudMap", {} } },
    .fragment   = R"(
const float MapWidth = 2048.0;

vec2 FindOnMap(vec3 normal)
{
    float outward = -normal.z * cos(_View.y) - normal.y * sin(_View.y);
    float north   = normal.y * cos(_View.y) - normal.z * sin(_View.y);
    return vec2((_View.x + atan(normal.x, outward)) / 6.2831853 + 0.5, 0.5 - asin(clamp(north, -1.0, 1.0)) / 3.1415927);
}

float GetClouds(vec2 place, float size)
{
    return smoothstep(0.54, 0.95, textureLod(_CloudMap, place, size - 1.0).r);
}

vec3 GetSurface(vec3 ray, vec3 normal, float size)
{
    vec2  place  = FindOnMap(normal);
    float sun    = dot(normal, _Sun.xyz);
    float day    = smoothstep(-0.12, 0.9, sun);
    vec3  land   = textureLod(_BaseMap, place, size).rgb;
    float water  = smoothstep(0.02, 0.12, land.b - max(land.r, land.g));
    float shadow = GetClouds(place + vec2(0.004, 0.004), size);
    float clouds = GetClouds(place, size);
    float glint  = pow(max(dot(reflect(ray, normal), _Sun.xyz), 0.0), 10.0);

    vec3 light = land * land * (1.0 - 0.5 * shadow) + vec3(0.004, 0.018, 0.03);
    light *= 0.08 + 2.6 * day;
    light += water * glint * day * vec3(0.06, 0.13, 0.2);
    light += vec3(1.6, 1.0, 0.45) * textureLod(_LampMap, place, size).r * (1.0 - day);
    light = mix(light, vec3(2.0, 2.05, 2.15) * day + vec3(0.015, 0.02, 0.035), clouds * 0.92);
    float rim = 1.0 + dot(ray, normal);
    return mix(light, vec3(0.22, 0.5, 1.1) * day, rim * rim * 0.85);
}

vec3 GetSpace(vec3 nearest, float miss)
{
    float day   = smoothstep(-0.35, 0.7, dot(nearest, _Sun.xyz));
    vec2  place = vTexture * 60.0, cell = floor(place);
    vec2  star  = fract(sin(vec2(dot(cell, vec2(12.99, 78.23)), dot(cell, vec2(39.35, 11.14)))) * 43758.55);
    float shine = max(1.0 - length(place - cell - 0.2 - star * 0.6) * 9.0, 0.0) * pow(fract(star.x * 17.0), 12.0);
    return vec3(0.22, 0.5, 1.1) * exp(min(1.0 - miss, 0.0) * 26.0) * day + vec3(0.7, 0.8, 1.0) * shine;
}

vec3 GetEarth(vec3 ray)
{
    vec3  center  = vec3(0.0, 0.0, _View.z);
    float middle  = ray.z * _View.z;
    vec3  nearest = ray * middle - center;  // where the ray comes nearest to the earth's middle
    float miss    = length(nearest);
    vec3  normal  = ray * (middle - sqrt(max(1.0 - miss * miss, 0.0))) - center;
    float size    = clamp(log2(min(length(dFdx(normal)), length(dFdy(normal))) * MapWidth / 6.28), 0.0, 4.0);
    float edge    = clamp((1.0 - miss) / fwidth(miss) + 0.5, 0.0, 1.0);
    return mix(GetSpace(nearest, miss), GetSurface(ray, normalize(normal), size), edge);
}

// Layers of clouds that come nearer and pass the camera: how much they hide, and how much of that is lit.
vec2 GetFog()
{
    float clear = 1.0, light = 0.0;
    for (int layer = 0; layer < 4; ++layer)
    {
        float nearness = fract(_Clouds.y + float(layer) * 0.25);
        vec2  place    = vTexture * vec2(0.5, 1.0) * mix(0.4, 0.06, nearness) + vec2(0.21 * float(layer) + 0.1, 0.5);
        float here     = texture(_CloudMap, place).g;
        float above    = texture(_CloudMap, place - vec2(0.003, 0.01)).g;
        float cover    = smoothstep(0.0, 0.5, here + _Clouds.x - 1.0) * min(min(nearness, 1.0 - nearness) * 4.0, 1.0);
        light += clear * cover * clamp(0.65 + (here - above) * (1.6 - _Clouds.x), 0.0, 1.0);
        clear *= 1.0 - cover;
    }
    return vec2(1.0 - clear, light);
}

void main()
{
    vec2 fog   = _Clouds.x > 0.0 ? GetFog() : vec2(0.0);
    // The colour of the air above the ground, which appears behind it
    vec3 light = mix(hazeColor, vec3(hazeColor.g), 0.4) * (1.0 + fog.y / max(fog.x, 0.01));
    result     = vec4(Develop(light) * fog.x, fog.x);
    if (_View.z > 0.0)
    {
        vec3 earth = GetEarth(normalize(vec3(vTexture, 1.0))) * 0.54 / exposure;  // the same in every weather
        result     = vec4(result.rgb + Develop(earth) * (1.0 - fog.x), 1.0);
    }
}
)",
    .blending   = Shader::Blending::Transparent,
    .queue      = 4000,  // in front of everything
    .isTwoSided = true,
});

constexpr float SecondsOfClouds = 1.2;  // after space

// A wall that fills the picture of any screen. The texture's place is where it is seen, at a distance of 1.
std::shared_ptr<Mesh> MakeWall()
{
    constexpr Vector2 HalfSize{ 2.5f, 1 };

    MeshData data;
    for (const Vector2 corner : { Vector2(-1, -1), Vector2(-1, 1), Vector2(1, 1), Vector2(1, -1) })
    {
        MeshVertex& vertex = data.vertices.emplace_back();
        vertex.position    = Vector3(corner * HalfSize, 1);
        vertex.texture     = corner * HalfSize;
    }
    data.indices   = { 0, 1, 2, 0, 2, 3 };
    data.subMeshes = { { 0, 6 } };
    return std::make_shared<Mesh>(std::move(data));
}
}

void EntryGlobe::Load(Vector2 place, bool isNight)
{
    m_Place = place * RadiansPerDegree;

    const auto material = std::make_shared<Material>(s_EntryGlobe, "EntryGlobe");
    const auto show     = [&material](const char* name, const char* picture) {
        const std::shared_ptr<Texture> texture = Resources::Get().Load<Texture>(picture);
        if (texture)
            texture->SetIsRepeating(true);
        material->SetTexture(name, texture);
    };
    show("_BaseMap", "Match/Earth");
    show("_CloudMap", "Match/Clouds");
    if (isNight)
        show("_LampMap", "Match/EarthAtNight");
    const Vector3 toSun = isNight ? Vector3(0.75f, 0.3f, 0.6f) : Vector3(-0.55f, 0.45f, -0.7f);
    material->SetVector("_Sun", Vector4(glm::normalize(toSun), 0));

    MeshRenderer& renderer = GetGameObject().GetOrAdd<MeshRenderer>();
    renderer.SetMesh(MakeWall());
    renderer.SetSharedMaterial(material);
    renderer.SetCastsShadow(false);
    renderer.SetEnabled(false);
}

void EntryGlobe::Show(float seconds)
{
    constexpr Vector2 Turned{ -1.9f, 0.3f };                   // how far away the flight begins
    constexpr float   FirstHeight = 2.7f, LastHeight = 0.15f;  // in radii of the earth

    MeshRenderer* renderer = GetComponent<MeshRenderer>();
    if (!renderer)
        return;
    const float part    = seconds / SecondsInSpace;
    const float opening = (seconds - SecondsInSpace) / SecondsOfClouds;
    if (opening >= 1)
        return Remove();

    Material&     material = *renderer->GetSharedMaterial();
    const Vector2 place    = m_Place + Turned * (1 - Apply(Ease::InOutSine, Clamp01(part / 0.8f)));
    const float   height   = FirstHeight * std::pow(LastHeight / FirstHeight, Apply(Ease::InQuad, Clamp01(part)));
    material.SetVector("_View", Vector4(place, part < 1 ? 1 + height : 0, 0));
    const float thickness = part < 1 ? Clamp01((part - 0.55f) / 0.45f) : 1 - opening;
    material.SetVector("_Clouds", Vector4(thickness * 1.3f, seconds * 0.75f, 0, 0));
    // The first moment is under the loading screen, where the time that a match's picture takes is measured.
    renderer->SetEnabled(seconds > 0);
}

void EntryGlobe::Remove()
{
    if (MeshRenderer* renderer = GetComponent<MeshRenderer>())
        GetGameObject().Remove(*renderer);
}
