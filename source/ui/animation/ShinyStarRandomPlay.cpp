/*
 * Checks every ten seconds, the first time after ten, whether the current match is played at
 * night, and plays the particles if so.
 */
#include "ui/animation/ShinyStarRandomPlay.h"

#include "core/context/GameContext.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/MatchTerms.h"
#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(ShinyStarRandomPlay)
{
    METHOD(Twinkle);
}

namespace
{
constexpr float SecondsBetween = 10;
}

void ShinyStarRandomPlay::OnStart()
{
    CallRepeatedly(&ShinyStarRandomPlay::Twinkle, SecondsBetween, SecondsBetween);
}

void ShinyStarRandomPlay::Twinkle()
{
    // The settings are read anew each time, so a changed stadium mode counts from the next call
    // on. Without settings or particles, nothing happens.
    const MatchSettings* settings = GameContext::Get().GetMatchTerms().GetSettings();
    Particles*           stars    = GetComponent<Particles>();
    if (stars && settings && settings->stadiumMode == static_cast<int>(StadiumMode::Night))
        stars->Play();
}
