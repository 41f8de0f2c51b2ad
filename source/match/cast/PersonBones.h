#pragma once

#include "engine/scenes/Component.h"

#include <memory>

class Mesh;

// Makes the objects that the bones of a mesh name, below its own object and where they are at rest, so that whatever
// follows bones or hangs on them finds them. A child that has the name of a bone becomes it, with all that it carries:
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
