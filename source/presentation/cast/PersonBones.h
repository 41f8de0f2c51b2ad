#pragma once

#include "engine/scenes/Component.h"

#include <memory>

class Mesh;

// Makes the objects that the bones of a mesh name, below its own object and where they are at rest, so that whatever
// follows bones or hangs on them finds them.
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
