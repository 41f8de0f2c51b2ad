#pragma once

#include "baker/cast/Body.h"
#include "data/tables/ShowTables.h"
#include "engine/drawing/ImageData.h"

#include <vector>

// Names and numbers on the back: small pieces of cloth on the shirt, one for each letter, that show letters of a picture.
// Writing a name gives them other places in the picture.
namespace ShirtText
{
inline constexpr std::size_t LettersOfName = 10;

enum class Number { OneDigit, TwoDigits };

// Ten letters, then the digits, in the order in which the match writes them.
Sculpture Sculpt(Number number);

// Worn where a mode has sponsors: three letters of his team below the number, and the sponsor's name on the belly.
Sculpture SculptCountryCard();
Sculpture SculptSponsorCard();

ImageData Paint();  // white with dark edges, tinted by the material

// Where in the picture a piece finds its letter: "A"; " "; "-"; "DL7" and "DR7" of two digits, "S7" of one.
std::vector<UVMapping> GetGlyphs();
}
