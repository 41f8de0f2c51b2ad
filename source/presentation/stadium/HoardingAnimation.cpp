/*
 * Picks the advertisement from the real time alone, without a counter, so boards with the same
 * m_SecondsOfAdvert change together.
 */
#include "presentation/stadium/HoardingAnimation.h"

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

REFLECT(HoardingAnimation)
{
    FIELD(materialIndex);
    FIELD(m_SecondsOfAdvert);
}

void HoardingAnimation::OnLateFrame()
{
    constexpr double Advertisements = 8;

    Drawable* boards = GetComponent<Drawable>();
    Material* look   = boards ? boards->GetMaterial(static_cast<std::size_t>(materialIndex)) : nullptr;
    if (!look)
        return;
    // After 100 s with 8 s for each, 12.5 is cut to 12, the remainder by 8 is 4, and the offset is
    // 0.5.
    const double advert = std::floor(Clock::Get().GetRealSeconds() / m_SecondsOfAdvert);
    look->SetTextureOffset("_BaseMap", Vector2(0, std::fmod(advert, Advertisements) / Advertisements));
}
