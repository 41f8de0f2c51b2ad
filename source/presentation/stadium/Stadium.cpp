#include "presentation/stadium/Stadium.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "frontend/setup/MatchSettings.h"

REFLECT(Stadium)
{}

namespace
{
// Pitches of two kinds look like the first.
const char* GetMaterial(PitchType pitch)
{
    switch (pitch)
    {
    case PitchType::Dry:
    case PitchType::Dry_Hard: return "Materials/Pitch/Mat_Pitch_Dry";
    case PitchType::Green:
    case PitchType::Green_Hard:
    case PitchType::Green_Dry:
    case PitchType::Green_Dry_Hard: return "Materials/Pitch/Mat_Pitch_Green";
    default: return "Materials/Pitch/Mat_Pitch_Hard";
    }
}
}

void Stadium::SetPitch(PitchType pitch)
{
    const GameObject* strip = GetGameObject().FindPath("Pitch");
    if (Drawable* drawable = strip ? strip->Get<Drawable>() : nullptr)
        drawable->SetSharedMaterial(Resources::Get().Load<Material>(GetMaterial(pitch)));
}
