#include "engine/files/Files.h"
#include "tests/server/conductor/Conductor.h"

#include <gtest/gtest.h>

namespace
{
constexpr double LongestMatch = 900;

std::string ReadMatchScript()
{
    return ReadTextFile(std::filesystem::path(SCRIPT_FOLDER) / "OnlineMatch.script").value();
}

std::string GetLastWords(const ConductedGame& game)
{
    constexpr std::size_t Length = 2000;
    const std::string     log    = game.ReadLog();
    return "\n" + log.substr(log.size() - std::min(log.size(), Length));
}

std::string ReadReturnScript()
{
    std::string script = ReadMatchScript();
    return "scene UI_Multiplayer_Home\nwait PlayBtn\ntap PlayBtn\n" + script.substr(script.find("until \"END OF MATCH\""));
}

// The balls of a match as a device has counted them
std::vector<std::string> GetBalls(const ConductedGame& game)
{
    std::vector<std::string> balls;
    std::istringstream       log(game.ReadLog());
    for (std::string line; std::getline(log, line);)
        if (line.find(", over ") != std::string::npos)
            balls.push_back(line);
    return balls;
}
}

TEST(OnlineMatch, ShowsTwoPlayersTheSameBalls)
{
    Conductor      conductor(1);
    ConductedGame& first  = conductor.Start(ReadMatchScript(), { .delaySeconds = 0.075, .lossPart = 0.02 });
    ConductedGame& second = conductor.Start(ReadMatchScript(), { .delaySeconds = 0.075, .lossPart = 0.02 });
    ASSERT_TRUE(conductor.Run(LongestMatch)) << GetLastWords(first) << GetLastWords(second);
    EXPECT_EQ(first.exitCode, 0) << first.ReadLog();
    EXPECT_EQ(second.exitCode, 0) << second.ReadLog();
    const std::vector<std::string> balls = GetBalls(first);
    EXPECT_GE(balls.size(), 6u);
    EXPECT_EQ(balls, GetBalls(second));
    std::cout << conductor.GetSeconds() << " s of play, " << (first.bytesSent + second.bytesSent) / balls.size()
              << " bytes a ball\n";
}

// Its player finds the same score, and the next ball counts on both sides.
TEST(OnlineMatch, GoesOnAfterAGameWasKilled)
{
    Conductor      conductor(2);
    ConductedGame& first     = conductor.Start(ReadMatchScript());
    ConductedGame& second    = conductor.Start(ReadMatchScript());
    const auto     hasPlayed = [&](std::size_t balls) { return [&, balls] { return GetBalls(first).size() >= balls; }; };
    ASSERT_TRUE(conductor.Run(LongestMatch, hasPlayed(5))) << GetLastWords(first) << GetLastWords(second);
    conductor.Kill(second);
    (void)conductor.Run(10);
    conductor.StartAgain(second, ReadReturnScript());
    ASSERT_TRUE(conductor.Run(LongestMatch)) << GetLastWords(first) << GetLastWords(second);
    EXPECT_EQ(first.exitCode, 0) << first.ReadLog();
    EXPECT_EQ(second.exitCode, 0) << second.ReadLog();
    EXPECT_EQ(GetBalls(first), GetBalls(second));
}
