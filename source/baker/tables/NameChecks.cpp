#include "baker/Records.h"
#include "baker/tables/SourceTable.h"
#include "core/defines/ManagerTypes.h"
#include "engine/reflection/AddedNames.h"

#include <fmt/format.h>

// Checks the names that only content knows. The baker has added them before any recipe runs, unless they were taken.
namespace
{
int FindFreeNumber(const Type& enumeration)
{
    return static_cast<int>(std::ranges::max(enumeration.GetEnumValues(), {}, &EnumValue::value).value) + 1;
}

// Explains why a name wasn't added. Empty if it was.
std::string FindWhyTaken(const Type& enumeration, const std::string& name, std::int64_t number)
{
    const std::span<const EnumValue> values = enumeration.GetEnumValues();
    if (const auto known = std::ranges::find(values, name, &EnumValue::name); known == values.end())
        return fmt::format("{} can't be {}, which is {}. The next free number is {}.", name, number,
                           EnumToText(enumeration, number), FindFreeNumber(enumeration));
    else if (known->value != number)
        return fmt::format("there is a {} already, number {}. Choose another name.", name, known->value);
    return "";
}

void BakeNames(Baking& baking)
{
    baking.DependOnTypes();
    const auto names = ReadRecord<AddedNames>(baking);
    if (baking.GetHasFailed())
        return;  // then none of them was added

    const SourceTable<AddedNames> table(baking, baking.GetSubject());
    for (const auto& [enumeration, values] : names)
    {
        const Type* const type = Type::Find(enumeration);
        if (!type || !GetIsOpenForNames(*type))
        {
            table.Fail(baking, '"' + enumeration + '"',
                       fmt::format("\"{}\" can't have more names: the code has to know them. Only StadiumTags and "
                                   "TournamentType can.",
                                   enumeration));
            continue;
        }
        for (const auto& [name, number] : values)
        {
            const std::string mark = '"' + name + '"';
            if (const std::string problem = FindWhyTaken(*type, name, number); !problem.empty())
                table.Fail(baking, mark, problem);
            if (type == &Type::Of<StadiumTags>() && !name.starts_with("KV_Stadium_"))
                table.Fail(baking, mark,
                           fmt::format("the names of grounds begin with KV_Stadium_. Call it KV_Stadium_{}.", name));
        }
    }
    baking.Write(baking.GetSubject(), baking.Read());
}

const Recipe s_Names({ .files = std::string(AddedNamesFile), .bake = &BakeNames });
}
