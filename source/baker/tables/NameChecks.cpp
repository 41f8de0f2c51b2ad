#include "baker/tables/SourceTable.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/TournamentType.h"
#include "engine/reflection/AddedNames.h"

#include <fmt/format.h>

// Checks the names that only content knows. The baker has added them before any recipe runs, unless they were taken.
namespace
{
int FindFreeNumber(const Type& enumeration)
{
    return static_cast<int>(std::ranges::max(enumeration.GetEnumValues(), {}, &EnumValue::value).value) + 1;
}

void BakeNames(Baking& baking)
{
    baking.DependOnTypes();
    for (const TextProblem& problem : ReadJson(baking.ReadText(), *std::make_unique<AddedNames>()))
        baking.Fail(problem.line, problem.text);

    const SourceTable<AddedNames> names(baking, baking.GetSubject());
    const std::array              open{ &Type::Of<StadiumTags>(), &Type::Of<TournamentType>() };
    for (const auto& [enumeration, values] : names.content)
    {
        const auto found = std::ranges::find(open, enumeration, &Type::GetName);
        if (found == open.end())
        {
            names.Fail(baking, '"' + enumeration + '"',
                       fmt::format("\"{}\" can't have more names: the code has to know them. Only StadiumTags and "
                                   "TournamentType can.",
                                   enumeration));
            continue;
        }
        const Type& type = **found;
        for (const auto& [name, number] : values)
        {
            const std::string mark = '"' + name + '"';
            if (EnumToText(type, number) != name)
                names.Fail(baking, mark,
                           fmt::format("{} can't be {}, which is {}. The next free number is {}.", name, number,
                                       EnumToText(type, number), FindFreeNumber(type)));
            if (&type == open.front() && !name.starts_with("KV_Stadium_"))
                names.Fail(baking, mark,
                           fmt::format("the names of grounds begin with KV_Stadium_. Call it KV_Stadium_{}.", name));
        }
    }
    baking.Write(baking.GetSubject(), baking.Read());
}

const Recipe s_Names({ .files = std::string(AddedNamesFile), .bake = &BakeNames });
}
