#pragma once

#include <string>
#include <string_view>

// Texts as the screens show them.
namespace Extensions
{
std::string ToRoman(int number);  // "XIV"; thousands from 4000 on stand in brackets: "(IV)D"

// Shortens the text to `longest` characters, with two dots at the end: "ABCD..".
std::string Extended(std::string_view text, std::size_t longest);

// Shortens the text to `longest` characters.
std::string NormalizeLength(std::string_view text, std::size_t longest);

// Whether `text` contains `wanted`, in capitals or not.
bool Contains(std::string_view text, std::string_view wanted);

// "IND": the first letters as capitals; "NULL" for an empty text.
std::string Abbreviate(std::string_view text, std::size_t length);

// The short form of ids that players tell each other: the first three characters and the last three.
std::string ShortenToSixChar(std::string_view text);
}
