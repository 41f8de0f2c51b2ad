/*
 * Keeps a set of the enumerations that content may extend, and appends names and numbers to those.
 * OpenForNames objects fill the set, and AddNames skips any enumeration that is unknown or not in
 * it.
 */
#include "engine/reflection/AddedNames.h"

#include "engine/reflection/TypeBuilder.h"

#include <set>

namespace
{
std::set<std::string_view>& GetOpenEnumerations()
{
    // Created on first use, because static OpenForNames objects in other files may be constructed
    // before this file's statics. The views don't own their text, so it must outlive the set.
    static std::set<std::string_view> enumerations;
    return enumerations;
}

// Goes on where REFLECT_ENUM has ended.
class Extension : TypeBuilderBase
{
public:
    // The table of types owns them, and only shows them to others as constant.
    explicit Extension(const Type& enumeration)
        : TypeBuilderBase(const_cast<Type&>(enumeration))
    {}

    void Add(std::string_view name, std::int64_t number) { AddValues(name, { &number, 1 }); }
};
}

OpenForNames::OpenForNames(std::string_view enumeration)
{
    GetOpenEnumerations().insert(enumeration);
}

bool GetIsOpenForNames(const Type& type)
{
    return GetOpenEnumerations().contains(type.GetName());
}

void AddNames(const AddedNames& names)
{
    for (const auto& [enumeration, values] : names)
    {
        const Type* const type = Type::Find(enumeration);
        if (!type || !GetIsOpenForNames(*type))
            continue;
        for (const auto& [name, number] : values)
            if (!std::ranges::count(type->GetEnumValues(), name, &EnumValue::name) &&
                !std::ranges::count(type->GetEnumValues(), number, &EnumValue::value))
                Extension(*type).Add(name, number);
    }
}
