#include "data/tables/AesEncryptor.h"
#include "data/tables/Countries.h"
#include "engine/files/Files.h"
#include "tests/TestGame.h"
#include "user/manager/StadiumScenes.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

TEST(AddedContent, AGroundAndACountryNeedNoCode)
{
    // Names are added for the rest of this process, so tests that run after this one have to find the real grounds' numbers free.
    constexpr int Number = 1000;

    const TemporaryFolder content;
    ASSERT_TRUE(
        WriteFile(content / "Settings/AddedNames.json",
                  fmt::format(R"({{ "StadiumTags": {{ "KV_Stadium_Nowhere": {}, "KV_Stadium_Taken": 3 }} }})", Number)));
    const TestGame game({ .start = TestGame::Start::Engine, .content = content.GetPath() });
    ASSERT_TRUE(WriteFile(content / "Data/Countries.table",
                          AesEncryptor::Encrypt(AsBytes(std::string_view(
                              R"([{ "nationality": "Scotland", "team": 36, "homeGround": "KV_Stadium_Nowhere" }])")))));

    const Countries& countries = Countries::Instance();
    EXPECT_EQ(countries.GetTeam(Defines::Nationality::Australia), -1);
    EXPECT_EQ(countries.GetTeam(Defines::Nationality::Scotland), 36);
    EXPECT_FALSE(countries.FindHome(static_cast<int>(Defines::Nationality::Scotland)));

    const StadiumTags nowhere = countries.FindHome(36)->homeGround;
    EXPECT_EQ(static_cast<int>(nowhere), Number);
    for (const auto& [stadium, scene] : { std::pair(nowhere, "Nowhere_Stadium_Night"),
                                          std::pair(StadiumTags::KV_Stadium_NewZealand, "Newzealand_Stadium_Night"),
                                          std::pair(StadiumTags(99), "Merrowind_Stadium_Night") })
        EXPECT_EQ(GetStadiumSceneName(stadium, MemoryTier::MemoryTier1, StadiumMode::Night), scene);
}
