#include "baker/Recipe.h"
#include "engine/reflection/Json.h"
#include "engine/ui/Icons.h"
#include "engine/ui/Look.h"

namespace
{
// The game reads the same text. Baking only checks it, so that mistakes are found in the build.
template <class T>
void BakeUiTable(Baking& baking)
{
    const std::string text = baking.ReadText();
    T                 table;
    for (const TextProblem& problem : ReadJson(text, table))
        baking.Fail(problem.line, problem.text);
    baking.Write(baking.GetSubject(), text);
}

const Recipe s_Looks({ .files = "UI/Looks.json", .bake = &BakeUiTable<std::map<std::string, Look>> });
const Recipe s_Icons({ .files = "UI/Icons.json", .bake = &BakeUiTable<std::map<std::string, std::vector<IconLayer>>> });
const Recipe s_Texts({ .files = "Texts/*.json", .bake = &BakeUiTable<std::map<std::string, std::string>> });
}
