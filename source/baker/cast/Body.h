#pragma once

#include "baker/cast/Cage.h"

// Near models are for players of more than about 170 pixels; far ones have a fifth of the triangles.
enum class Detail { Near, Far };

// People without their gear. Clothes, head and arms are shells of their own with turned-in edges, so that no ragged
// border can show, and each can have its own material.
namespace Body
{
Sculpture SculptClothes(Detail detail);  // shirt, trousers, shoes
Sculpture SculptSuit(Detail detail);     // the same with a jacket
Sculpture SculptShoes(Detail detail);
Sculpture SculptHead(Detail detail);

enum class Hands { Bare, Gloved, Cuffed };  // gloves hide everything beyond the wrist, a jacket everything up to it
Sculpture SculptArms(Detail detail, Hands hands);

// A finger or a thumb of the right hand, also of a glove.
struct FingerPlan
{
    Surface surface;
    int     sides       = 6;
    int     rings       = 4;
    bool    isSegmented = false;  // padded in three parts
};
void AddFinger(Cage& cage, const Finger& finger, std::size_t index, const FingerPlan& plan);
}
