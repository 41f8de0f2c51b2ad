#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class Type;

// Assigns a value from a file to any type that can hold it, so that a field can change from int to float, and old files can
// still be read. False, without a change, if it doesn't fit.
[[nodiscard]] bool AssignInteger(const Type& type, void* value, std::int64_t number);
[[nodiscard]] bool AssignUnsigned(const Type& type, void* value, std::uint64_t number);
[[nodiscard]] bool AssignReal(const Type& type, void* value, double number);
[[nodiscard]] bool AssignText(const Type& type, void* value, std::string_view text);  // texts, names of enum values, colours

double ReadReal(const Type& type, const void* value);

// For error messages: "a whole number from 0 to 255".
std::string DescribeExpected(const Type& type);
