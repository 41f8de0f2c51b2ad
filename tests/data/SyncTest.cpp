/*
 * Runs the game against a local content server and checks which balancing files and pictures it
 * ends up with. A test fills the map of served files, starts the game, which downloads what its
 * launch checkpoint lists, and compares the text it then reads. The player's folder outlives each
 * start, so later starts build on what earlier ones downloaded. Files of one checkpoint must
 * change as a group, by version, and fall back to what shipped.
 */
#include "data/sync/FileManager.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Files.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Graph.h"
#include "tests/ExpectedError.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"

#include <fmt/format.h>

namespace
{
// A game that shipped with two balancing files, and its content server.
class Sync : public testing::Test
{
protected:
    Sync()
    {
        EXPECT_TRUE(WriteFile(m_Folder / "content/BalancingFiles/Prices", "shipped"));
        EXPECT_TRUE(WriteFile(m_Folder / "content/BalancingFiles/Rewards", "shipped"));
    }

    static VyreX::FileManager& GetFiles() { return VyreX::FileManager::Instance(); }

    // Starts the game anew, and gives both files as it reads them.
    std::string Start(std::string_view version = "1")
    {
        // Written anew for each start, as the version may differ. The list always contains a name
        // that leads out of the folder.
        EXPECT_TRUE(WriteFile(m_Folder / "content/Settings/Sync.json",
                              fmt::format(R"({{ "address": "{}", "version": "{}", "CheckPointsList": {{
                                              "eGameLaunchCheckPoint": ["Prices", "Rewards", "../evil"] }} }})",
                                          m_Server.GetAddress(), version)));
        // emplace destroys the running game before it builds the next, so two games never share
        // the player's folder.
        m_Game.emplace(TestGameOptions{
            .start = TestGame::Start::Engine, .dataFolder = m_Folder / "player", .content = m_Folder / "content" });
        // The files may be read only when the checkpoint is done, which must also happen when a
        // download fails.
        WaitFor([] { return GetFiles().GetDownloadStatus(VyreX::FileDownloadCheckPoint::eGameLaunchCheckPoint); });
        return GetFiles().GetFileData("Prices").value_or("") + ' ' + GetFiles().GetFileData("Rewards").value_or("");
    }

    // Runs frames until the condition holds. If that doesn't happen, the test fails here but goes
    // on.
    void WaitFor(const std::function<bool()>& isDone)
    {
        const auto isDoneSoon = [&isDone] {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the server runs on the real clock
            return isDone();
        };
        EXPECT_TRUE(m_Game->RunUntil(isDoneSoon, 100));
    }

    // What the server has, by path without the leading slash. Declared before the server, which
    // reads it, so it is also destroyed after it.
    std::map<std::string, std::string> m_Served;
    const LocalServer                  m_Server{ [this](const std::string& request) {
        // Skips the five characters of "GET /" and reads up to the next space: "GET /Prices
        // HTTP/1.1" gives "Prices". Names that aren't in the map get a 404.
        const auto                     found = m_Served.find(request.substr(5, request.find(' ', 5) - 5));
        return found != m_Served.end() ? LocalServer::MakeAnswer(found->second) : LocalServer::MakeAnswer("", "404 Not Found");
    } };
    // Stands before the game, so the game is closed before its folder is removed.
    const TemporaryFolder   m_Folder;
    std::optional<TestGame> m_Game;
};
}

TEST_F(Sync, BalancingFilesChangeTogetherOrNotAtAll)
{
    EXPECT_EQ(Start(), "shipped shipped") << "without the server";
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 1 }, { "name": "Rewards", "ver": 1 },
                                           { "name": "../evil", "ver": 1 }] })";
    m_Served["Prices"]    = "first";
    EXPECT_EQ(Start(), "shipped shipped") << "one of them is missing there";
    // Now both files are there, while "../evil" still isn't. That the group goes through shows
    // that this name isn't waited for like the others.
    m_Served["Rewards"] = "first";
    EXPECT_EQ(Start(), "first first");
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 1 }, { "name": "Rewards", "ver": 2 }] })";
    // Both have new content, but only Rewards has a higher version, so Prices must stay at
    // "first".
    m_Served["Prices"] = m_Served["Rewards"] = "second";
    EXPECT_EQ(Start(), "first second") << "only what is newer comes";

    // A folder stands where the second file is staged, as if the disk were full by then.
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 3 }, { "name": "Rewards", "ver": 3 }] })";
    // Prices could still be staged, and would read "second" if it were applied alone.
    std::filesystem::create_directories(m_Folder / "player/Saved/CMS/Rewards@#$$@###");
    const ExpectedError full("Can't write");
    EXPECT_EQ(Start(), "first second") << "the disk takes only one of them";

    // With nothing served, only the changed version can be the reason why the earlier downloads no
    // longer count.
    m_Served.clear();
    EXPECT_EQ(Start("2"), "shipped shipped") << "a new version of the game brings its own";
}

