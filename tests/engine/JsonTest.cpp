#include "engine/reflection/Json.h"
#include "engine/Math.h"
#include "engine/reflection/Reflect.h"

#include <gtest/gtest.h>

namespace
{
enum class Hand : std::uint8_t { LEFT = 1, RIGHT = 2 };

struct Ground
{
    std::string           name = "nowhere";
    Vector3               centre{ 1, 2, 3 };
    Color                 grass;
    std::array<int, 2>    gates{ 7, 8 };
    std::optional<double> slope;
};

struct Squad
{
    int                           caps      = 5;
    std::uint8_t                  faceValue = 1;
    Hand                          hand      = Hand::LEFT;
    std::vector<std::string>      players{ "Vell" };
    std::map<Hand, float>         averages;
    std::shared_ptr<Ground>       home;
    std::map<std::string, Ground> others;
    std::any                      note;
};
}

REFLECT_ENUM(Hand, LEFT, RIGHT)

REFLECT(Ground)
{
    FIELD(name);
    FIELD(centre);
    FIELD(grass);
    FIELD(gates);
    FIELD(slope);
}

REFLECT(Squad)
{
    Field("Caps won", &Squad::caps);
    FIELD(faceValue);
    FIELD(hand);
    FIELD(players);
    FIELD(averages);
    FIELD(home);
    FIELD(others);
    FIELD(note);
}

TEST(Json, WhatIsWrittenReadsBackTheSame)
{
    Squad squad;
    squad.caps     = -3;
    squad.players  = { "Ann \"Ace\" Orr", "नाम" };
    squad.averages = { { Hand::LEFT, 0.1f }, { Hand::RIGHT, 55.25f } };
    squad.home     = std::make_shared<Ground>(Ground{ .name = "Merrowind", .grass = { 0, 0.5f, 0, 1 }, .slope = 0.25 });
    squad.others["Lea"].centre = { 0.1f, -1e-7f, 3e9f };
    squad.note                 = std::string("captain");

    const std::string text = WriteJson(squad);
    Squad             copy;
    EXPECT_EQ(ToText(ReadJson(text, copy), "squad"), "");
    EXPECT_EQ(WriteJson(copy), text);
    EXPECT_EQ(copy.averages[Hand::LEFT], 0.1f);
    EXPECT_EQ(copy.others["Lea"].centre, squad.others["Lea"].centre);
    EXPECT_EQ(std::any_cast<std::string>(copy.note), "captain");
}

TEST(Json, TablesMayLeaveOutAndAddKeys)
{
    std::vector<Squad> squads;
    EXPECT_EQ(ToText(ReadJson(R"([
        {},  // a row of initial values
        { "Caps won": 9, "new in the next version": [{ "a": [1, {}] }], "hand": 2, "players": null },
        { "hand": "RIGHT", "home": { "centre": [4, 5.5, 6], "grass": "#00FF00", "gates": [1] } }
    ])",
                              squads),
                     "squads"),
              "");
    ASSERT_EQ(squads.size(), 3u);
    EXPECT_EQ(squads[0].caps, 5);
    EXPECT_EQ(squads[0].players.size(), 1u);
    EXPECT_EQ(squads[1].caps, 9);
    EXPECT_EQ(squads[1].hand, Hand::RIGHT);
    EXPECT_TRUE(squads[1].players.empty());
    EXPECT_EQ(squads[2].home->centre, Vector3(4, 5.5f, 6));
    EXPECT_EQ(squads[2].home->grass, (Color{ 0, 1, 0, 1 }));
    EXPECT_EQ(squads[2].home->gates, (std::array{ 1, 8 }));
}

TEST(Json, TheBuildHearsOfMisspeltKeys)
{
    Squad              squad;
    const TextProblems problems = ReadJson("{\n\"Cap won\": 9, \"hand\": 2 }", squad, UnknownKeys::Report);
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_EQ(problems[0].line, 2);
    EXPECT_NE(problems[0].text.find("Caps won"), std::string::npos);
}

TEST(Json, ValuesTooDeepForTheStackAreRefused)
{
    std::any value;
    EXPECT_EQ(ReadJson(std::string(1'000'000, '[') + std::string(1'000'000, ']'), value).size(), 1u);
}

TEST(Json, MistakesAreNamedAndTheRestIsRead)
{
    struct Case
    {
        const char* text;
        const char* problem;
    };
    const Case cases[] = {
        { "{\n\"Caps won\": 3,\n\"faceValue\": 256 }", "f:3: faceValue: expected a whole number from 0 to 255, found 256" },
        { "{\"hand\":\"UP\",\n\"Caps won\": 3}", "f:1: hand: expected one of LEFT, RIGHT (Hand in the code), found \"UP\"" },
        { "{\"Caps won\": 3, \"players\": [\"a\", 2.5]}", "f:1: players[1]: expected a text, found 2.5" },
        { "{\"Caps won\": 3, \"others\": {\"Lea\": {\"gates\": [1,2,3]}}}",
          "f:1: others.Lea.gates[2]: expected no more than 2 values" },
        { "{\"players\": {}, \"Caps won\": 3}", "f:1: players: expected a list, found an object" },
        { "{\"Caps won\": 3,\n\n\"hand\" 1}", "f:3: this is no JSON, and the rest is not read: " },
        { "{\"Caps won\": 3", "f:1: this is no JSON, and the rest is not read: " },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.text);
        Squad             squad;
        const std::string problem = ToText(ReadJson(c.text, squad), "f");
        EXPECT_EQ(problem.substr(0, std::strlen(c.problem)), c.problem);
        EXPECT_EQ(squad.caps, 3);
    }
}
