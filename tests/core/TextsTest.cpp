#include "core/util/Texts.h"
#include "core/util/Terms.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/ui/Language.h"

#include <gtest/gtest.h>

TEST(Texts, ReadAsOnScreens)
{
    EXPECT_EQ(Extensions::ToRoman(1994), "MCMXCIV");
    EXPECT_EQ(Extensions::ToRoman(4500), "(IV)D");
    EXPECT_EQ(Extensions::ToRoman(0), "");
    EXPECT_EQ(Extensions::Extended("ABCDEFGHIJ", 6), "ABCD..");
    EXPECT_TRUE(Extensions::Contains("Stadium Kolkata", "kolkata"));
    EXPECT_FALSE(Extensions::Contains("Kolkata", "kolkatta"));
    EXPECT_EQ(Extensions::Abbreviate("Indigo", 3), "IND");
    EXPECT_EQ(Extensions::ShortenToSixChar("4f8a91c2"), "4f81c2");

    // Characters are counted, not bytes.
    EXPECT_EQ(Extensions::Extended("हिन्दी टीम", 8), "हिन्दी..");
    EXPECT_EQ(Extensions::Extended("हिन्दी टीम", 10), "हिन्दी टीम");
    EXPECT_EQ(Extensions::Abbreviate("भारत", 3), "भार");
    EXPECT_EQ(Extensions::ShortenToSixChar("कमल और नमन"), "कमलनमन");
}

TEST(Texts, KeepTheNamesInASentenceAndMayTurnTheirOrder)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "Texts/en.json", "{}"));
    ASSERT_TRUE(WriteFile(
        folder / "Texts/de.json",
        R"({ "Buy {} for {}?": "Für {1} {0} kaufen?", "{} won by # runs": "{} siegt mit # Läufen", "Gems": "Juwelen" })"));
    const Engine engine({ .resourceFolders = { folder.GetPath() }, .dataFolder = folder / "data" });
    ASSERT_TRUE(Language::Get().Choose("de"));
    EXPECT_EQ(WithNames("Buy {} for {}?", { "{1} {}", "50" }), "Für 50 {1} {} kaufen?");
    EXPECT_EQ(WithNames("{} WON BY 12 RUNS", { "GEMS" }), "GEMS siegt mit 12 Läufen");
}
