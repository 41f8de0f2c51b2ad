#pragma once

#include "engine/scenes/Component.h"

#include <memory>

class Mesh;

// Creates an object for each bone of a mesh, where the bone is at rest, so that other components can follow the bones or hang
// on them. A child of the scene file that has the name of a bone is used for it, with everything that it carries:
//
//     Hand_R_J
//         BallObjectRightHand + SphereCollider
//             position = 0.02 -0.1 0      # from the wrist, as the arm hangs half raised
class PersonBones : public Component
{
    REFLECTED(PersonBones);

protected:
    void OnCreate() override;

private:
    void MakeBones();
    void PutShadowUnderFeet();

    std::shared_ptr<Mesh> m_Mesh;
};
