/*
 * Creates careers for four match types and compares them with the players they belong to. The
 * engine has to exist before the tables are loaded, and the tables before careers are created from
 * them. At the end it asks for an ID of -1 to see what an empty career holds.
 */
#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"
#include "match/statistics/PlayerStatsManager.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

using MatchType = PlayerStatsManager::MatchType;

TEST(PlayerStats, EveryPlayerHasAPastThatFitsHim)
{
    Engine engine{ EngineOptions{ .resourceFolders = { GetBakedResources() } } };
    (void)GameDataReader::Instance().LoadData();
    PlayerStatsManager& careers = PlayerStatsManager::Instance();
    for (const MatchType type : { MatchType::Test, MatchType::ODI, MatchType::T20I, MatchType::T20 })
    {
        careers.CreateInstance(type, type);
        // Squads whose name ends in "_Test" are checked for Test matches only, the others for the
        // three shorter types.
        for (const auto& [name, squad] : GameDataReader::Instance().m_allPlayersDetailsDict)
            if (name.ends_with("_Test") == (type == MatchType::Test))
                for (const PlayerDetails& player : squad)
                {
                    SCOPED_TRACE(ToText(type) + " " + player.Name);
                    const PlayerStatData career = careers.GetPlayerStat(player.ID, true);
                    EXPECT_EQ(career.Name, player.Name);
                    EXPECT_GT(career.MatchesPlayed, 0);
                    EXPECT_LT(career.BattingAverage(), 80);
                    // The high score is text; stoi reads its leading digits, so "104*" would count
                    // as 104.
                    EXPECT_EQ(career.TotalHundreds > 0, std::stoi(career.Highscore) >= 100);
                    EXPECT_EQ(career.TotalBallsBowled > 0, player.BowlingSkill > 0);
                }
    }
    EXPECT_EQ(careers.GetPlayerStat(-1, false).Highscore, "0");
    // NaN from dividing zero by zero would fail here, as it equals nothing.
    EXPECT_EQ(careers.GetPlayerStat(-1, false).BowlingAverage(), 0);
}
