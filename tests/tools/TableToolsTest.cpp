/*
 * Checks the tools that guard and convert the game's tables: the rules for squads, the list of
 * shots for each cell and the reading of field presets. The squad test starts from a real team
 * without faults and breaks one value at a time, while the other two work on short texts and
 * numbers.
 */
#include "tools/tables/TableTools.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/SquadRules.h"
#include "tests/TestGame.h"
#include "tools/fielding/FieldPresetData.h"

TEST(SquadRules, EachBrokenValueIsReportedWithItsPlayer)
{
    TestGame        game;
    GameDataReader& tables = GameDataReader::Instance();
    ASSERT_TRUE(tables.LoadData());
    const std::vector<PlayerDetails> sound = tables.m_allPlayersDetailsDict.find("India")->second;
    // If the team already had a fault, the counts below would mean nothing.
    ASSERT_TRUE(SquadRules::FindFaults(sound, SquadRules::Format::Limited, false).empty());

    struct Case
    {
        const char* words;
        void (*breakIt)(PlayerDetails& player);
    };
    const Case cases[] = {
        { "BattingTechnique is 0", [](PlayerDetails& player) { player.BattingTechnique = 0; } },
        { "FaceTexture is 83", [](PlayerDetails& player) { player.FaceMap = 83; } },
        { "FaceBlendIndex is 12", [](PlayerDetails& player) { player.FaceBlendIndex = 12; } },
        { "JerseyNo is 101", [](PlayerDetails& player) { player.JerseyNo = 101; } },
        { "belong together",
          [](PlayerDetails& player) { player.WicketkeeperPriority = player.WicketkeeperPriority > 0 ? 0 : 1; } },
        { "a spinner isn't a kFrontlineSeamer",
          [](PlayerDetails& player) {
              // Type and action are changed together, so that they agree and only the conflict
              // with the player's role remains.
              player.BowlingType = Defines::BowlerType::kOffSpin;
              player.BowlingActions = Defines::BowlingAnimType::OffSpin_Mardell;
          } },
    };
    for (const Case& one : cases)
    {
        SCOPED_TRACE(one.words);
        std::vector<PlayerDetails> squad = sound;
        // Works on a fresh copy, so that no case inherits the fault of the one before.
        one.breakIt(squad.back());
        const std::vector<SquadRules::Fault> faults = SquadRules::FindFaults(squad, SquadRules::Format::Limited, false);
        ASSERT_EQ(faults.size(), 1U);
        EXPECT_EQ(faults[0].player, sound.back().Name);
        EXPECT_NE(faults[0].problem.find(one.words), std::string::npos) << faults[0].problem;
    }
}

TEST(TableTools, EveryCellListsItsShotsAlsoOnesBeyondTheGrid)
{
    // Shot 0 covers cells 17 and 600, shot 1 cells 17 and 1. Cell 17 therefore lists both, and 600
    // follows directly after 576, the last cell of the grid, without the empty ones between.
    const std::string text = ConvertShotGrids({ { 17, 600 }, { 17, 1 } });
    EXPECT_TRUE(text.starts_with("1 [1]\n2 []\n")) << text.substr(0, 40);
    EXPECT_NE(text.find("\n17 [0,1]\n"), std::string::npos);
    EXPECT_TRUE(text.ends_with("576 []\n600 [0]\n"));
}

TEST(FieldPresets, APresetThatIsNoFieldIsRefused)
{
    // Eighteen numbers make nine pairs of x and z with a height of 0, so the last pair is 17 and
    // 18.
    EXPECT_EQ(ReadPositions("1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,18").value()[8], Vector3(17, 0, 18));
    EXPECT_FALSE(ReadPositions("1,2,3"));
    // The count is right here, but the last entry isn't a number.
    EXPECT_FALSE(ReadPositions("1,2,3,4,5,6,7,8,9,10,11,12,13,14,15,16,17,far"));
}
