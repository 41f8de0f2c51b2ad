#include "baker/TableFile.h"
#include "baker/tables/TableRecords.h"

namespace
{
// The text is packed as it was written. Its rows are only read to find mistakes.
void BakeTable(Baking& baking)
{
    constexpr std::string_view Folder = "Data/";

    const std::string& subject = baking.GetSubject();
    const std::string  path    = subject.substr(0, subject.rfind('.'));
    const Type*        record  = FindTableRecord(path.substr(Folder.size()));
    if (!record)
        return baking.Fail("nobody knows the rows of this table. Name their record in baker/tables/TableRecords.cpp.");

    baking.DependOnTypes();
    const std::string text = baking.ReadText();
    for (const TextProblem& problem : ReadJson(text, *record, record->Make().get(), UnknownKeys::Report))
        baking.Fail(problem.line, problem.text);
    WriteTable(baking, path, std::string_view(text));
}

const Recipe s_Tables({ .files = "Data/*.json", .bake = &BakeTable });
}
