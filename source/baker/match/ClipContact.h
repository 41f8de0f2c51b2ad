#pragma once

#include "baker/Recipe.h"
#include "engine/Math.h"

#include <optional>
#include <string>

// When a clip meets the ball, and where.
struct ClipContact
{
    float   seconds = 0;
    Vector3 place   = Zero;
};

// As measured from the clip, "Clips/Shots/Pull"; none if it isn't there, or meets no ball.
std::optional<ClipContact> ReadContact(Baking& baking, const std::string& clip);

// The same for clips that a table has plans for. Until somebody has made it, the table's plan stands in; afterwards the build
// fails when the clip meets the ball somewhere else. Clips measure from the place and in the directions in which the player
// stands as they begin; a table that doesn't says how it gets its places from them.
ClipContact FindContact(Baking& baking, const std::string& clip, const ClipContact& plan,
                        Vector3 (*getPlace)(Vector3 inClip) = nullptr);
