#pragma once

#include "engine/Math.h"
#include "engine/drawing/ImageData.h"
#include "match/cast/Expression.h"

// One face, many people: what differs is painted, from a record in content/Cast/Faces.
struct FaceLook
{
    Color skin{ 0.72f, 0.50f, 0.38f, 1 };
    Color hair{ 0.10f, 0.07f, 0.06f, 1 };
    Color eyes{ 0.26f, 0.15f, 0.08f, 1 };
    float stubble   = 0.1f;  // 0 shaved this morning, 1 a full short beard
    float crop      = 1;     // of the hair that is painted on the scalp, below what stands out: 0 bald
    float browWidth = 1;
    float browArch  = 0.5f;  // 0 straight, 1 high
    float eyeHeight = 1;     // between the lids
    float lips      = 1;     // how full they are
    float smile     = 0.5f;  // 0 stern, 1 cheerful
    int   tattoo    = 0;     // which one, if he has any
    float age       = 0;     // 0 twenty, 1 sixty
    float makeUp    = 0;     // lipstick and lashes
};
ImageData PaintFace(const FaceLook& look, Expression expression = Expression::Calm);  // with ears and neck

// Places in the proportions of the face, shared by painter, hair and beards.
namespace Face
{
float GetTurn(Vector3 inFace);         // degrees from the nose, to either side
float GetHairline(float turnDegrees);  // its height
// 0 to 1: where a full beard grows, without the moustache. Its upper edge may be shaved lower by so many metres.
float GetBeardCover(Vector3 inFace, float shavedDown = 0);
float GetMoustacheCover(Vector3 inFace);
float GetChinCover(Vector3 inFace);  // a goatee's share of the beard
}
