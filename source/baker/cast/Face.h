#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"
#include "match/cast/Expression.h"

// The painted features of one face, from content/Cast/Faces.
struct FaceLook
{
    Color skin{ 0.72f, 0.50f, 0.38f, 1 };
    Color hair{ 0.10f, 0.07f, 0.06f, 1 };
    Color eyes{ 0.26f, 0.15f, 0.08f, 1 };
    float stubble   = 0.1f;  // 0: freshly shaved, 1: a short full beard
    float crop      = 1;     // the density of the painted hair on the scalp, below the hair's model; 0: bald
    float browWidth = 1;
    float browArch  = 0.5f;  // 0 straight, 1 high
    float eyeHeight = 1;     // between the lids
    float lips      = 1;     // how full they are
    float smile     = 0.5f;  // 0 stern, 1 cheerful
    int   tattoo    = 0;     // its number; 0: none
    float age       = 0;     // 0 twenty, 1 sixty
    float makeUp    = 0;     // lipstick and lashes
};
ImageData PaintFace(const FaceLook& look, Expression expression = Expression::Calm);  // with ears and neck

// Positions in the proportions of the face, shared by the code for skin, hair and beards.
namespace Face
{
float GetTurn(Vector3 inFace);         // degrees from the nose, to either side
float GetHairline(float turnDegrees);  // as a height on the face
// 0 to 1: where a full beard grows, without the moustache. `shavedDown` lowers its upper edge, in metres.
float GetBeardCover(Vector3 inFace, float shavedDown = 0);
float GetMoustacheCover(Vector3 inFace);
float GetChinCover(Vector3 inFace);  // where a goatee grows
}
