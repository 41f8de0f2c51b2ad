/*
 * Chooses the material of the pitch once at the start, from the pitch type, the scene's name and
 * the time of day in the match settings. After that, each change of the match's book writes a new
 * wear number into the material that the strip has at that moment.
 */
#include "presentation/stadium/UpdatePitch.h"

#include "core/defines/MatchSettings.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchProgress.h"
#include "presentation/stadium/Stadium.h"
#include "user/manager/GameManager.h"

REFLECT(UpdatePitch)
{}

namespace
{
// An empty result means that there is no look for this type, and UpdatePitchMaterial then leaves
// the strip as it is.
std::string GetLook(PitchType pitch, const std::string& scene)
{
    const bool hasPaleSoil = scene.starts_with("Merrowind") || scene.starts_with("Newzealand");
    switch (pitch)
    {
    case PitchType::Hard: return hasPaleSoil ? "Hard_Merrowind" : "Hard";
    case PitchType::Dry: return "Dry";
    case PitchType::Green: return "Green";
    default: return "";
    }
}
}

void UpdatePitch::OnStart()
{
    UpdatePitchMaterial();
    MatchEvents::Get().onBookChanged.Add(*this, [this](const MatchInfo& match) {
        const Drawable* strip = GetComponent<Drawable>();
        if (const std::shared_ptr<Material> look = strip ? strip->GetSharedMaterial() : nullptr)
            look->SetNumber("_Wear", GetPitchWear(match));
    });
}

void UpdatePitch::UpdatePitchMaterial()
{
    const GameManager*   game     = GameManager::Instance();
    const MatchSettings* settings = game ? game->GetMatchSettings() : nullptr;
    const Stadium*       stadium  = GetGameObject().GetInParents<Stadium>();
    Drawable*            strip    = GetComponent<Drawable>();
    if (!settings || !stadium || !strip)
        return;

    const std::string look    = GetLook(settings->pitchType, GetGameObject().GetScene()->GetName());
    // Every mode except Morning takes the night material.
    const bool        isNight = settings->stadiumMode != static_cast<int>(StadiumMode::Morning);
    if (look.empty())
        return;
    // A hard pitch in a "Merrowind" scene in the evening loads
    // "Pitch/Mat_Pitch_Hard_Merrowind_Night". If nothing is loaded, the strip keeps its material.
    if (std::shared_ptr<Material> material = stadium->LoadMaterial("Pitch/Mat_Pitch_" + look + (isNight ? "_Night" : "")))
        strip->SetSharedMaterial(std::move(material));
}
