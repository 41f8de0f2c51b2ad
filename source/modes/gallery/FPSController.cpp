/*
 * Moves a visitor through the gallery in first person. Each frame first walks, if movement is
 * allowed, and then turns the view. The body turns sideways and the camera alone tilts, so walking
 * stays level wherever the visitor looks. The tilt lives in m_RotationX, which is written by the
 * player's input or, during a popup, by a tween.
 */
#include "modes/gallery/FPSController.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Tweens.h"

REFLECT(FPSController)
{
    FIELD(m_PlayerCamera);
    FIELD(m_Body);
    FIELD(m_WalkingSpeed);
    FIELD(m_LookSpeed);
    FIELD(m_LookXLimit);
    FIELD(m_LowerBoundCamera);
    FIELD(m_UpperBoundCamera);
}

namespace
{
constexpr float WalkSeconds  = 0.2f;   // to a showcase
constexpr float SkinMetres   = 0.02f;  // kept between the visitor and a wall
constexpr int   MostDeflects = 3;      // along walls, into a corner
}

void FPSController::OnFrame()
{
    const float seconds = Clock::Get().GetFrameSeconds();
    if (m_CanMove)
    {
        const Input& input = Input::Get();
        Vector3      way =
            GetTransform().GetForward() * input.GetAxis("Vertical") + GetTransform().GetRight() * input.GetAxis("Horizontal");
        Walk(way * (m_WalkingSpeed * seconds));
    }
    // Runs even when the visitor can't move, because the tilt of a popup reaches the camera
    // through it.
    Look(seconds);
}

// Casts the body along the movement, goes as far as is free, and tries again with what is left
// along the wall. After three casts the remainder is dropped.
void FPSController::Walk(Vector3 way)
{
    way.y = 0;
    for (int i = 0; i < MostDeflects && glm::length(way) > 0.0001f; ++i)
    {
        const std::optional<Physics::Hit> hit  = Physics::Get().CastCollider(*m_Body.Get(), way);
        // Stops short of the wall: a hit at 0.05 m allows 0.03 m. Closer than the skin, the result
        // is 0 and not a step back.
        const Vector3                     free = hit ? glm::normalize(way) * std::max(hit->distance - SkinMetres, 0.0f) : way;
        GetTransform().SetPosition(GetTransform().GetPosition() + free);
        if (!hit)
            return;
        // Slides along the wall with the rest of the movement.
        Vector3 wall = hit->normal;
        wall.y       = 0;
        way -= free;
        // A floor or ceiling has almost no level part in its normal, and normalizing that would
        // divide by nearly 0. For a wall, the part of the movement that points into it is removed.
        if (glm::length(wall) > 0.01f)
            way -= glm::normalize(wall) * glm::dot(way, glm::normalize(wall));
    }
}

void FPSController::Look(float seconds)
{
    const Input& input = Input::Get();
    // Looking up lowers the angle: a full axis at 120 degrees a second gives -12 degrees in 0.1
    // seconds. The limit keeps it between -45 and 45 by default.
    if (m_CanMove && m_CanRotateX)
        m_RotationX = std::clamp(m_RotationX - input.GetAxis("LookUp") * m_LookSpeed * seconds, -m_LookXLimit, m_LookXLimit);
    m_PlayerCamera.Get()->GetTransform().SetLocalRotation(FromEulerDegrees({ m_RotationX, 0, 0 }));
    if (m_CanMove)
        GetTransform().SetRotation(GetTransform().GetRotation() *
                                   FromEulerDegrees({ 0, input.GetAxis("LookAcross") * m_LookSpeed * seconds, 0 }));
}

void FPSController::SetCameraOnShowPopup(bool isFree, bool looksUp)
{
    constexpr float SecondsUp = 0.3f, SecondsDown = 0.25f;

    m_CanRotateX = isFree;
    // A former tilt must end first, or two tweens would write m_RotationX at once. When the camera
    // is freed, it keeps the angle that it has reached, and `looksUp` has no effect.
    Tweens::Get().Stop(m_Tilt);
    if (!isFree)
        m_Tilt = Tweens::Get().Start([this] { return m_RotationX; }, looksUp ? m_UpperBoundCamera : m_LowerBoundCamera,
                                     looksUp ? SecondsUp : SecondsDown, [this](float degrees) { m_RotationX = degrees; },
                                     { .target = this });
}

// Sets position and rotation directly through tweens, without the collision casts of Walk, so the
// point itself must be a place where the visitor can stand.
void FPSController::WalkTo(const GameObject& point)
{
    Tweens::Get().Start(
        { GetTransform(), &Transform::GetPosition, &Transform::SetPosition, point.GetTransform().GetPosition(), WalkSeconds });
    Tweens::Get().Start(
        { GetTransform(), &Transform::GetRotation, &Transform::SetRotation, point.GetTransform().GetRotation(), WalkSeconds });
}
