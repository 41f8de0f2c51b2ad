// Finds rows of the commentary table without a clip. The game would just be silent there.

#include "baker/tables/SourceTable.h"
#include "data/tables/ShowTables.h"

#include <fmt/format.h>

namespace
{
void CheckCommentaryClips(Baking& baking)
{
    const SourceTable<std::vector<CommentaryData>> rows(baking, "Data/GamePlay/CommentaryData.json");
    const std::vector<std::string>                 clips = baking.FindMade("GameSound/KV_2/*.ogg");
    for (const CommentaryData& row : rows.content)
        for (const char* language : { "English", "Hindi" })
            if (row.FileName != "NA" &&
                !std::ranges::binary_search(clips, fmt::format("GameSound/KV_2/{}/{}.ogg", language, row.FileName)))
                rows.Fail(baking, fmt::format("\"FileName\": \"{}\"", row.FileName),
                          fmt::format("{} has no {} clip. Write its line in content/Voices.", row.FileName, language));
}

const Recipe s_CommentaryClips({ .names = { "commentary clips" }, .stage = 1, .bake = &CheckCommentaryClips });
}
