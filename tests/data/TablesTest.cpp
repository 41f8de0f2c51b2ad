/*
 * Checks the game's data tables and the rules that are applied when they are read. Some tests go
 * through the tables that ship with the game and make sure that whatever they refer to can be
 * found. Others replace a table in memory with a few rows, so that limits and thresholds can be
 * worked out by hand, and switch the match type to compare play alone with play online. The last
 * ones draw many times and compare the counts with the weights.
 */
#include "core/util/Probability.h"
#include "core/util/RandomPicker.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "data/tables/ProfanityChecker.h"
#include "data/tables/RewardTables.h"
#include "data/tables/TournamentData.h"
#include "engine/files/Files.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

namespace
{
using Defines::GameMode, Defines::MatchType;

// Each test may overwrite tables of the reader, which is shared through its instance.
class Tables : public GameTest
{
protected:
    static GameDataReader& GetReader() { return GameDataReader::Instance(); }
};
}

TEST_F(Tables, EveryTeamComesWithItsPlayers)
{
    // Without a lower bound, an empty table would let the loop below pass without checking a team.
    ASSERT_GE(GetManager().GetTeams().size(), 33u);
    for (const TeamInfo& team : GetManager().GetTeams())
    {
        SCOPED_TRACE(team.m_DisplayName);
        EXPECT_GE(GetReader().LoadPlayerDetails(team.m_TeamID, true).size(), 15u);
        EXPECT_TRUE(!team.isTestEligible() || GetReader().LoadPlayerDetails(team, true).size() >= 15);
    }
    EXPECT_GE(GetReader().m_StadiumInfoDataDict.size(), 7u);
    for (const ChallengeData& challenge : GetReader().GetChallengesData())
    {
        SCOPED_TRACE(challenge.Tag);
        EXPECT_TRUE(GetReader().GetChallengeMatchSettingsWithNo(challenge.ChallengeNo));
        EXPECT_GE(GetReader().GetChallengeBatsmanScorecard(challenge.battingStatsFileName).size(), 22u);
        EXPECT_FALSE(GetReader().GetChallengeBowlerScorecard(challenge.bowlingStatsFileName).empty());
        EXPECT_FALSE(GetReader().GetChallengeInningsData(challenge.inningsDataFileName).empty());
    }
    // Goes through the enumeration by reflection, so a rank that is added later needs an icon too.
    for (const EnumValue& rank : Type::Of<MPPlayerRank>().GetEnumValues())
        EXPECT_TRUE(GetReader().GetLeagueIcon(static_cast<MPPlayerRank>(rank.value))) << rank.name;
    for (const TournamentData& tournament : GetReader().GetTournamentData())
        EXPECT_TRUE(GetReader().GetTrophySprite(tournament.config.ID)) << tournament.config.name;
    // Match 3 follows match 2, while -1 says that none follows match 6.
    EXPECT_EQ(GetReader().GetNextLegendaryMatchID(1, 2), 3);
    EXPECT_EQ(GetReader().GetNextLegendaryMatchID(1, 6), -1);
}

// Not based on the fixture, because the damaged table has to be in place before the game starts.
TEST(DamagedTables, AreNamedAndCostNoOther)
{
    const TemporaryFolder content;
    ASSERT_TRUE(WriteFile(content / "Data/LevelUpData.table", ""));
    // Has to exist before the game does, since the table is already read while the game starts.
    const ExpectedError error("Data/LevelUpData");
    const ErrorFilter   reason("Packed data can't be opened");

    const TestGame game({ .start = TestGame::Start::Manager, .content = content.GetPath() });
    EXPECT_FALSE(GameDataReader::Instance().LoadData());
    // The folder holds only the one broken table, so the others must still be found and loaded.
    EXPECT_FALSE(GameDataReader::Instance().jerseyData.empty());
}

TEST_F(Tables, RatingsAreKeptInRangeForOneMatchOnly)
{
    // One rating lies above the range and one below it: 120 is cut to 95 and -3 is raised to 0.
    GetReader().m_allPlayersDetailsDict["Australia"] = { { .BattingTiming = 120, .BowlingSkill = -3 } };
    GetManager().SetMatchType(MatchType::NORMAL);
    EXPECT_EQ(GetReader().LoadPlayerDetails(0, true)[0].BattingTiming, 95);
    EXPECT_EQ(GetReader().LoadPlayerDetails(0, true)[0].BowlingSkill, 0);

    // Online both sides must count with the same numbers.
    GetManager().SetMatchType(MatchType::MULTIPLAYER);
    // Getting 120 again also shows that the limits were applied to a copy and that the table kept
    // its number.
    EXPECT_EQ(GetReader().LoadPlayerDetails(0, true)[0].BattingTiming, 120);
}

