#include "baker/TableFile.h"

namespace
{
void BakeTable(Baking& baking)
{
    const std::string text = baking.ReadText();
    std::any          table;  // whoever knows its rows checks them; this only has to be JSON
    for (const TextProblem& problem : ReadJson(text, table))
        baking.Fail(problem.line, problem.text);

    const std::string& subject = baking.GetSubject();
    WriteTable(baking, subject.substr(0, subject.rfind('.')), std::string_view(text));
}

const Recipe s_Tables({ .files = "Data/*.json", .bake = &BakeTable });
}
