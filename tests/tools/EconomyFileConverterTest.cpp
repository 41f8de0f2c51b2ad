/*
 * Packs a prepared profile into archives, lets a scene with the converter run over the folder and
 * reads the issued profile back. The converter has no call to wait for, so the test watches for
 * its output file.
 */
#include "tools/saves/EconomyFileConverter.h"
#include "data/saves/CompressionUtil.h"
#include "tests/TestGame.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

TEST(EconomyFileConverter, IssuesEveryMappedSaveUnderItsNewIdentity)
{
    const TemporaryFolder folder;
    // Rich has both a mapping and an archive, Absent only a mapping and Unmapped only an archive,
    // so just one save may come out.
    ASSERT_TRUE(WriteFile(folder / "scenes/Convert.scene",
                          fmt::format("Converter + EconomyFileConverter  _IdToOverride = Rich player7, Absent player8\n"
                                      "    _FileImportRootFolder = \"{0}/in\"  _FileExportRootFolder = \"{0}/out\"\n",
                                      folder.GetPath().string())));
    TestGame    game({ .start = TestGame::Start::Engine, .content = folder.GetPath() });
    UserProfile rich;
    rich.userWallet.Set(Wallet::Coins, 9000);
    ASSERT_TRUE(EconomyFileConverter::Serialize(rich, folder / "prepared"));
    for (const char* archive : { "in/Rich.dat", "in/Unmapped.dat" })
        CompressionUtil::CompressDirectory(folder / "prepared", folder / archive, [](bool) {});

    game.LoadScene("Convert");
    ASSERT_TRUE(game.RunUntil([&] { return std::filesystem::exists(folder / "out/Rich.dat"); }, 100'000));
    EXPECT_EQ(ListFiles(folder / "out"), std::vector<std::string>{ "Rich.dat" });
    // The archive keeps its old name, while the new identity names the folder.
    const std::optional<UserProfile> issued = EconomyFileConverter::Deserialize<UserProfile>(folder / "out/player7");
    ASSERT_TRUE(issued);
    EXPECT_EQ(issued->userWallet.Get(Wallet::Coins), 9000);
}
