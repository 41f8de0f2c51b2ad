/*
 * Bends the fingers round a ball by overwriting joint rotations late in the frame, after the clip
 * has posed them. The joints are looked up when the ball is first visible and then kept.
 */
#include "match/cast/BallGrip.h"

#include "engine/animation/Clip.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"

REFLECT(BallGrip)
{}

void BallGrip::OnLateFrame()
{
    if (!GetComponent<MeshRenderer>()->GetIsEnabled())
        return;
    if (m_Joints.empty())
        FindJoints();
    // A joint that the model lacks has an empty handle and is skipped.
    for (const Joint& joint : m_Joints)
        if (GameObject* bone = joint.bone.Get())
            bone->GetTransform().SetLocalRotation(joint.turn);
}

// The grip is a whole pose. Only the joints below this hand are used.
void BallGrip::FindJoints()
{
    const auto        grip  = Resources::Get().Load<Clip>("Clips/Portraits/BallGrip");
    const GameObject& hand  = *GetGameObject().GetParent();
    const std::string below = hand.GetName() + "/";
    if (!grip)
        return;
    // A track "Arm/Hand_R_J/Thumb" gives the path "Thumb" below the hand. The slash in the search
    // text leaves out the hand's own track, so the wrist stays with the clip.
    for (const ClipTrack& track : grip->tracks)
        if (const std::size_t at = track.path.find(below); at != std::string::npos && !track.rotations.empty())
            m_Joints.push_back({ hand.FindPath(track.path.substr(at + below.size())), track.rotations.front() });
}
