#include "match/bowling/PitchCursor.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(PitchCursor)
{
    METHOD(SetWave);
    METHOD(SetFull);
}

namespace
{
constexpr float Radius     = 0.7f;    // at scale 1
constexpr float AbovePitch = 0.015f;  // so that it doesn't flicker
// A ring with a point in its middle, and a dark rim so that it is seen on any ground. While the player moves it, waves run to
// the point; once the place is chosen, the ring is filled.
const Shader    s_PitchCursor({
       .name       = "PitchCursor",
       .values     = { { "_Chosen", Vector4(0), true }, { "_Wave", Vector4(0), true } },
       .textures   = { { "_BaseMap", { 1, 1, 1, 1 } } },
       .fragment   = R"(
float Ring(float away, float radius, float width)
{
    float soft = max(fwidth(away), 0.01);
    return 1.0 - smoothstep(width - soft, width + soft, abs(away - radius));
}

void main()
{
    float away  = length(vTexture * 2.0 - 1.0);
    float full  = mix(0.3, 0.85, _Chosen) * step(away, 0.8);
    float waves = (1.0 - _Chosen) * Ring(away, _Wave, 0.05) * smoothstep(0.3, 0.6, _Wave);
    float light = min(Ring(away, 0.74, 0.11) + Ring(away, 0.0, 0.2) + full + waves, 1.0);
    float rim   = Ring(away, 0.9, 0.06) * 0.55;
    result      = vec4(vec3(1.0, 0.77, 0.24) * light, min(light + rim, 1.0));
}
)",
       .blending   = Shader::Blending::Transparent,
       .queue      = 2400,
       .isTwoSided = true,
});

// From behind the bowler's mark the pitch is far away and seen at a flat angle, so the disc is drawn larger and longer than it
// is.
Vector3 GetLegibleScale(Vector3 place, float scale)
{
    constexpr Vector2 LeastPartOfScreen{ 0.04f, 0.016f };  // of the screen's height: across the pitch, and along it
    constexpr float   LongestScale = 1.8f;
    const Camera*     camera       = Camera::GetMain();
    if (!camera)
        return Vector3(scale);
    const Vector3 toCamera     = camera->GetTransform().GetPosition() - place;
    const float   screenMetres = 2 * glm::length(toCamera) * std::tan(camera->GetFieldOfView() * RadiansPerDegree / 2);
    const Vector2 least        = LeastPartOfScreen * screenMetres / (2 * Radius);
    const float   steepness    = std::max(glm::normalize(toCamera).y, 0.01f);
    return { std::max(scale, least.x), 1, std::max(scale, std::min(least.y / steepness, LongestScale)) };
}

std::shared_ptr<Mesh> MakeDisc()
{
    MeshData data;
    for (const Vector2 corner : { Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0) })
    {
        MeshVertex& vertex = data.vertices.emplace_back();
        vertex.position    = Vector3(corner.x * 2 - 1, 0, corner.y * 2 - 1) * Radius;
        vertex.texture     = corner;
    }
    data.indices   = { 0, 1, 2, 0, 2, 3 };
    data.subMeshes = { { 0, 6 } };
    return std::make_shared<Mesh>(std::move(data));
}
}

void PitchCursor::OnCreate()
{
    MeshRenderer& renderer = GetGameObject().GetOrAdd<MeshRenderer>();
    renderer.SetMesh(MakeDisc());
    renderer.SetSharedMaterial(std::make_shared<Material>(s_PitchCursor, "PitchCursor"));
    renderer.SetCastsShadow(false);
    Hide();
}

void PitchCursor::Show(Vector2 place, float scale, bool isChosen)
{
    GetTransform().SetPosition({ place.x, AbovePitch, place.y });
    GetTransform().SetLocalScale(GetLegibleScale(GetTransform().GetPosition(), scale));
    if (MeshRenderer* renderer = GetComponent<MeshRenderer>())
        renderer->SetEnabled(true);
    if (Animator* animator = GetComponent<Animator>(); animator && std::exchange(m_IsChosen, isChosen) != isChosen)
        animator->SetTrigger(isChosen ? "TriggerPitchPointSelection" : "TriggerIdleBigAnim");
}

void PitchCursor::SetLook(const char* name, float value)
{
    MeshRenderer* renderer = GetComponent<MeshRenderer>();
    if (Material* material = renderer ? renderer->GetMaterial() : nullptr)
        material->SetNumber(name, value);
}

void PitchCursor::Hide()
{
    if (MeshRenderer* renderer = GetComponent<MeshRenderer>())
        renderer->SetEnabled(false);
}
