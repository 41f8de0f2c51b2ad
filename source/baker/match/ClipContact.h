#pragma once

#include "baker/Recipe.h"
#include "engine/Math.h"

#include <optional>
#include <string>

// When and where a clip meets the ball.
struct ClipContact
{
    float   seconds = 0;
    Vector3 place   = Zero;
};

// Measured from a clip such as "Clips/Shots/Pull"; none if it doesn't exist, or doesn't meet a ball.
std::optional<ClipContact> ReadContact(Baking& baking, const std::string& clip);

// The same for clips that a table describes. While a clip doesn't exist yet, this returns the table's values; later the build
// fails if the clip meets the ball elsewhere. Places in clips are relative to the player at the start; other tables pass a
// function that converts them.
ClipContact FindContact(Baking& baking, const std::string& clip, const ClipContact& plan,
                        Vector3 (*getPlace)(Vector3 inClip) = nullptr);
