/*
 * Dresses one side's cheerleaders and makes them dance when that side has a reason. Dress decides
 * whether the troupe is shown and stores if its side is batting; OnBallDead relies on that to tell
 * a reason from bad news. A dance runs with its sound and particles until the next run-up calls
 * Rest.
 */
#include "presentation/stadium/CheerleadersController.h"

#include "core/sound/SoundManager.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Particles.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/MatchTeams.h"
#include "match/cast/PlayerLook.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/sounds/MatchSounds.h"
#include "ui/SceneParts.h"

REFLECT(CheerleadersController)
{
    FIELD(m_IsForUser);
    FIELD(totalNoOfClips);
    FIELD(m_Troupe);
    FIELD(m_Podium);
}

namespace
{
constexpr float DanceBlendSeconds = 0.25f;
}

void CheerleadersController::OnCreate()
{
    MatchEvents& events = MatchEvents::Get();
    events.onMatchBegun.Add(this, &CheerleadersController::Dress);
    // Dressed again for each innings, as the sides swap batting and bowling and the kit depends on
    // that.
    events.onInningsBegun.Add(this, &CheerleadersController::Dress);
    events.onBallDead.Add(this, &CheerleadersController::OnBallDead);
    events.onRunUp.Add(this, &CheerleadersController::Rest);
}

void CheerleadersController::Dress(const MatchInfo& match)
{
    const int                     side = m_IsForUser ? match.userTeam : match.opponentTeam;
    const std::optional<TeamInfo> team = FindTeam(side);
    // True if both are true or both false: when the user bowls, the opponent's troupe has false on
    // both sides and so belongs to the batting side.
    m_IsBatting                        = match.GetIsUserBatting() == m_IsForUser;
    // Hidden before the early return below, so a troupe from an earlier call doesn't stay in
    // sight.
    SetShown(m_Troupe, team && !match.laws.GetIsInWhites());
    if (!team || match.laws.GetIsInWhites() || !m_Troupe)
        return;

    ChangeKit(*m_Troupe.Get(), TeamLook::Make(*team, m_IsBatting ? TeamLook::Role::Batting : TeamLook::Role::Bowling, false));
    // The podium is optional, and a side without a known colour gets the default one.
    if (Material* paint = m_Podium ? m_Podium.Get()->GetMaterial() : nullptr)
        paint->SetColor("_BaseColor", GetTeamColor(side).value_or(Color()));
}

void CheerleadersController::OnBallDead(const BallOutcome& ball)
{
    // A batting side celebrates boundaries, a bowling side wickets.
    const bool isReason = m_IsBatting ? ball.isBoundary : ball.outEvent != BattingStatus::kNone;
    // An inactive troupe is one that Dress has hidden, so its sound and effects are left out too.
    if (!isReason || !m_Troupe || !m_Troupe.Get()->GetIsActive())
        return;
    PlayMatchSound(SoundEventID::SFX_Cheerleader);
    SetTrigger();
    StartEffects();
}

void CheerleadersController::SetTrigger()
{
    constexpr float EarliestPart = 0.1f, LatestPart = 0.25f;  // each dancer starts a little differently

    // Counts from 1 to the number of clips and starts over: with 3 clips, 0 leads to 1, 1 to 2 and
    // 3 back to 1. The number of clips must not be zero, because of the remainder.
    clipIndex = clipIndex % totalNoOfClips + 1;
    for (Animator* dancer : GetGameObject().GetAllBelow<Animator>())
        dancer->Play("Dance" + std::to_string(clipIndex), Random::Other().Float(EarliestPart, LatestPart), DanceBlendSeconds);
}

void CheerleadersController::StartEffects()
{
    for (Particles* effect : GetGameObject().GetAllBelow<Particles>())
        effect->Play();
}

void CheerleadersController::Rest()
{
    SoundManager::Instance().StopSound(SoundEventID::SFX_Cheerleader);
    // Comes at each run-up, so dancers who are already in their first state are left alone instead
    // of being started again. The others begin at a random part of the idle clip, which keeps them
    // out of step.
    for (Animator* dancer : GetGameObject().GetAllBelow<Animator>())
        if (!dancer->GetIsInFirstState())
            dancer->Play("Idle", Random::Other().Part(), DanceBlendSeconds);
}