TEST_F(Tables, ALevelIsReachedWithItsExperience)
{
    // Each row has a level and the experience it starts at. 100 is already level 2 while 99 is
    // not, and beyond the last row the level stays at 3.
    GetReader().mList_LevelUpData = { { 1, 0, {} }, { 2, 100, {} }, { 3, 250, {} } };
    for (const auto& [xp, level] : { std::pair(0, 1), { 99, 1 }, { 100, 2 }, { 249, 2 }, { 250, 3 }, { 10'000, 3 } })
        EXPECT_EQ(GetReader().GetLevelNumberBaseOnXP(xp), level) << xp;
}

TEST_F(Tables, GearHelpsALittleAndNeverOnline)
{
    using enum KitBagItemAttributeType;
    // A shot power of 150 makes a factor of 1.15. The collision of 500 is meant to hit the upper
    // limit of 1.2, and the timing of -50 the lower one of 1, since gear never makes a player
    // worse.
    GetReader().m_kitBagItemDataHolder->KitBagItemData = {
        { .productID = KitBagItems::Bat_1, .itemData = { .ShotPower = 150, .BatCollision = 500, .BatTiming = -50 } },
        { .productID = KitBagItems::Gloves_1, .itemData = { .SwipeAngleDeviation = 7 } },
    };
    GetManager().SetMatchSettings(
        { .SelectedBat = KitBagItems::Bat_1, .SelectedBall = KitBagItems::Ball_1, .SelectedGlove = KitBagItems::Gloves_1 });

    // The same gear is expected to count as "alone" in a normal match and as "online" in
    // multiplayer.
    struct Case
    {
        StoreBundleType         gear;
        KitBagItemAttributeType attribute;
        float                   alone, online;
    };
    // Online the gear must have no effect, which is 1 for a factor but 0 for the gloves' angle. No
    // shoes are selected, so they give 1 even alone.
    for (const Case& c :
         { Case{ StoreBundleType::Bats, ShotPower, 1.15f, 1 }, Case{ StoreBundleType::Bats, BatCollision, 1.2f, 1 },
           Case{ StoreBundleType::Bats, BatTiming, 1, 1 }, Case{ StoreBundleType::Shoes, RBWSpeedIncrement, 1, 1 },
           Case{ StoreBundleType::Balls, NoBallChancesReduction, 1.01f, 1 },  // not in the table
           Case{ StoreBundleType::Gloves, AngleDeviation, 7, 0 } })
    {
        GetManager().SetMatchType(MatchType::NORMAL);
        EXPECT_FLOAT_EQ(GetReader().GetKitBagItemAttribute(c.gear, c.attribute), c.alone) << ToText(c.attribute);
        GetManager().SetMatchType(MatchType::MULTIPLAYER);
        EXPECT_FLOAT_EQ(GetReader().GetKitBagItemAttribute(c.gear, c.attribute), c.online) << ToText(c.attribute);
    }
}

TEST_F(Tables, OffensiveNamesAreRefusedWordByWord)
{
    const ProfanityChecker checker;
    EXPECT_TRUE(checker.FindFoulWords("The ARSE eleven"));
    // Digits and underscores separate words, and capitals make no difference.
    EXPECT_TRUE(checker.FindFoulWords("7arse_Eleven")) << "a team's name has no spaces";
    // Both words contain the offensive one, but only as a part, and that must not count.
    EXPECT_FALSE(checker.FindFoulWords("Coarse Parsers"));
}

TEST(RandomPicker, DrawsFollowTheWeights)
{
    struct Card
    {
        int   uid;
        float probability;
    };
    const std::vector<Card> cards{ { 1, 5 }, { 2, 0 }, { 3, 30 }, { 4, 15 } };

    constexpr int      Draws = 100'000;
    // The fixed seed gives the same draws in each run, so the test can't fail by chance.
    RandomPicker<Card> picker(7);
    std::map<int, int> counts;
    for (int i = 0; i < Draws; ++i)
        ++counts[picker.Pick(cards)->uid];
    // The weights add up to 50, so card 3 is expected 100,000 * 30 / 50 = 60,000 times, with 1,000
    // either way allowed.
    for (const Card& card : cards)
        EXPECT_NEAR(counts[card.uid], Draws * card.probability / 50, Draws / 100) << card.uid;

    RandomPicker<Card> once(7, RandomPicker<Card>::Repeats::Never);
    std::set<int>      uids;
    // Without repeats the picker gives null when all cards are drawn, which ends the loop. Card 2
    // has to come up as well, although its weight is 0.
    while (const Card* card = once.Pick(cards))
        EXPECT_TRUE(uids.insert(card->uid).second);
    EXPECT_EQ(uids.size(), cards.size());
}

TEST(Probability, DrawsFollowTheWeightsOfTheKeysThatAreNotLeftOut)
{
    Utils::Probability table;
    // An empty table has no key to give, and -1 says so.
    EXPECT_EQ(table.GetNextIndex(), -1);

    table.Set({ { 3, 10 }, { 7, 60 }, { 9, 30 } });
    constexpr int      Draws = 20'000;
    std::map<int, int> counts;
    // Without key 7 the weights 10 and 30 remain, so key 3 should get 10 of 40, a quarter of the
    // draws: 5,000, give or take 400.
    for (int i = 0; i < Draws; ++i)
        ++counts[table.GetNextIndex(7)];
    EXPECT_EQ(counts[7], 0);
    EXPECT_NEAR(counts[3], Draws / 4, Draws / 50);
}
