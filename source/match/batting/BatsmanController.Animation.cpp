#include "match/batting/BatsmanController.h"

#include "core/util/MathUtilities.h"
#include "data/tables/BattingTables.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/resources/Resources.h"
#include "match/ball/Ball.h"
#include "match/cast/ClipSound.h"

#include <array>

namespace
{
// Who has done with one of these takes his stance.
constexpr std::array<std::string_view, 10> IdlesBeforeStance{ "BeforeStance_v2",  "Idle_v2",           "Idle_Batspin_v1",
                                                              "BeforeStance_v3",  "BeforeStance_v4",   "BeforeStance_v2_R",
                                                              "Idle_v2_R",        "Idle_Batspin_v1_R", "BeforeStance_v3_R",
                                                              "BeforeStance_v4_R" };

// A stroke that began early takes longer, so that the bat still meets the ball; a late one hurries. Neither can do much.
float GetStrokeSpeed(float secondsEarly)
{
    return std::clamp(1 - 2.5f * secondsEarly, 0.7f, 1.2f);
}
}

void BatsmanController::PlayBatsmanAnim(AnimationIndex animIndex, float speedOffset, bool isOnStrike)
{
    const GameDataReader::BatsmanShotData* shot = GameDataReader::Instance().GetBatsmanShotData(static_cast<int>(animIndex));
    if (!shot)
        return GetModel(isOnStrike).Play(animIndex);

    m_CurrentShotType    = shot->shotType;
    m_CurrentProShotType = shot->footType;
    const auto clip      = Resources::Get().Load<Clip>("Clips/Shots/" + shot->ClipName);
    Animator*  animator  = GetStriker().GetAnimator();
    if (!clip || !animator)
        return;
    const float speed = GetStrokeSpeed(speedOffset);
    animator->SetSpeed(speed);
    animator->SetFloat("AnimatorSpeedMultiplier", 1);
    animator->SetClip("Elvane_backward_defence", clip);
    animator->Play("PlayShot", 0, 0.08f);
    MeetBall(*shot, *clip, speed);
}

void BatsmanController::OnBallComing()
{
    playReady();
    ResolveAIBatsmanMovement();
}

void BatsmanController::playReady()
{
    CancelCalls("OnTransitionToStanceAnimation");
    CancelCalls("OnTransitionToIdleAnimation");
    if (Animator* animator = GetStriker().GetAnimator())
        animator->SetBool("ReadyToPlayShot", true);
}

void BatsmanController::OnTransitionToStanceAnimation()
{
    PlayBatsmanAnim(AnimationIndex::kStanceDefensive, 0, true);
}

void BatsmanController::OnTransitionToIdleAnimation()
{
    // Some look around, some tap the pitch.
    const bool isLeft = m_BatsmanOnStrikeHandType == BatsmanHand::kLeftHand;
    const auto first  = static_cast<int>(isLeft ? AnimationIndex::kIdle_v3 : AnimationIndex::kIdle_v3_R);
    PlayBatsmanAnim(static_cast<AnimationIndex>(Random::Other().Int(first, first + 3)), 0, true);
}

void BatsmanController::OnAnimationFinished()
{
    const Animator* animator = GetStriker().GetAnimator();
    if (animator && std::ranges::find(IdlesBeforeStance, animator->GetStateName()) != IdlesBeforeStance.end())
        OnTransitionToStanceAnimation();
}

void BatsmanController::PlaySFXParent(const std::string& param)
{
    PlayClipSound(param);
}

void BatsmanController::OnStrikerPosed()
{
    const Animator* animator = GetStriker().GetAnimator();
    if (animator && animator->GetIsIn("PlayShot"))
        m_Reach.Bend(animator->GetStatePart() * m_StrokeSeconds);
}
