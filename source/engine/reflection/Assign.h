#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class Type;

// Puts what a file says into a value of any type that can hold it, so that a field may change from int to float and old
// files stay readable. False if it doesn't fit; the value is then as it was.
[[nodiscard]] bool AssignInteger(const Type& type, void* value, std::int64_t number);
[[nodiscard]] bool AssignUnsigned(const Type& type, void* value, std::uint64_t number);
[[nodiscard]] bool AssignReal(const Type& type, void* value, double number);
[[nodiscard]] bool AssignText(const Type& type, void* value, std::string_view text);  // texts, names of enum values, colours

double ReadReal(const Type& type, const void* value);

// "a whole number from 0 to 255": what a value of the type may be, for error messages.
std::string DescribeExpected(const Type& type);
