#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

class Type;

// Lets content add names to an enumeration. It stands beside REFLECT_ENUM:
//     const OpenForNames s_OpenStadiums("StadiumTags");
class OpenForNames
{
public:
    explicit OpenForNames(std::string_view enumeration);
};

bool GetIsOpenForNames(const Type& type);

// Values that only content knows, such as a ground that no code mentions: by enumeration, their names and numbers.
using AddedNames = std::map<std::string, std::map<std::string, std::int64_t>>;

inline constexpr std::string_view AddedNamesFile = "Settings/AddedNames.json";

// From now on, files, saves and scripts know them like those in REFLECT_ENUM. Call it before other threads read files. A name or
// number that the enumeration has already is left out.
void AddNames(const AddedNames& names);
