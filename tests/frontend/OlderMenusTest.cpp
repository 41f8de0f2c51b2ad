/*
 * Checks the older menus' rules for advising a difficulty and for writing the time left, then
 * follows a limited offer from a stored server answer to the offers screen.
 */
#include "frontend/older/MainMenu.h"
#include "frontend/older/MainMenuStrip.h"

#include "core/logging/FileUtils.h"
#include "data/tables/AesEncryptor.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "tests/TestGame.h"

TEST(OlderMenus, AdviseAnotherDifficultyOnlyToWhomItSuits)
{
    using enum DifficultyAdvice;
    // A rate of 5 advises Easier and 14 Harder, with None at 8 and 13. Difficulty 0 gets no
    // Easier, 4 no Harder, and a fourth refusal ends the advice.
    const struct
    {
        float            runRate;
        int              difficulty, declined;
        DifficultyAdvice advice;
    } cases[] = {
        { 5, 2, 0, Easier },  { 5, 0, 0, None },  { 8, 2, 0, None },  { 13, 2, 0, None },
        { 14, 2, 3, Harder }, { 14, 2, 4, None }, { 20, 4, 0, None }, { 0.5f, 2, 0, None },
    };
    for (const auto& c : cases)
        EXPECT_EQ(SuggestDifficulty(c.runRate, c.difficulty, c.declined), c.advice) << c.runRate << ' ' << c.difficulty;
}

TEST(OlderMenus, ALimitedOfferCountsDownInWholeParts)
{
    constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
    // The zero hours are left out. Below, the separator stays after 03h, and seconds alone give an
    // empty text.
    EXPECT_EQ(DescribeTimeLeft(Day + 5 * Minute), "01D: 05m");
    EXPECT_EQ(DescribeTimeLeft(2 * Day + 3 * Hour), "02D: 03h: ");
    EXPECT_EQ(DescribeTimeLeft(59), "");
}

TEST(OlderMenus, TheServersLimitedOfferIsShownUntilItEnds)
{
    TestGame                    game({ .start = TestGame::Start::Engine });
    const std::filesystem::path answer = FileUtils::GetPersistentPath() / "RemoteConfig.json";
    const std::string           offer =
        ToBase64(AesEncryptor::Encrypt(AsBytes(R"({ "isActive": true, "yy": 2099, "MM": 5, "dd": 4, "hh": 12, "mm": 30 })")));
    // The answer is written between Quit and Restart so that the new start finds it on disk.
    game.Quit();
    ASSERT_TRUE(WriteFile(answer, R"({ "keys": { "limited_offer": ")" + offer + R"(" } })"));
    game.Restart();
    ASSERT_TRUE(game.Play("scene OlderStrip\n wait LimitedOffer\n tap LimitedOffer\n wait OffersSinglelPlayer"));
}
