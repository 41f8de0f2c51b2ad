#pragma once

#include "baker/cast/Cage.h"

#include <string>
#include <vector>

// How thick a body is around its bones; 1 is the human that the sculptor knows. Everything worn follows, because what
// follows a bone grows with it.
struct BodyBuild
{
    std::string name;
    float       chest = 1, belly = 1, hips = 1;
    float       neck = 1, arms = 1, foreArms = 1;
    float       thighs = 1, shins = 1;
    float       bust      = 0;  // metres forward
    float       shoulders = 0;  // metres wider on each side; the joints stay where they are
};
void ApplyBuild(Sculpture& sculpture, const BodyBuild& build);

// A face of its own: places are pushed as a thumb pushes clay, on both sides alike.
struct FacePush
{
    Vector3 at     = Zero;  // in the proportions of the face
    float   radius = 0.02f;
    Vector3 by     = Zero;
};
struct HeadBuild
{
    std::string           name;
    std::vector<FacePush> pushes;
};
void ApplyHead(Sculpture& sculpture, const HeadBuild& build);
