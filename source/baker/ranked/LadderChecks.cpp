/*
 * Compares the rows of three tables with what the ranked game expects and reports what doesn't
 * fit, without writing output. CheckLadder walks the ladder once and keeps a pointer to the row
 * before, from which it works out what the current row must hold. A failure doesn't stop the walk,
 * so one run can report several bad rows. Then it counts rows in the tables of gifts and season
 * changes.
 */
#include "baker/tables/SourceTable.h"
#include "data/ranked/RankedProgression.h"
#include "engine/reflection/Type.h"

#include <fmt/format.h>

// Checks the levels of ranked play. Players rise level by level, so the rows must not leave gaps.
namespace
{
using Levels = std::vector<RankedProgressionLevelData>;

void CheckLadder(Baking& baking)
{
    const SourceTable<Levels> ladder(baking, "Data/RankedPlayerProgression.json");
    const auto                fail = [&](const RankedProgressionLevelData& level, const std::string& problem) {
        ladder.Fail(baking, fmt::format("\"UID\": {},", level.UID), problem);
    };
    const RankedProgressionLevelData* last = nullptr;
    for (const RankedProgressionLevelData& level : ladder.content)
    {
        // Both ends of a range belong to the level, so after one that ends at 99 the next must
        // begin at 100.
        const int experience = last ? last->MaxValue + 1 : 0;
        if (level.UID != (last ? last->UID + 1 : 0))
            fail(level, "the levels' UIDs count from 0 without gaps.");
        if (level.MinValue != experience || level.MaxValue < level.MinValue)
            fail(level, fmt::format("it should begin with {} experience, where the level before it ends.", experience));
        const bool isNextLevel = last && level.Rank == last->Rank && level.Level == last->Level - 1;
        // A rank may start at any number: 3, 2, 1 and then 5 of the next rank passes.
        const bool isNextRank = !last || (last->Level == 1 && static_cast<int>(level.Rank) == static_cast<int>(last->Rank) + 1);
        if (!isNextLevel && !isNextRank)
            fail(level, "levels count down to 1 within a rank, and then the next rank follows.");
        last = &level;
    }
    // An empty table fails here too, because last is still null.
    if (!last || last->Rank != PlayerRank::Ace || last->Level != 1)
        baking.Fail(ladder.file, 1, "the highest level is Ace 1: legends have a table of their own.");

    const SourceTable<std::vector<SeasonGifts>> gifts(baking, "Data/SeasonGifts.json");
    // Values below 0 are skipped. A second row for a rank fails just as a missing one does.
    for (const EnumValue& rank : Type::Of<PlayerRank>().GetEnumValues())
        if (rank.value >= 0 && std::ranges::count(gifts.content, static_cast<PlayerRank>(rank.value), &SeasonGifts::rank) != 1)
            baking.Fail(gifts.file, 1, fmt::format("{} needs exactly one row of gifts.", rank.name));

    const SourceTable<std::vector<SeasonChangeLevel>> steps(baking, "Data/SeasonChangeLevel.json");
    if (std::ranges::count(steps.content, 0, &SeasonChangeLevel::currentLevel) != 1)
        baking.Fail(steps.file, 1, "a new season needs a row for the lowest level, 0.");
}

const Recipe s_Ladder({ .names = { "ladder checks" }, .bake = &CheckLadder });
}
