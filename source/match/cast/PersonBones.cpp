/*
 * Builds the tree of bone objects that a skinned mesh needs, each at its rest pose, when the
 * component is created. Afterwards the blob shadow gets the feet, which have to exist by then.
 */
#include "match/cast/PersonBones.h"

#include "engine/drawing/BlobShadow.h"
#include "engine/drawing/Mesh.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(PersonBones)
{
    Base<Component>();
    FIELD(m_Mesh);
}

void PersonBones::OnCreate()
{
    if (!m_Mesh)
        return;
    MakeBones();
    PutShadowUnderFeet();
}

void PersonBones::MakeBones()
{
    GameObject& root = GetGameObject();
    for (const MeshBone& bone : m_Mesh->GetData().bones)
    {
        // A bone already in its place is left untouched, with its present pose.
        if (root.FindPath(bone.path))
            continue;
        // Bones are listed from the root outwards, so the parent already exists.
        const std::size_t slash  = bone.path.rfind('/');
        const bool        isRoot = slash == std::string::npos;
        GameObject*       parent = isRoot ? nullptr : root.FindPath(bone.path.substr(0, slash));
        const std::string name   = isRoot ? bone.path : bone.path.substr(slash + 1);
        GameObject*       made   = root.FindPath(name);  // an object of the scene file that carries something for this bone
        if (!made)
            made = &GameObject::Create(name, &root);
        // The parent is set before the pose. The pose is given in world space, and hanging the
        // object elsewhere afterwards could move it.
        made->SetParent(parent ? parent : &root);

        // The mesh stores the way from model space to the bone, so the inverse is the bone's own
        // pose at rest. Its fourth column is the position: if `toBone` moves by -1 in y, the bone
        // rests 1 above the root. This replaces any pose an adopted object had.
        const Matrix4 atRest = glm::inverse(bone.toBone);
        made->GetTransform().SetPose(root.GetTransform().ToWorld(Vector3(atRest[3])),
                                     root.GetTransform().GetRotation() * glm::quat_cast(atRest));
    }
}

void PersonBones::PutShadowUnderFeet()
{
    BlobShadow* shadow = GetGameObject().GetBelow<BlobShadow>(true);
    if (!shadow)
        return;
    std::vector<Handle<GameObject>> feet;
    // A foot that the model lacks is left out, so the list may have fewer than two entries.
    for (const char* foot : { "Foot_L_J", "Foot_R_J" })
        if (GameObject* bone = GetGameObject().FindBelow(foot))
            feet.emplace_back(bone);
    shadow->SetFeet(std::move(feet));
}
