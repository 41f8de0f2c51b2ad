#pragma once

#include <string>
#include <string_view>

// Texts as the screens show them.
namespace Extensions
{
std::string ToRoman(int number);  // "XIV"; thousands from 4000 on stand in brackets: "(IV)D"

// Cut to that many characters, with two dots at the end: "ABCD..".
std::string Extended(std::string_view text, std::size_t longest);

// Cut to that many characters.
std::string NormalizeLength(std::string_view text, std::size_t longest);

// Whether a search finds it. Small or capital letters don't matter.
bool Contains(std::string_view text, std::string_view wanted);

// "IND": the first letters as capitals; "NULL" for an empty text.
std::string Abbreviate(std::string_view text, std::size_t length);

// How players read their ids to each other: the first three characters and the last three.
std::string ShortenToSixChar(std::string_view text);
}
