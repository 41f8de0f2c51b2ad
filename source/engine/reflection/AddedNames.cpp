#include "engine/reflection/AddedNames.h"

#include "engine/reflection/TypeBuilder.h"

namespace
{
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

void AddNames(const AddedNames& names)
{
    for (const auto& [enumeration, values] : names)
    {
        const Type* const type = Type::Find(enumeration);
        if (!type || type->GetKind() != Type::Kind::Enumeration)
            continue;
        for (const auto& [name, number] : values)
            if (!std::ranges::count(type->GetEnumValues(), name, &EnumValue::name) &&
                !std::ranges::count(type->GetEnumValues(), number, &EnumValue::value))
                Extension(*type).Add(name, number);
    }
}
