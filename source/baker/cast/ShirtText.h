#pragma once

#include "baker/cast/Body.h"
#include "data/tables/ShowTables.h"
#include "engine/drawing/ImageData.h"

#include <vector>

// Names and numbers on a shirt's back: a small piece of cloth for each letter, which shows one letter of a texture. To write a
// name, the match changes their texture positions.
namespace ShirtText
{
inline constexpr std::size_t LettersOfName = 10;

enum class Number { OneDigit, TwoDigits };

// The pieces for ten letters, then for the digits, in the order in which the match writes them.
Sculpture Sculpt(Number number);

// For modes with sponsors: three letters of the team below the number, and the sponsor's name at the front.
Sculpture SculptCountryCard();
Sculpture SculptSponsorCard();

ImageData Paint();  // white with dark edges, tinted by the material

// The texture positions for each letter: "A", " ", "-", "DL7" and "DR7" for the left and right of two digits, "S7" for a single
// one.
std::vector<UVMapping> GetGlyphs();
}
