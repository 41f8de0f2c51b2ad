#include "baker/Baker.h"
#include "data/tables/BattingTables.h"
#include "data/tables/EncryptedTable.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

namespace
{
// Clips with matching measurements: for left-handers, who face the off side, with the bowler on their right.
void MeasureClips(Baking& baking)
{
    baking.Write("Clips/Shots/CoverDrive.facts.json",
                 R"({ "contactSeconds": 0.31, "contactPlace": [0.6, 0.3, 0.55], "with": "Bat" })");
    baking.Write("Clips/Shots/Pull.facts.json", R"({ "contactSeconds": 0.5, "contactPlace": [0.6, 1.2, 0.1], "with": "Bat" })");
}

const Recipe s_Facts({ .names = { "facts" }, .bake = &MeasureClips });

constexpr const char* Drives = R"({ "groups": [ { "family": "Stroke", "foot": "Frontfoot", "seconds": 0.33, "shots": [
    { "clip": "OnDrive", "to": 150, "contact": [0, 0.25, 0.5] },
    { "clip": "CoverDrive", "to": 240, "contact": [-0.4, 0.35, 0.55] } ] } ],
    "variants": [ { "clip": "Flourish", "like": "OnDrive" } ] })";

constexpr const char* Pull = R"({ "groups": [ { "family": "Stroke", "foot": "Backfoot", "shots": [
    { "clip": "Pull", "to": 110, "contact": [0.1, 1.6, 0.6] } ] } ] })";
}

TEST(ShotTables, AShotIsAsItsClipSays)
{
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / "content/Settings");
    std::filesystem::copy_file(GetBakedResources() / "Settings/DataKeys.json", folder / "content/Settings/DataKeys.json");
    std::vector<const Recipe*> recipes{ &s_Facts };
    for (const Recipe* recipe : Recipe::GetAll())
        if (recipe->GetCodeFile() == "baker/match/ShotTables.cpp" || recipe->GetCodeFile() == "baker/Copies.cpp")
            recipes.push_back(recipe);
    const auto bake = [&](const char* shots) {
        EXPECT_TRUE(WriteFile(folder / "content/Data/GamePlay/Shots.json", shots));
        return Bake({ folder / "source", folder / "content", folder / "made", {} }, recipes).problems;
    };

    ASSERT_EQ(bake(Drives), std::vector<std::string>());
    Engine                       engine({ .resourceFolders = { folder / "made" } });
    std::vector<BatsmanShotData> rows;
    ASSERT_TRUE(LoadTable("Data/GamePlay/BatsmanShotData_ML", rows));
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(rows[0].perfectFrameTime, 0.33f);  // its clip isn't there yet
    EXPECT_EQ(rows[1].perfectFrameTime, 0.31f);
    EXPECT_EQ(rows[1].deltaPos, 0.6f);

    // A variant is drawn for the same balls as its shot, and only for those.
    std::vector<BatsmanAIGridLayout> cells;
    ASSERT_TRUE(LoadTable("Data/GamePlay/AIShot_Stroke", cells));
    for (const BatsmanAIGridLayout& cell : cells)
        EXPECT_EQ(std::ranges::count(cell.shotsDefensive, 0), std::ranges::count(cell.shotsDefensive, 2)) << cell.gridIndex;

    const std::vector<std::string> problems = bake(Pull);
    ASSERT_EQ(problems.size(), 2u);
    EXPECT_NE(problems[0].find("Clips/Shots/Pull meets the ball at [0.08, 1.20, 0.60], which is 0.40 m from"),
              std::string::npos);
    EXPECT_NE(problems[1].find("Pull meets the ball after 0.50 s, when a fast one is past"), std::string::npos);
}
