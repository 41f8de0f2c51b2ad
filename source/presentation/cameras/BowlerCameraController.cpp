#include "presentation/cameras/BowlerCameraController.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"

REFLECT(BowlerCameraController)
{
    FIELD(m_BehindBowler);
    FIELD(m_AbovePitch);
    FIELD(m_BehindRelease);
    FIELD(m_BattingEnd);
    FIELD(m_FieldOfView);
    FIELD(m_BattingFieldOfView);
}

namespace
{
constexpr float AimingSeconds = 0.9f;
constexpr float RunUpSeconds  = 3.2f;
}

BowlerCameraController::Shot BowlerCameraController::GetShot(const Handle<GameObject>& place)
{
    const GameObject* object = place.Get();
    return object ? Shot{ object->GetTransform().GetPosition(), object->GetTransform().GetRotation() } : Shot();
}

void BowlerCameraController::SetLens(float fieldOfViewDegrees) const
{
    if (VirtualCamera* camera = GetComponent<VirtualCamera>())
        camera->SetFieldOfView(fieldOfViewDegrees);
}

void BowlerCameraController::SetMark(Vector3 mark, bool isMirrored)
{
    m_Mark       = mark;
    m_IsMirrored = isMirrored;
}

void BowlerCameraController::PlayBowlingCameraAnimation(bool isIdleAnim, float normalisedTime, float speedMultiplier,
                                                        float delay)
{
    Shot behind = GetShot(m_BehindBowler);
    behind.place.z += m_Mark.z;
    Shot to = GetShot(isIdleAnim ? m_AbovePitch : m_BehindRelease);
    // Slow bowlers come from near: it doesn't go back while they run.
    to.place.z = std::max(to.place.z, behind.place.z);
    SetLens(m_FieldOfView);
    Start(behind, to, isIdleAnim ? AimingSeconds : RunUpSeconds, normalisedTime, speedMultiplier, delay);
}

void BowlerCameraController::PlayBattingCameraAnimation(float normalisedTime, float speedMultiplier)
{
    SetLens(m_BattingFieldOfView);
    Start(GetShot(m_BattingEnd), GetShot(m_BattingEnd), RunUpSeconds, normalisedTime, speedMultiplier, 0);
}

void BowlerCameraController::Start(const Shot& from, const Shot& to, float seconds, float part, float speed, float delay)
{
    m_From    = from;
    m_To      = to;
    m_Seconds = seconds;
    m_Part    = part;
    m_Speed   = speed;
    m_Delay   = delay;
    Show();
}

void BowlerCameraController::OnFrame()
{
    const float seconds = Clock::Get().GetFrameSeconds();
    if (m_Speed == 0 || (m_Delay -= seconds) > 0)
        return;
    m_Part = Clamp01(m_Part + m_Speed * seconds / m_Seconds);
    Show();
    if (m_Part != (m_Speed > 0 ? 1.0f : 0.0f))
        return;
    m_Speed = 0;
    if (const std::function<void()> arrived = std::exchange(m_OnArrived, nullptr))
        arrived();
}

void BowlerCameraController::Show()
{
    const float part     = Apply(Ease::InOutSine, m_Part);
    Vector3     place    = glm::mix(m_From.place, m_To.place, part);
    Quaternion  rotation = glm::slerp(m_From.rotation, m_To.rotation, part);
    if (m_IsMirrored)
    {
        place.x    = -place.x;
        rotation.y = -rotation.y;
        rotation.z = -rotation.z;
    }
    GetTransform().SetPose(place, rotation);
}
