#include "match/ball/Stumps.h"

#include "engine/drawing/Material.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/manager/GameManager.h"

#include <cmath>

REFLECT(Stumps)
{
    METHOD(Blink);
}

namespace
{
constexpr std::size_t StumpCount      = 3;
constexpr float       HalfStump       = 0.355f;
constexpr float       Thickness       = 0.02f;
constexpr float       MiddleHalfWidth = 0.05f;
constexpr float       Gravity         = 9.81f;
constexpr float       BlinkSeconds    = 0.25f;
constexpr float       LiesBelow       = 0.2f;  // metres per second
constexpr Color       Lit{ 3.5f, 1.1f, 0.7f, 1 };

// What the ball does to a wicket. Away from the ball is forward.
struct Break
{
    int   stump   = -1;  // from the left as the bowler sees them; -1: none is hit
    float forward = 0;   // metres per second
};

Break GetBreak(Stumps::AnimationIndex index)
{
    using enum Stumps::AnimationIndex;
    switch (index)
    {
    case kBowled_LeftStump_Pacer: return { 2, 4.5f };
    case kBowled_MiddleStump_Pacer: return { 1, 5 };
    case kBowled_RightStump_Pacer: return { 0, 4.5f };
    case kBowled_LeftStump_Spinner_MF_M: return { 2, 1.6f };
    case kBowled_RightStump_Spinner_MF_M: return { 0, 1.6f };
    default: return { -1, 0.5f };
    }
}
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

void Stumps::OnCreate()
{
    for (std::size_t i = 0; i < m_Pieces.size(); ++i)
        if (GameObject* object = GetGameObject().GetChild(i))
            m_Pieces[i] = { object, object->GetTransform().GetLocalPosition(), i < StumpCount ? HalfStump : 0 };
}

void Stumps::PlayAnimation(AnimationIndex animIndex)
{
    if (animIndex == AnimationIndex::kIdle)
        return Reset();
    if (m_IsBroken)
        return;

    m_IsBroken         = true;
    const Break broken = GetBreak(animIndex);
    const float away   = GetTransform().GetPosition().z < 0 ? -1.0f : 1.0f;
    for (std::size_t i = 0; i < m_Pieces.size(); ++i)
    {
        const float aside = m_Pieces[i].stand.x;
        if (i >= StumpCount)
            Throw(m_Pieces[i], { aside * 18, 2.2f + broken.forward * 0.3f, away * broken.forward * 0.6f },
                  { 9 * away, 5, aside * 200 });
        else if (static_cast<int>(i) == broken.stump)
            Throw(m_Pieces[i], { aside * 6, 1 + broken.forward * 0.25f, away * broken.forward },
                  { away * broken.forward * 3, 0, -aside * 10 });
    }
}

void Stumps::Throw(Piece& piece, Vector3 velocity, Vector3 spin)
{
    piece.place    = piece.stand + Up * piece.halfHeight;
    piece.velocity = velocity;
    piece.spin     = spin;
    piece.isFlying = true;
}

void Stumps::OnStep()
{
    for (Piece& piece : m_Pieces)
        if (piece.isFlying)
            Move(piece, Clock::Get().GetStepSeconds());
}

void Stumps::Move(Piece& piece, float seconds)
{
    GameObject* object = piece.object.Get();
    if (!object)
        return;
    piece.velocity.y -= Gravity * seconds;
    piece.place += piece.velocity * seconds;

    const float speed = glm::length(piece.spin);
    Quaternion  turn  = object->GetTransform().GetLocalRotation();
    if (speed > 0)
        turn = glm::angleAxis(speed * seconds, piece.spin / speed) * turn;

    // What touches the ground comes to lie flat on it.
    const Vector3 along = turn * Up;
    const float   reach = Thickness + piece.halfHeight * std::abs(along.y);
    if (piece.place.y < reach)
    {
        constexpr float Kept = 0.6f, Bounce = 0.3f, Settling = 9;
        const Vector3   flat = Vector3(along.x, 0, along.z);
        if (piece.halfHeight > 0 && flat != Zero)
            turn = glm::slerp(turn, Quaternion(along, glm::normalize(flat)) * turn, std::min(1.0f, Settling * seconds));
        piece.place.y  = reach;
        piece.velocity = piece.velocity * Vector3(Kept, -Bounce, Kept);
        piece.spin *= Kept;
        piece.isFlying = glm::length(piece.velocity) > LiesBelow || std::abs(along.y) > 0.02f * (piece.halfHeight > 0 ? 1 : 50);
    }
    object->GetTransform().SetLocalPose(piece.place - turn * Up * piece.halfHeight, turn);
}

void Stumps::PlayStumpLightAnimation()
{
    const GameManager* game = GameManager::Instance();
    if (game &&
        (game->GetMatchType() == Defines::MatchType::TEST_MATCH || game->GetGameMode() == Defines::GameMode::LEGEND_MODE))
        return;
    StopStumpLightAnimation();
    Blink();
    CallRepeatedly("Blink", BlinkSeconds, BlinkSeconds);
}

void Stumps::Blink()
{
    ShowLit(!m_IsLit);
}

void Stumps::StopStumpLightAnimation()
{
    CancelCalls("Blink");
    ShowLit(false);
}

void Stumps::ShowLit(bool isLit)
{
    if (isLit == m_IsLit)
        return;
    m_IsLit = isLit;
    for (const Piece& piece : m_Pieces)
        if (GameObject* object = piece.object.Get())
            if (MeshRenderer* renderer = object->Get<MeshRenderer>())
                if (Material* material = renderer->GetMaterial())
                    material->SetColor("_BaseColor", isLit ? Lit : Color());
}

void Stumps::Reset()
{
    StopStumpLightAnimation();
    m_IsBroken = false;
    for (Piece& piece : m_Pieces)
    {
        piece.isFlying = false;
        if (GameObject* object = piece.object.Get())
            object->GetTransform().SetLocalPose(piece.stand, NoRotation);
    }
}
