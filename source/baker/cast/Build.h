#pragma once

#include "baker/cast/Cage.h"

#include <string>
#include <vector>

// The thickness of a body around its bones; 1 is the shape in BodyShape. Clothes and gear change with it, because everything on
// a bone grows with the bone.
struct BodyBuild
{
    std::string name;
    float       chest = 1, belly = 1, hips = 1;
    float       neck = 1, arms = 1, foreArms = 1;
    float       thighs = 1, shins = 1;
    float       bust      = 0;  // metres forward
    float       shoulders = 0;  // metres added on each side; the joints don't move
};
void ApplyBuild(Sculpture& sculpture, const BodyBuild& build);

// Changes a face by pushing a part of it, like clay, on both sides alike.
struct FacePush
{
    Vector3 at     = Zero;  // in the proportions of BodyShape::FromFace
    float   radius = 0.02f;
    Vector3 by     = Zero;
};
struct HeadBuild
{
    std::string           name;
    std::vector<FacePush> pushes;
};
void ApplyHead(Sculpture& sculpture, const HeadBuild& build);
