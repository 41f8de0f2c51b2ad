#include "data/tables/AesEncryptor.h"
#include "data/tables/Countries.h"
#include "engine/files/Files.h"
#include "tests/TestGame.h"
#include "user/manager/StadiumScenes.h"

#include <gtest/gtest.h>

TEST(AddedContent, AGroundAndACountryNeedNoCode)
{
    const TemporaryFolder content;
    ASSERT_TRUE(WriteFile(content / "Settings/AddedNames.json",
                          R"({ "StadiumTags": { "KV_Stadium_Harbour": 8, "KV_Stadium_Taken": 3 } })"));
    const TestGame game({ .start = TestGame::Start::Engine, .content = content.GetPath() });
    ASSERT_TRUE(WriteFile(content / "Data/Countries.table",
                          AesEncryptor::Encrypt(AsBytes(std::string_view(
                              R"([{ "nationality": "Scotland", "team": 36, "homeGround": "KV_Stadium_Harbour" }])")))));

    const Countries& countries = Countries::Instance();
    EXPECT_EQ(countries.GetTeam(Defines::Nationality::Australia), -1);
    EXPECT_EQ(countries.GetTeam(Defines::Nationality::Scotland), 36);
    EXPECT_FALSE(countries.FindHome(static_cast<int>(Defines::Nationality::Scotland)));

    const StadiumTags harbour = countries.FindHome(36)->homeGround;
    EXPECT_EQ(static_cast<int>(harbour), 8);
    for (const auto& [stadium, scene] : { std::pair(harbour, "Harbour_Stadium_Night"),
                                          std::pair(StadiumTags::KV_Stadium_NewZealand, "Newzealand_Stadium_Night"),
                                          std::pair(StadiumTags(99), "Merrowind_Stadium_Night") })
        EXPECT_EQ(GetStadiumSceneName(stadium, MemoryTier::MemoryTier1, StadiumMode::Night), scene);
}
