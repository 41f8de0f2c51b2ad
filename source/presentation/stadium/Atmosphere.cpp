/*
 * Lets the stadium react to the current ball by reading its outcome in every frame instead of
 * listening to events. CrowdMood turns the outcome into a level of joy and eases the crowd's
 * material towards it. Fireworks watches for the moment at which the outcome becomes a six and
 * then starts a routine.
 */
#include "presentation/stadium/Atmosphere.h"

#include "core/sound/SoundManager.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

#include <algorithm>

REFLECT(CrowdMood)
{
    Base<Component>();
}

REFLECT(Fireworks)
{
    Base<Component>();
}

namespace
{
constexpr int MostOversForFireworks = 20;

bool GetIsSix(const BallOutcome& ball)
{
    // Six runs alone aren't enough: they could have been run.
    return ball.isBoundary && ball.runs == 6;
}

float GetWantedJoy(const BallOutcome& ball)
{
    constexpr float Quiet = 0.12f, ForRuns = 0.35f, ForFour = 0.8f;
    if (ball.outEvent != BattingStatus::kNone || GetIsSix(ball))
        return 1;
    return ball.isBoundary ? ForFour : ball.runs > 0 ? ForRuns : Quiet;
}
}

void CrowdMood::OnFrame()
{
    constexpr float SecondsToLeap = 0.4f, SecondsToSitDown = 6;

    GamePlayController* play  = GamePlayController::Instance();
    Drawable*           crowd = GetComponent<Drawable>();
    if (!play || !crowd)
        return;
    const float wanted = GetWantedJoy(play->GetBallOutcome());
    // The times are for the full range from 0 to 1. Rising from 0.12 to 1 takes about 0.35 s,
    // sinking back about 5.3 s, so the crowd leaps up fast and settles slowly.
    const float step   = Clock::Get().GetFrameSeconds() / (wanted > m_Joy ? SecondsToLeap : SecondsToSitDown);
    // Moves by one step at most and can't overshoot the target.
    m_Joy              = std::clamp(wanted, m_Joy - step, m_Joy + step);
    if (Material* look = crowd->GetMaterial())
        look->SetNumber("_Joy", m_Joy);
}

void Fireworks::OnFrame()
{
    GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*    match = play ? play->GetMatchInfo() : nullptr;
    if (!match)
        return;
    const bool isSix = GetIsSix(play->GetBallOutcome());
    // The outcome stays a six for many frames, so only the change from the last frame starts the
    // fireworks; otherwise a new routine would start in each of them.
    if (isSix && !m_IsSix && !match->laws.isTest && match->laws.overs <= MostOversForFireworks)
        StartRoutine(Burn());
    m_IsSix = isSix;
}

Routine Fireworks::Burn()
{
    constexpr float SecondsBetween = 0.35f;

    SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_StadiumFirework);
    for (Particles* firework : GetGameObject().GetAllBelow<Particles>())
    {
        firework->Play();
        // The pause sets the fireworks off one after another: the fourth starts 1.05 s after the
        // first.
        co_await Seconds(SecondsBetween);
    }
}
