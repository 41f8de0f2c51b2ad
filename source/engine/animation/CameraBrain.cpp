/*
 * In each late frame, picks a virtual camera and moves the real one to it, blending place,
 * rotation and field of view from the view that was stored when the choice changed. Show only
 * notes the wish; OnLateFrame acts on it, and needs a Camera on the same object.
 */
#include "engine/animation/CameraBrain.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/drawing/Camera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Ease.h"

REFLECT(CameraBrain)
{
    // After everything has moved to its place in this frame.
    HookOrder(1000);
    FIELD(m_Channel);
}

void CameraBrain::OnEnable()
{
    // Makes the next late frame jump to its camera, without a blend from an outdated view.
    m_Live = nullptr;
}

void CameraBrain::Show(VirtualCamera* camera, float blendSeconds)
{
    // A caller may repeat the same camera in every frame; the blend time of the first call stays.
    if (m_Directed == camera)
        return;
    m_Directed     = camera;
    m_BlendSeconds = blendSeconds;
}

VirtualCamera* CameraBrain::Choose() const
{
    if (VirtualCamera* directed = m_Directed.Get(); directed && directed->GetIsActiveAndEnabled())
        return directed;
    const std::vector<VirtualCamera*>& active = VirtualCamera::GetActive();
    for (std::size_t i = active.size(); i-- > 0;)
        if (active[i]->GetChannel() == m_Channel)
            return active[i];
    return nullptr;
}

void CameraBrain::OnLateFrame()
{
    VirtualCamera* live   = Choose();
    Camera*        camera = GetComponent<Camera>();
    if (!live || !camera)
        return;

    const float seconds = Clock::Get().GetFrameSeconds();
    if (m_Live != live)
    {
        // Only a directed camera blends; one found by its channel takes over at once.
        if (m_Directed != live)
            m_BlendSeconds = 0;
        // The first camera is used immediately, because there is no view to blend from.
        m_BlendedSeconds = m_Live ? 0 : m_BlendSeconds;
        m_From           = { GetTransform().GetPosition(), GetTransform().GetRotation(), camera->GetFieldOfView() };
        m_Live           = live;
    }
    m_BlendedSeconds += seconds;

    // Without a blend time the comparison is false, so nothing is divided by 0 and the new view
    // applies fully. After 1 of 2 seconds, part is 0.5. The target is read anew in each frame, so
    // a moving camera is followed during the blend.
    const float      part = m_BlendedSeconds < m_BlendSeconds ? Apply(Ease::InOutSine, m_BlendedSeconds / m_BlendSeconds) : 1;
    const Vector3    position = live->GetTransform().GetPosition();
    const Quaternion rotation = live->Turn(seconds);
    GetTransform().SetPose(m_From.position + (position - m_From.position) * part, glm::slerp(m_From.rotation, rotation, part));
    camera->SetFieldOfView(Lerp(m_From.fieldOfViewDegrees, live->GetFieldOfView(), part));
    // During the blend, the subject may still be beyond the new camera's focus.
    camera->SetFocus(part < 1 ? 0 : live->GetFocus());
}
