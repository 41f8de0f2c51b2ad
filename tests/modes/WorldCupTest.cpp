#include "modes/worldcup/SquadRules.h"
#include "tests/TestGame.h"

TEST(WorldCupSquad, HasFifteenPlayersWithFiveBowlersAndAKeeper)
{
    TestGame                         game;
    const std::vector<PlayerDetails> candidates = GetSquadCandidates(2);
    const std::vector<int>           squad      = GetRecommendedSquad(candidates);
    ASSERT_EQ(VerifySelection(candidates, squad), "");

    EXPECT_EQ(VerifySelection(candidates, { squad.begin(), squad.end() - 1 }), "YOU MUST SELECT EXACTLY 15 PLAYERS");
    const auto selectWithout = [&](auto getIsOut) {
        std::vector<int> rest = squad;
        for (const PlayerDetails& player : candidates)
            if (getIsOut(player))
                std::erase(rest, player.ID);
        return VerifySelection(candidates, rest);
    };
    EXPECT_EQ(selectWithout([](const PlayerDetails& player) { return player.BowlingSkill > 0; }),
              "MUST HAVE ATLEAST 5 BOWLERS IN THE SQUAD!");
    EXPECT_EQ(selectWithout([](const PlayerDetails& player) { return player.PlayerCategory == Defines::PlayerCategory::kWK; }),
              "MUST HAVE ATLEAST 1 WICKET-KEEPER IN THE SQUAD");
}