TEST_F(Sync, WhatShippedIsNotFetchedAgain)
{
    // The versions that came with the game. Prices already has the served version, so its
    // different content on the server must not replace the shipped one.
    ASSERT_TRUE(WriteFile(m_Folder / "content/BalancingFiles/Index.txt",
                          R"({ "Items": [{ "name": "Prices", "ver": 2 }, { "name": "Rewards", "ver": 1 }] })"));
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 2 }, { "name": "Rewards", "ver": 2 }] })";
    m_Served["Prices"] = m_Served["Rewards"] = "served";
    EXPECT_EQ(Start(), "shipped served");
    EXPECT_EQ(GetFiles().Status(), "Completed");
}

TEST_F(Sync, ARecordComesAsItWasSavedAndADamagedOneCountsAsMissing)
{
    // Any reflected record would do. It is served in graph form under the name of a balancing
    // file.
    const VyreX::FileData record{ .name = "Gems", .ver = 3 };
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 1 }] })";
    m_Served["Prices"]    = AsText(WriteGraph(record).value());
    Start();
    EXPECT_EQ(GetFiles().GetFileDataBinary<VyreX::FileData>("Prices").value().name, "Gems");

    // Rewards still has its shipped text, which is no record. The reader has to name the file and
    // give nothing.
    const ExpectedError damaged("Rewards");
    EXPECT_FALSE(GetFiles().GetFileDataBinary<VyreX::FileData>("Rewards"));
}

TEST_F(Sync, AMergedFileGrowsOnceWithEachVersion)
{
    // Merged content is added on a new line below what is there. The second start sees the same
    // version and adds nothing, while version 2 adds the text once more, although it is the same.
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 1, "type": "merge" }] })";
    m_Served["Prices"]    = "more";
    EXPECT_EQ(Start(), "shipped\nmore shipped");
    EXPECT_EQ(Start(), "shipped\nmore shipped");
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Prices", "ver": 2, "type": "merge" }] })";
    EXPECT_EQ(Start(), "shipped\nmore\nmore shipped");
}

TEST_F(Sync, PicturesComeWithTheirGroupOrOnDemandAndElseThePlaceholderDoes)
{
    m_Served["Index.txt"] = R"({ "Items": [{ "name": "Banner", "ver": 1, "type": "Texture" }] })";
    // The width of 3 tells these pictures from the placeholder. Pictures on demand are asked for
    // below "Assets/", those of a group by their plain name.
    m_Served["Banner"] = m_Served["Assets/Badge"] = AsText(WritePng(ImageData(3, 1)));
    Start();
    const int placeholderWidth = GetFiles().GetDefaultImage()->GetWidth();
    EXPECT_EQ(GetFiles().GetTexture("Banner")->GetWidth(), placeholderWidth);

    // Banner isn't in the launch list, so it has to join the season's group before that download
    // starts.
    GetFiles().SeasonFileAdd({ "Banner" });
    GetFiles().StartRequireFilesDownload(VyreX::FileDownloadCheckPoint::eSeasonCheckPoint);
    WaitFor([] { return GetFiles().GetDownloadStatus(VyreX::FileDownloadCheckPoint::eSeasonCheckPoint); });
    EXPECT_EQ(GetFiles().GetTexture("Banner")->GetWidth(), 3);

    // A width of 0 means that no answer has come yet. The callback writes to a local variable, so
    // the lambda waits for it before returning.
    const auto getWidth = [this](const char* name) {
        int width = 0;
        GetFiles().DownloadImageAsset(name, true, [&width](const auto& picture) { width = picture->GetWidth(); });
        WaitFor([&width] { return width != 0; });
        return width;
    };
    EXPECT_EQ(getWidth("Badge"), 3);
    EXPECT_EQ(getWidth("Absent"), placeholderWidth);
    // The server has nothing left and the game is new, so the picture can come only from the
    // player's folder.
    m_Served.clear();
    Start();
    EXPECT_EQ(getWidth("Badge"), 3) << "kept on the device";
}
