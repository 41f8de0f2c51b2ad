#include "data/sync/FileManager.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "tests/LocalServer.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

using VyreX::FileManager;

TEST(Sync, BalancingFilesChangeTogetherOrNotAtAll)
{
    std::map<std::string, std::string> files;
    const LocalServer                  server([&files](const std::string& request) {
        const auto found = files.find(request.substr(5, request.find(' ', 5) - 5));
        return found != files.end() ? LocalServer::MakeAnswer(found->second) : LocalServer::MakeAnswer("", "404 Not Found");
    });

    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "content/BalancingFiles/Prices", "shipped"));
    ASSERT_TRUE(WriteFile(folder / "content/BalancingFiles/Rewards", "shipped"));
    std::string version = "1";
    const auto  start   = [&] {
        EXPECT_TRUE(WriteFile(folder / "content/Settings/Sync.json",
                                 fmt::format(R"({{ "address": "{}", "version": "{}", "CheckPointsList": {{
                              "eGameLaunchCheckPoint": ["Prices", "Rewards", "../evil"] }} }})",
                                             server.GetAddress(), version)));
        Engine engine({ .resourceFolders = { folder / "content" }, .dataFolder = folder / "player" });
        auto&  manager = FileManager::Instance();
        for (int frame = 0; frame < 2000 && !manager.GetDownloadStatus(VyreX::FileDownloadCheckPoint::eGameLaunchCheckPoint);
             ++frame)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine.RunFrame(0.01);
        }
        return manager.GetFileData("Prices").value_or("") + ' ' + manager.GetFileData("Rewards").value_or("");
    };

    EXPECT_EQ(start(), "shipped shipped") << "without the server";
    files["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 1 }, { "name": "Rewards", "ver": 1 },
                                        { "name": "../evil", "ver": 1 }] })";
    files["Prices"]    = "first";
    EXPECT_EQ(start(), "shipped shipped") << "one of them is missing there";
    files["Rewards"] = "first";
    EXPECT_EQ(start(), "first first");
    files["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 1 }, { "name": "Rewards", "ver": 2 }] })";
    files["Prices"] = files["Rewards"] = "second";
    EXPECT_EQ(start(), "first second") << "only what is newer comes";

    files.clear();
    version = "2";
    EXPECT_EQ(start(), "shipped shipped") << "a new version of the game brings its own";
}
