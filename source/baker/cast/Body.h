#pragma once

#include "baker/cast/Cage.h"

// Near models are for players higher than about 170 pixels; far ones have a fifth of the triangles.
enum class Detail { Near, Far };

// The parts of a person without gear. Clothes, head and arms are separate shells with edges that turn inwards, so that borders
// look clean, and each part can have its own material.
namespace Body
{
Sculpture SculptClothes(Detail detail);  // shirt, trousers, shoes
Sculpture SculptSuit(Detail detail);     // the same with a jacket
Sculpture SculptShoes(Detail detail);
Sculpture SculptHead(Detail detail);

enum class Hands { Bare, Gloved, Cuffed };  // gloves hide all beyond the wrist, a jacket all above it
Sculpture SculptArms(Detail detail, Hands hands);

// A finger or a thumb of the right hand, also of a glove.
struct FingerPlan
{
    Surface surface;
    int     sides       = 6;
    int     rings       = 4;
    bool    isSegmented = false;  // with padding in three parts
};
void AddFinger(Cage& cage, const Finger& finger, std::size_t index, const FingerPlan& plan);
}
