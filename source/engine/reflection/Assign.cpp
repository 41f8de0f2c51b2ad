/*
 * Converts integers, reals and texts to whatever type a field has, and writes only when the value
 * fits. AssignUnsigned and AssignReal pass on to AssignInteger what it can represent, so the range
 * checks for small types are in one place. DescribeExpected uses the same ranges to put into words
 * what a type accepts.
 */
#include "engine/reflection/Assign.h"

#include "engine/ColorText.h"
#include "engine/reflection/AddedNames.h"
#include "engine/reflection/Type.h"

#include <fmt/format.h>
#include <limits>

namespace
{
struct Range
{
    std::int64_t smallest;
    std::int64_t largest;
};

Range GetRange(const Type& type)
{
    // Eight bytes are handled apart, because a shift by 64 bits is undefined. The upper limit for
    // unsigned ones is that of int64_t, since the number to compare is signed.
    if (type.GetSize() >= sizeof(std::int64_t))
        return { type.GetIsSigned() ? std::numeric_limits<std::int64_t>::min() : 0, std::numeric_limits<std::int64_t>::max() };
    // One byte gives a count of 256, so -128 to 127 if signed and 0 to 255 if not.
    const std::int64_t count = std::int64_t{ 1 } << (8 * type.GetSize());
    return type.GetIsSigned() ? Range{ -count / 2, count / 2 - 1 } : Range{ 0, count - 1 };
}

void WriteReal(const Type& type, void* value, double number)
{
    if (type.GetSize() == sizeof(float))
        *static_cast<float*>(value) = static_cast<float>(number);
    else
        *static_cast<double*>(value) = number;
}
}

bool AssignInteger(const Type& type, void* value, std::int64_t number)
{
    switch (type.GetKind())
    {
    // Not checked for precision: 16777217 becomes 16777216 in a float.
    case Type::Kind::Real: WriteReal(type, value, static_cast<double>(number)); return true;
    case Type::Kind::Bool:
        if (number != 0 && number != 1)
            return false;
        break;
    case Type::Kind::Integer:
    case Type::Kind::Enumeration:  // any number: flags are combined
        if (const Range range = GetRange(type); number < range.smallest || number > range.largest)
            return false;
        break;
    default: return false;
    }
    type.WriteInteger(value, number);
    return true;
}

bool AssignUnsigned(const Type& type, void* value, std::uint64_t number)
{
    if (number <= static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max()))
        return AssignInteger(type, value, static_cast<std::int64_t>(number));
    // The number is above the largest int64_t here, so among integers only an unsigned one of 64
    // bits can hold it. AssignReal rounds it for real types and refuses it for others, since it is
    // beyond its Limit.
    if (type.GetKind() != Type::Kind::Integer || type.GetSize() < sizeof(number) || type.GetIsSigned())
        return AssignReal(type, value, static_cast<double>(number));
    type.WriteInteger(value, static_cast<std::int64_t>(number));
    return true;
}

bool AssignReal(const Type& type, void* value, double number)
{
    if (type.GetKind() == Type::Kind::Real)
    {
        // Infinities and NaN exist in a float too, so they pass. A finite 1e300 doesn't fit and
        // leaves the field as it was.
        const bool fits =
            type.GetSize() > sizeof(float) || !std::isfinite(number) || std::abs(number) <= std::numeric_limits<float>::max();
        if (fits)
            WriteReal(type, value, number);
        return fits;
    }
    constexpr double Limit = 9.2e18;  // a little inside what 64 bits hold
    // The limit is tested first, because converting a double outside the range of int64_t is
    // undefined. NaN fails this comparison as well. 2.0 is then accepted as 2, while 2.5 is
    // refused.
    return std::abs(number) < Limit && std::trunc(number) == number &&
           AssignInteger(type, value, static_cast<std::int64_t>(number));
}

bool AssignText(const Type& type, void* value, std::string_view text)
{
    if (type.GetKind() == Type::Kind::Text)
    {
        *static_cast<std::string*>(value) = text;
        return true;
    }
    // Compared by address, which relies on a single Type object for Color.
    if (&type == &Type::Of<Color>())
    {
        const std::optional<Color> color = ColorFromText(text);
        if (color)
            *static_cast<Color*>(value) = *color;
        return color.has_value();
    }
    if (type.GetKind() != Type::Kind::Enumeration)
        return false;
    const std::optional<std::int64_t> number = EnumFromText(type, text);
    if (number)
        type.WriteInteger(value, *number);
    return number.has_value();
}

double ReadReal(const Type& type, const void* value)
{
    return type.GetSize() == sizeof(float) ? static_cast<double>(*static_cast<const float*>(value))
                                           : *static_cast<const double*>(value);
}

std::string DescribeExpected(const Type& type)
{
    switch (type.GetKind())
    {
    case Type::Kind::Bool: return "true or false";
    case Type::Kind::Real: return "a number";
    case Type::Kind::Text: return "a text";
    case Type::Kind::List: return "a list";
    case Type::Kind::Optional: return DescribeExpected(*type.GetOptional().value);
    case Type::Kind::Shared: return DescribeExpected(*type.GetShared().record);
    case Type::Kind::Integer:
    {
        const Range range = GetRange(type);
        return type.GetSize() < sizeof(int) ? fmt::format("a whole number from {} to {}", range.smallest, range.largest)
                                            : "a whole number";
    }
    case Type::Kind::Enumeration:
    {
        constexpr std::size_t MostNames = 12;
        std::string           names;
        // first() must not ask for more values than there are. With 15 values, 12 are named and "
        // ..." follows.
        for (const EnumValue& value : type.GetEnumValues().first(std::min(MostNames, type.GetEnumValues().size())))
            names += (names.empty() ? "" : ", ") + value.name;
        return fmt::format("one of {}{}{}", names, type.GetEnumValues().size() > MostNames ? " ..." : "",
                           GetIsOpenForNames(type) ? fmt::format(", or a new name from {}", AddedNamesFile)
                                                   : fmt::format(" ({} in the code)", type.GetName()));
    }
    default:
        if (&type == &Type::Of<Color>())
            return "a colour such as #2EB872";
        return type.GetName().empty() ? "an object" : type.GetName() + " with its fields";
    }
}
