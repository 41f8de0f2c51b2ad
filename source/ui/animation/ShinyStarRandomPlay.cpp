#include "ui/animation/ShinyStarRandomPlay.h"

#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "user/manager/GameManager.h"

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
    CallRepeatedly("Twinkle", SecondsBetween, SecondsBetween);
}

void ShinyStarRandomPlay::Twinkle()
{
    const GameManager* game  = GameManager::Instance();
    Particles*         stars = GetComponent<Particles>();
    if (stars && game && game->matchSettings && game->matchSettings->stadiumMode == static_cast<int>(StadiumMode::Night))
        stars->Play();
}
