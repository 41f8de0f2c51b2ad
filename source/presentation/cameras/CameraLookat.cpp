/*
 * Turns the camera towards its target after the other movements of the frame. OnLateFrame frames
 * the subjects, lets a CamAutoZoom set the lens, and then corrects the aim in units of that lens.
 * The last aim is kept in m_Aim, from which the next frame turns on; without it, lens and aim jump
 * to their final values.
 */
#include "presentation/cameras/CameraLookat.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "match/cast/PersonBones.h"
#include "presentation/cameras/CamAutoZoom.h"

REFLECT(CameraLookat)
{
    HookOrder(950);  // after the followers have moved the camera, before its brain reads it
    FIELD(m_LagSeconds);
    FIELD(m_ElevationRange);
    FIELD(m_KeepsGround);
    FIELD(m_LongestLead);
}

namespace
{
constexpr Vector3 HalfPerson{ 0, 1, 0 };
}

float CameraLookat::GetAspect()
{
    return Canvas::GetScreenUnits().x / Canvas::GetScreenUnits().y;
}

CameraLookat::Subject CameraLookat::MakeSubject(GameObject* object)
{
    return { object, object && object->GetBelow<PersonBones>(true) };
}

void CameraLookat::SetTarget(GameObject* target, GameObject* companion, float room)
{
    m_Target    = MakeSubject(target);
    m_Companion = MakeSubject(companion);
    // The default room gives m_LongestLead, so callers can only shorten the lead.
    m_Room      = std::min(room, m_LongestLead);
}

std::optional<Vector3> CameraLookat::GetTargetPlace() const
{
    if (!m_Target.object)
        return {};
    return GetTarget()->GetTransform().GetPosition() + (m_Target.isPerson ? HalfPerson : Zero);
}

// Without a companion, feet and head repeat the target. A person standing at height 0 has the
// target at 1, the top at 2 and the bottom at 0. A companion 30 metres away, with 20 metres of
// room, counts as a place 20 metres along the way to him.
Framing CameraLookat::FrameSubjects(Vector3 target, float aspect) const
{
    const Vector3 ground(target.x, 0, target.z);
    const Vector3 top    = m_Target.isPerson ? target + HalfPerson : target;
    const Vector3 bottom = m_Target.isPerson || m_KeepsGround ? ground : target;
    Vector3       feet = target, head = target;
    if (const GameObject* companion = m_Companion.object.Get())
    {
        feet = MoveTowards(ground, companion->GetTransform().GetPosition(), m_Room);
        head = m_Companion.isPerson ? feet + 2.0f * HalfPerson : feet;
    }
    return FramePlaces(GetTransform().GetPosition(), std::array{ top, bottom, feet, head }, aspect);
}

void CameraLookat::OnLateFrame()
{
    constexpr float Headroom = 0.05f, HighestHead = 0.34f;  // of the picture's height, for the score bar

    VirtualCamera*               camera = GetComponent<VirtualCamera>();
    const std::optional<Vector3> target = GetTargetPlace();
    if (!camera || !target)
        return;
    const Vector3 eye    = GetTransform().GetPosition();
    const float   aspect = GetAspect();
    // Uses real time, so that the camera doesn't turn more slowly in slow motion.
    const float   seconds = Clock::Get().GetScale() > 0 ? Clock::Get().GetUnscaledFrameSeconds() : 0;
    const Framing framing = FrameSubjects(*target, aspect);
    if (CamAutoZoom* zoom = GetComponent<CamAutoZoom>())
        camera->SetFieldOfView(zoom->GetLens(camera->GetFieldOfView(), framing.lens, glm::distance(eye, *target),
                                             m_Aim ? std::optional(seconds) : std::nullopt));

    // Read after the zoom has set it, because the margins below are parts of this lens.
    const float lens = camera->GetFieldOfView();
    // With a lens of 10 degrees this aims 0.5 degrees higher. A lone person's head then stays at
    // most 3.4 degrees above the centre: with the head at 2 degrees, the aim is at least -1.4.
    Vector2     aim  = framing.aim + Vector2(0, Headroom * lens);
    // A narrow lens leaves out the legs, not the head.
    if (m_Target.isPerson && !m_Companion.object)
        aim.y = std::max(aim.y, GetAim(eye, *target + HalfPerson).y - HighestHead * lens);
    aim.y = std::clamp(aim.y, m_ElevationRange.x, m_ElevationRange.y);
    // The exponential makes the lag independent of the frame rate. A frame as long as m_LagSeconds
    // covers about 63% of the turn, and while time stands still the part is 0.
    if (m_Aim && m_LagSeconds > 0)
        aim = TurnAim(*m_Aim, aim, 1 - std::exp(-seconds / m_LagSeconds));
    // Comes after the limits and the lag, so that neither can push the target out of the picture.
    m_Aim = KeepInPicture(aim, GetAim(eye, *target), lens, aspect);
    GetTransform().SetRotation(GetRotationOfAim(*m_Aim));
}
