#include "engine/files/Files.h"
#include "tests/server/conductor/Conductor.h"

#include <gtest/gtest.h>

namespace
{
constexpr double LongestMatch = 3600;

std::string ReadScript(const std::string& name)
{
    return ReadTextFile(std::filesystem::path(SCRIPT_FOLDER) / (name + ".script")).value();
}

// Several games in one match, of which partners play two each
struct Party
{
    Party(unsigned seed, const std::string& script, int players)
        : conductor(seed)
    {
        for (int i = 0; i < players; ++i)
            games.push_back(&conductor.Start(ReadScript(script), { .delaySeconds = 0.05, .jitterSeconds = 0.01 }));
        conductor.onEvent = [this](const ConductedGame& game, std::uint8_t code, const Protocol::Table& data) {
            constexpr int StateEvent = 28, GamePlayState = 19;
            if (code == StateEvent && data.Get<std::int32_t>("R11") == GamePlayState)
                scores[data.Get<std::int32_t>("RA")][&game] = data.Get<std::int32_t>("RB");
        };
    }

    // All books say the same before each ball.
    void PlayBalls(int count)
    {
        ASSERT_TRUE(conductor.Run(LongestMatch, [&] {
            return scores.contains(count + 1) && scores.at(count + 1).size() == games.size();
        })) << Describe();
        for (const ConductedGame* game : games)
            ASSERT_TRUE(game->GetIsRunning()) << game->exitCode << Describe();
        for (int ball = 1; ball <= count; ++ball)
            for (const auto& [game, score] : scores[ball])
                EXPECT_EQ(score, scores[ball].begin()->second) << "before ball " << ball << Describe();
    }

    // His game comes back only to give the match up.
    void GiveUp(ConductedGame& game)
    {
        conductor.Kill(game);
        conductor.StartAgain(game, "scene UI_Multiplayer_Home\ntap CancelBtn\nwait Coop 100\n");
    }

    // The rest of his side has lost with him.
    void ExpectWinners(int winners, const std::string& prize)
    {
        ASSERT_TRUE(conductor.Run(LongestMatch)) << Describe();
        const auto count = [this](const std::string& words) {
            return std::ranges::count_if(
                games, [&](const ConductedGame* game) { return game->ReadLog().find(words) != std::string::npos; });
        };
        for (const ConductedGame* game : games)
            EXPECT_EQ(game->exitCode, 0) << Describe();
        EXPECT_EQ(count("The other side has given the match up."), winners) << Describe();
        EXPECT_EQ(count("This side has given the match up."), std::ssize(games) - winners - 1) << Describe();
        EXPECT_EQ(count(prize), winners) << Describe();
    }

    std::string Describe() const
    {
        constexpr std::size_t Length = 900;
        std::string           words;
        for (const ConductedGame* game : games)
        {
            const std::string log = game->ReadLog();
            words += "\n--- " + log.substr(log.size() - std::min(log.size(), Length));
        }
        return words;
    }

    Conductor                                          conductor;
    std::vector<ConductedGame*>                        games;
    std::map<int, std::map<const ConductedGame*, int>> scores;  // before each ball, as each device has told the others
};
}

TEST(OnlineMatch, IsPlayedByTwoPartnersAgainstTheComputer)
{
    Party party(1, "CoopMatch", 2);
    party.PlayBalls(14);  // into the third over: both have brought on a bowler, or faced one
    if (HasFailure())
        return;
    party.GiveUp(*party.games.back());
    party.ExpectWinners(0, "80 MP");
}

TEST(OnlineMatch, IsPlayedByFourAndLostByTheWholeSideOfWhoeverGivesUp)
{
    Party party(2, "TwoAgainstTwo", 4);
    party.PlayBalls(14);
    if (HasFailure())
        return;
    party.GiveUp(*party.games[1]);
    party.ExpectWinners(2, "1500 MC");
}
