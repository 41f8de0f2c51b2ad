#include "match/ball/Stumps.h"

#include "core/defines/MatchTerms.h"
#include "data/tables/GameDataReader.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"

#include <array>

REFLECT(Stumps)
{}

namespace
{
constexpr float MiddleHalfWidth = 0.05f;
constexpr float BlinkSeconds    = 0.25f;
constexpr Color LitStump{ StumpsGlow, StumpsGlow, StumpsGlow, 1 }, LitBail{ 3.5f, 1.1f, 0.7f, 1 };

// By AnimationIndex
constexpr std::array Triggers{ "TriggerIdle",
                               "TriggerBowled_LeftStump_Pacer",
                               "TriggerBowled_MiddleStump_Pacer",
                               "TriggerBowled_RightStump_Pacer",
                               "TriggerBowled_LeftStump_Spinner_MF_M",
                               "TriggerBowled_RightStump_Spinner_MF_M",
                               "TriggerStumping" };
}

Stumps::AnimationIndex Stumps::GetBrokenBy(float x, bool isPacer)
{
    using enum AnimationIndex;
    if (!isPacer)
        return x >= 0 ? kBowled_LeftStump_Spinner_MF_M : kBowled_RightStump_Spinner_MF_M;
    return x > MiddleHalfWidth    ? kBowled_LeftStump_Pacer
           : x < -MiddleHalfWidth ? kBowled_RightStump_Pacer
                                  : kBowled_MiddleStump_Pacer;
}

void Stumps::PlayAnimation(AnimationIndex animIndex)
{
    if (animIndex == AnimationIndex::kIdle)
        return Reset();
    if (m_IsBroken)
        return;

    m_IsBroken = true;
    if (Animator* animator = GetComponent<Animator>())
        animator->SetTrigger(Triggers[static_cast<std::size_t>(animIndex)]);
}

void Stumps::PlayStumpLightAnimation()
{
    const MatchTerms& terms = GamePlayController::Instance()->GetTerms();
    if (terms.GetIsTest() || terms.GetIsMode(Defines::GameMode::LEGEND_MODE))
        return;
    StopStumpLightAnimation();
    Blink();
    CallRepeatedly(&Stumps::Blink, BlinkSeconds, BlinkSeconds);
}

void Stumps::Blink()
{
    ShowLit(!m_IsLit);
}

void Stumps::StopStumpLightAnimation()
{
    CancelCalls(&Stumps::Blink);
    ShowLit(false);
}

void Stumps::ShowLit(bool isLit)
{
    if (isLit == m_IsLit)
        return;
    m_IsLit = isLit;
    // The texture has the stumps twice: dark, and with a shining band.
    const std::vector<Vector2>& places = GameDataReader::Instance().GetStumpsUVMapping(isLit ? "stumps2" : "stumps1");
    for (MeshRenderer* renderer : GetGameObject().GetAllBelow<MeshRenderer>())
    {
        // Lights a copy of the mesh: the other end shares it, and stays dark. Bails shine as a whole.
        const std::shared_ptr<Mesh> own     = renderer->GetMesh() ? renderer->GetMesh()->Copy() : nullptr;
        const bool                  isStump = own && own->SetTexturePlaces(places);
        if (isStump)
            renderer->SetMesh(own);
        if (Material* material = renderer->GetMaterial())
            material->SetColor("_BaseColor", !isLit ? Color() : isStump ? LitStump : LitBail);
    }
}

void Stumps::Reset()
{
    StopStumpLightAnimation();
    m_IsBroken = false;
    if (Animator* animator = GetComponent<Animator>())
    {
        animator->ResetAllTriggers();
        animator->Play("Idle");
    }
}
