#include "presentation/stadium/StadiumModes.h"

#include "engine/drawing/Light.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/MatchTeams.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(StadiumModes)
{
    FIELD(m_Mode);
    FIELD(m_WhiteSightScreens);
}

namespace
{
// The first set of lights is the simple one, the second has shadows and glare.
void ChooseLights(const GameObject& lights, ShaderTier tier)
{
    const std::size_t chosen = tier <= ShaderTier::ShaderTier2 ? 1 : 0;
    for (std::size_t set = 0; set < lights.GetChildCount(); ++set)
        lights.GetChild(set)->SetActive(set == chosen);
}

// The pink ball needs more light. The floodlights follow the key light, so only that is changed.
void BrightenForPinkBall(const GameObject& lights)
{
    constexpr float Brighter = 1.1f;
    for (Light* light : lights.GetAllBelow<Light>(true))
        if (light->GetKind() == Light::Kind::Sun)
            light->SetIntensity(light->GetIntensity() * Brighter);
}
}

void StadiumModes::OnCreate()
{
    for (const StadiumMode mode : { StadiumMode::Morning, StadiumMode::Night })
    {
        const std::string name = ToText(mode);
        for (const std::string& path : { name, "Rain/" + name })
            if (GameObject* object = GetGameObject().FindPath(path))
                object->SetActive(mode == m_Mode);
        if (GameObject* unused = mode != m_Mode ? GetGameObject().FindPath(name + "/toDestroy") : nullptr)
            unused->Destroy();
    }

    const GameManager* game   = GameManager::Instance();
    const GameObject*  lights = GetGameObject().FindPath(ToText(m_Mode) + "/Lights");
    if (!lights)
        return;
    ChooseLights(*lights, game ? game->ActiveShaderTier : ShaderTier::ShaderTier1);
    if (!GetIsInWhites())
        return;
    if (m_Mode == StadiumMode::Night)
        BrightenForPinkBall(*lights);
    else
        SetShown(m_WhiteSightScreens, true);  // a red ball can't be seen in front of dark ones
}

void StadiumModes::SetCurrentModeLightsForRain(bool isRaining)
{
    if (GameObject* lights = GetGameObject().FindPath(ToText(m_Mode) + "/Lights"))
        lights->SetActive(!isRaining);
    if (GameObject* rain = GetGameObject().FindPath("Rain"))
        rain->SetActive(isRaining);
}
