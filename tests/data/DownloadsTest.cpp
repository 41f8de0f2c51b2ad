#include "baker/Baker.h"
#include "baker/downloads/DownloadRecipes.h"
#include "core/events/Toasts.h"
#include "data/content/ImageDownloader.h"
#include "data/tables/AesEncryptor.h"
#include "data/tables/ChallengeData.h"
#include "data/tables/GameDataReader.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Archive.h"
#include "engine/files/Pictures.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/net/Network.h"
#include "engine/resources/Bundle.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/MainThread.h"
#include "modes/challenges/ChallengeDownloads.h"
#include "modes/challenges/ChallengeMode.h"
#include "telemetry/ads/OfflineAds.h"
#include "tests/BakedResources.h"
#include "tests/ExpectedError.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/ServerNotificationView.h"
#include "user/downloads/DLCFileManager.h"
#include "user/manager/GameManager.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace
{
constexpr std::size_t FilesOfAStadium = 19;

std::string PackOne(const std::string& name)
{
    const ArchivedFile file{ name, Bytes(100) };
    return std::string(AsText(PackArchive({ &file, 1 }).value()));
}

// The game with two grounds that don't ship with it, and a server in the same process.
class Downloads : public testing::Test
{
protected:
    Downloads()
        : m_Server([this](const std::string& request) {
            const std::string     path = request.substr(4, request.find(' ', 4) - 4);
            const std::lock_guard lock(m_Mutex);
            m_Asked.push_back(path);
            return m_Answer(path);
        })
        , m_Game({ .start        = TestGame::Start::Engine,
                   .frameSeconds = 0.01,
                   .dataFolder   = m_Folder / "player",
                   .content      = m_Folder / "content",
                   .server       = m_Server.GetAddress() })
    {
        Toasts::onRaised.Add(this, [this](const std::string& words, bool) { m_Toasts.push_back(words); });
        Network::Get().Pretend(Reachability::Local);

        Write("Settings/Downloads.json", R"({ "stallSeconds": 0.3 })");
        WriteTable("StadiumDLCVersions", "{}");
        WriteTable("StadiumAvailablility", R"([{ "Stadium_id": 5, "Stadium_Name": "Coral Point", "isDlc": 1 },
                                               { "Stadium_id": 6, "Stadium_Name": "The Old Meadow", "isDlc": 1 }])");
        WriteTable("TeamsInfo", R"([{ "Index": 0, "Jersey": "Kites", "Asset": "Clubs" }])");
        GameObject::Create("Manager").Add<GameManager>();
        m_Game.RunFrames();
    }
    ~Downloads() override { Toasts::onRaised.RemoveAll(this); }

    void Write(const std::string& path, std::string_view text) { ASSERT_TRUE(WriteFile(m_Folder / "content/" / path, text)); }
    void WriteTable(const std::string& name, std::string_view json)
    {
        Write("Data/" + name + ".table", AsText(AesEncryptor::Encrypt(AsBytes(json))));
    }

    std::filesystem::path    GetFolder() { return m_Folder / "player/Saved/DLC"; }
    std::vector<std::string> TakeAsked()
    {
        const std::lock_guard lock(m_Mutex);
        return std::exchange(m_Asked, {});
    }
    void SetAnswer(LocalServer::Answer answer)
    {
        const std::lock_guard lock(m_Mutex);
        m_Answer = std::move(answer);
    }

    // Waits until one of the two functions is called, and some more frames to see that the other isn't.
    std::string Run(const std::function<void(DLCFileManager::Call onDone, DLCFileManager::Call onFailed)>& start)
    {
        std::string ends;
        start([&] { ends += "done "; }, [&] { ends += "failed "; });
        for (int frame = 0, left = 5; frame < 5000 && left > 0; ++frame)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            m_Game.RunFrames();
            left -= !ends.empty();
        }
        EXPECT_FALSE(ResuableUIContainer::GetIsShown<Orvel::UI::ServerNotificationView>()) << "the screen is still blocked";
        return ends;
    }
    std::string Download(std::vector<StadiumTags> stadiums)
    {
        return Run([&](const auto& onDone, const auto& onFailed) {
            DLCFileManager::Instance().DownloadStadiums(stadiums, onDone, onFailed);
        });
    }

    TemporaryFolder          m_Folder;
    std::mutex               m_Mutex;
    std::vector<std::string> m_Asked;
    LocalServer::Answer m_Answer = [](const std::string& path) { return LocalServer::MakeAnswer(PackOne(path.substr(1))); };
    std::vector<std::string> m_Toasts;
    LocalServer              m_Server;
    TestGame                 m_Game;
};
}

TEST_F(Downloads, ABrokenOneIsToldOnceAndGoesOnWhereItStopped)
{
    const ExpectedError notDownloaded("was not downloaded");

    SetAnswer([count = 0](const std::string& path) mutable -> std::optional<std::string> {
        const std::string answer = LocalServer::MakeAnswer(PackOne(path.substr(1)));
        return ++count == 7 ? answer.substr(0, answer.size() / 2) : answer;
    });
    EXPECT_EQ(Download({ StadiumTags::KV_Stadium_Lords }), "failed ");
    EXPECT_EQ(m_Toasts.size(), 1u);
    const std::vector<std::string> first = TakeAsked();

    EXPECT_EQ(Download({ StadiumTags::KV_Stadium_Lords }), "done ");
    const std::vector<std::string> second = TakeAsked();
    EXPECT_EQ(first.size() + second.size(), FilesOfAStadium + 1) << "what was there already was asked for again";
    EXPECT_EQ(second.front(), first.back());
    EXPECT_EQ(ListFiles(GetFolder()).size(), FilesOfAStadium);
    EXPECT_TRUE(DLCFileManager::Instance().IsStadiumDownloaded(StadiumTags::KV_Stadium_Lords));
    EXPECT_FALSE(DLCFileManager::Instance().IsStadiumDownloaded(StadiumTags::KV_Stadium_Barbados));
    EXPECT_FALSE(DLCFileManager::Instance().OpenStadium(StadiumTags::KV_Stadium_Barbados, StadiumMode::Morning))
        << "a resumed match asks for its ground this way: no error";
}

TEST_F(Downloads, EveryFaultEndsThemAndLeavesNothing)
{
    const ExpectedError notDownloaded("was not downloaded");
    const ExpectedError refusedArchive("An archive is refused");
    const ExpectedError damagedDownload("was downloaded, but is damaged");

    const struct
    {
        const char*         what;
        LocalServer::Answer answer;
        std::size_t         asked;  // after a lost connection, the other files aren't requested
    } cases[] = {
        { "a server that says nothing", [](const std::string&) { return std::nullopt; }, 1 },
        { "a server without the files", [](const std::string&) { return LocalServer::MakeAnswer("", "404 Not Found"); },
          FilesOfAStadium },
        { "a hotel's sign-in page", [](const std::string&) { return LocalServer::MakeAnswer("<html>"); }, FilesOfAStadium },
        { "a lost connection",
          [](const std::string&) {
              MainThread::Post([] { Network::Get().Pretend(Reachability::None); });
              return std::nullopt;
          },
          1 },
        { "no connection at all", [](const std::string&) { return std::nullopt; }, 0 },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.what);
        SetAnswer(c.answer);
        EXPECT_EQ(Download({ StadiumTags::KV_Stadium_Lords }), "failed ");
        EXPECT_EQ(TakeAsked().size(), c.asked);
        EXPECT_EQ(ListFiles(GetFolder()).size(), 0u);
    }
}

TEST_F(Downloads, TheGameMayEndInTheMiddle)
{
    SetAnswer([](const std::string&) { return std::nullopt; });
    DLCFileManager::Instance().DownloadStadiums({ StadiumTags::KV_Stadium_Lords });
    m_Game.RunFrames();
    EXPECT_TRUE(ResuableUIContainer::GetIsShown<Orvel::UI::ServerNotificationView>());
}

TEST_F(Downloads, ANewVersionOfAFileIsFetchedAlone)
{
    EXPECT_EQ(Download({ StadiumTags::KV_Stadium_Lords }), "done ");
    TakeAsked();

    WriteTable("StadiumDLCVersions", R"({ "KV_Lords": { "texture.high": 3, "common": 0 } })");
    DLCFileManager::Instance().DestroyInstance();
    EXPECT_FALSE(DLCFileManager::Instance().IsStadiumDownloaded(StadiumTags::KV_Stadium_Lords));
    EXPECT_EQ(Download({ StadiumTags::KV_Stadium_Lords }), "done ");
    EXPECT_EQ(TakeAsked(), std::vector<std::string>{ "/Stadium/KV_Lords/texture_v3.high" });
}

TEST_F(Downloads, JerseysComeWholeOrNotAtAll)
{
    const ExpectedError refusedArchive("An archive is refused");
    const ExpectedError damagedDownload("was downloaded, but is damaged");

    const auto pack = [](const std::vector<std::string>& names) {
        std::vector<ArchivedFile> files;
        for (const std::string& name : names)
            files.push_back({ name, Bytes(100) });
        return std::string(AsText(PackArchive(files).value()));
    };
    // The packer refuses such a name, so it is changed afterwards.
    std::string hostile = pack({ "kites.high", "kites.low", "xx/evil" });
    for (std::size_t at; (at = hostile.find("xx/evil")) != std::string::npos;)
        hostile.replace(at, 2, "..");
    const std::string whole = pack({ "kites.high", "kites.low" });

    const struct
    {
        const char* what;
        std::string archive;
        const char* end;
        std::size_t files;
    } cases[] = {
        { "damaged", whole.substr(0, whole.size() / 2), "failed ", 0 },
        { "wants to leave its folder", hostile, "failed ", 0 },
        { "without one of them", pack({ "kites.high" }), "failed ", 1 },
        { "whole", whole, "done ", 2 },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.what);
        SetAnswer([&c](const std::string&) { return LocalServer::MakeAnswer(c.archive); });
        EXPECT_EQ(Run([](const auto& onDone, const auto& onFailed) {
                      DLCFileManager::Instance().DownloadJerseys({ "Clubs" }, onDone, onFailed);
                  }),
                  c.end);
        EXPECT_EQ(ListFiles(GetFolder()).size(), c.files);
    }
    EXPECT_FALSE(std::filesystem::exists(GetFolder().parent_path() / "evil"));
}

TEST_F(Downloads, ATeamWearsTheJerseyThatHasCome)
{
    SetAnswer([](const std::string&) {
        std::vector<ArchivedFile> jerseys;
        for (const auto& [name, width] : { std::pair("kites.high", 8), std::pair("kites.low", 4) })
        {
            const ArchivedFile picture{ "Textures/Jerseys/QuickMatch/Kites.png", WritePng(ImageData(width, 4)) };
            jerseys.push_back({ name, AesEncryptor::Encrypt(PackArchive({ &picture, 1 }).value()) });
        }
        return LocalServer::MakeAnswer(std::string(AsText(PackArchive(jerseys).value())));
    });
    const TeamInfo& team = GameManager::Instance()->GetTeams().front();
    EXPECT_FALSE(DLCFileManager::Instance().getJersey(team));
    Run([](const auto& onDone, const auto& onFailed) {
        DLCFileManager::Instance().DownloadJerseys({ "Clubs" }, onDone, onFailed);
    });
    const std::shared_ptr<Texture> jersey = DLCFileManager::Instance().getJersey(team);
    ASSERT_TRUE(jersey);
    EXPECT_EQ(jersey->GetWidth(), 8);
}

TEST_F(Downloads, NewChallengesAreReadOnceTheyHaveCome)
{
    SetAnswer([](const std::string& path) {
        const auto makeTable = [](const std::string& name, std::string_view json) {
            return ArchivedFile{ "Data/" + name + ".table", AesEncryptor::Encrypt(AsBytes(json)) };
        };
        const std::vector<ArchivedFile> tier{ makeTable("ChallengeMatchesData/Fresh", "[{}]") };
        const std::vector<ArchivedFile> main{ makeTable("TierData", R"([{ "TierNumber": 9 }])"),
                                              makeTable("ChallengesData",
                                                        R"([{ "Challenge_No": 1, "Tag_Display": "Newer" }])") };
        return LocalServer::MakeAnswer(std::string(AsText(PackArchive(path.find("tier") != path.npos ? tier : main).value())));
    });
    ASSERT_TRUE(GameDataReader::Instance().OnChallengeMainDataDownloaded());  // the challenges of the installation
    GameManager::Instance()->SetMatchKind({ .gameMode = Defines::GameMode::CHALLENGE_MODE, .currentChallengeNumber = 1 });
    const ChallengeMode underWay;
    const std::string   tag = underWay.GetChallenge().Tag;

    DLCFileManager& downloads = DLCFileManager::Instance();
    int             told      = 0;
    downloads.OnChallengeMainDataDownloaded.Add(&told, [&told] { ++told; });
    EXPECT_EQ(Run([&](const auto& onDone, const auto& onFailed) {
                  downloads.DownloadMainChallengeData("challengemaindata.7", true, onDone, onFailed);
              }),
              "done ");
    EXPECT_EQ(told, 1);
    EXPECT_EQ(GameDataReader::Instance().GetNumberOfChallengeTiers(), 1);
    EXPECT_EQ(GameDataReader::Instance().GetChallengesData().front().Tag, "Newer");
    EXPECT_EQ(underWay.GetChallenge().Tag, tag);

    Run([&](const auto& onDone, const auto& onFailed) { downloads.DownloadTierFiles({ { 9, "7" } }, true, onDone, onFailed); });
    EXPECT_TRUE(downloads.OpenTier(9, "7"));
    downloads.unloadAssetBundles();  // as every change of scene does
    EXPECT_TRUE(GameDataReader::Instance().GetChallengeMatchSettings("Fresh"));
}

TEST_F(Downloads, ChallengesStayUntilAllNewOnesHaveCome)
{
    const ExpectedError notDownloaded("was not downloaded");

    const auto publish = [this](const std::string& list) {
        SetAnswer([list](const std::string& path) {
            if (path == "/config")
                return LocalServer::MakeAnswer(R"({ "keys": { "Challenge_DLC_Live": [)" + list + "] } }");
            if (path.find("tier2") != path.npos)
                return LocalServer::MakeAnswer("", "404 Not Found");
            const std::string json =
                R"([{ "Challenge_No": 1, "Tag_Display": "Version )" + path.substr(path.size() - 1) + "\" }]";
            const ArchivedFile table{ "Data/ChallengesData.table", AesEncryptor::Encrypt(AsBytes(json)) };
            return LocalServer::MakeAnswer(std::string(AsText(PackArchive({ &table, 1 }).value())));
        });
        Run([this](const auto& onDone, const auto&) {
            RemoteConfigHandler::OnDataDownloadedFromServer.Add(this, [onDone](auto) { onDone(); });
            RemoteConfigHandler::Instance().FetchData();
        });
        RemoteConfigHandler::OnDataDownloadedFromServer.RemoveAll(this);
    };
    const auto openAfterRestart = [this] {
        DLCFileManager::Instance().DestroyInstance();
        m_Game.RunFrames();
        EXPECT_TRUE(GameDataReader::Instance().OnChallengeMainDataDownloaded());
        TakeAsked();
        OpenNewChallenges();
    };
    const auto runUntilAsked = [this](const std::string& file) {
        for (int frame = 0, left = 50; frame < 5000 && left > 0; ++frame)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            m_Game.RunFrames();
            const std::lock_guard lock(m_Mutex);
            left -= std::ranges::any_of(m_Asked, [&file](const std::string& path) { return path.ends_with(file); });
        }
    };
    const auto getTag = [] { return GameDataReader::Instance().GetChallengesData().front().Tag; };

    const std::string first =
        R"({ "DLCTag": "tier1", "VersionToDownload": "1" }, { "DLCTag": "main", "VersionToDownload": "1" })";
    publish(first);
    openAfterRestart();
    runUntilAsked("challengemaindata.1");
    EXPECT_EQ(getTag(), "Version 1");

    publish(first + R"(, { "DLCTag": "tier2", "VersionToDownload": "2" })");
    openAfterRestart();
    EXPECT_EQ(getTag(), "Version 1") << "a match that is under way is gone if the player is quick";
    runUntilAsked("tier2.2");
    EXPECT_EQ(getTag(), "Version 1");
}

TEST_F(Downloads, NamesFromOutsideStayInTheirFolder)
{
    const ExpectedError hostileName("no name of a file");

    for (const std::string version : { "12/../../../evil", "..", "/tmp/evil" })
        EXPECT_EQ(Run([&](const auto& onDone, const auto& onFailed) {
                      DLCFileManager::Instance().DownloadMainChallengeData("../" + version, true, onDone, onFailed);
                  }),
                  "failed ");
    EXPECT_EQ(TakeAsked().size(), 0u);
    EXPECT_EQ(DLCFileManager::Instance().OfflineAdBundlePath("../../preferences.json"), "");
}

TEST_F(Downloads, APictureOfTheShopIsAnObjectForTheScreen)
{
    SetAnswer([](const std::string&) {
        const BytesView    text = AsBytes("GemOffer\n    Price\n");
        const ArchivedFile card{ "UI/Offers/GemOffer.scene", Bytes(text.begin(), text.end()) };
        return LocalServer::MakeAnswer(std::string(AsText(PackArchive({ &card, 1 }).value())));
    });
    DLCFileManager& downloads = DLCFileManager::Instance();
    EXPECT_FALSE(downloads.GetSinglePlayerShopImage("gems.1"));
    Run([&](const auto& onDone, const auto& onFailed) { downloads.DownloadSinglePlayerImage("gems.1", onDone, onFailed); });
    EXPECT_EQ(TakeAsked(), std::vector<std::string>{ "/Prefabs/gems.1" });
    const std::shared_ptr<Template> picture = downloads.GetSinglePlayerShopImage("gems.1");
    ASSERT_TRUE(picture);
    EXPECT_TRUE(picture->Instantiate().FindPath("Price"));
}

TEST_F(Downloads, AnAdvertOfTheServerIsShownOnceItsPictureHasCome)
{
    SetAnswer([](const std::string& path) {
        if (path == "/config")
            return LocalServer::MakeAnswer(
                R"({ "keys": { "OfflineAdsConfig": [{ "name": "Monsoon", "type": "Interstatial" },
                                                    { "name": "Summer", "type": "Rewarded" }] } })");
        const ArchivedFile picture{ "Textures/Monsoon.png", WritePng(ImageData(1, 1)) };
        if (path.ends_with("Summer"))
            return LocalServer::MakeAnswer(std::string(AsText(picture.content)));
        return LocalServer::MakeAnswer(std::string(AsText(PackArchive({ &picture, 1 }).value())));
    });
    Write("Settings/HouseAds.json", "[]");
    Run([this](const auto& onDone, const auto&) {
        RemoteConfigHandler::OnDataDownloadedFromServer.Add(this, [onDone](auto) { onDone(); });
        RemoteConfigHandler::Instance().FetchData();
    });
    RemoteConfigHandler::OnDataDownloadedFromServer.RemoveAll(this);

    OfflineAds& adverts = *ResuableUIContainer::Get<OfflineAds>();
    EXPECT_FALSE(adverts.isInterStatialAvailable());
    const auto areAllHere = [&] {
        return adverts.isInterStatialAvailable() && DLCFileManager::Instance().isOfflineAdAvailable("Summer");
    };
    for (int frame = 0; frame < 5000 && !areAllHere(); ++frame)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        m_Game.RunFrames();
    }
    for (const OfflineAdType type : { OfflineAdType::Interstatial, OfflineAdType::Rewarded })
        EXPECT_TRUE(ResuableUIContainer::Show<OfflineAds>()->UpdateView(type, {}));
}

TEST_F(Downloads, AGroundThatDidNotShipIsPlayedOn)
{
    // A build's resources with one ground: what the content server packs of them.
    const std::filesystem::path shipped = GetBakedResources(), built = m_Folder / "built", packed = m_Folder / "packed";
    for (const char* part : { "Models/Grounds/Barbados", "Textures/Grounds/Barbados", "Textures/Low/Grounds/Barbados",
                              "Materials/Grounds/Barbados", "Materials/Low/Grounds/Barbados", "Materials/Skybox",
                              "Materials/Low/Skybox", "Settings" })
    {
        std::filesystem::create_directories((built / part).parent_path());
        std::filesystem::copy(shipped / part, built / part, std::filesystem::copy_options::recursive);
    }
    std::filesystem::create_directories(built / "Data");
    std::filesystem::copy(shipped / "Data/StadiumDLCVersions.table", built / "Data");
    const BakeReport report = Bake({ "source", built, packed, {} }, { GetDownloadRecipes().front() });
    ASSERT_EQ(report.problems, std::vector<std::string>());

    SetAnswer([packed](const std::string& path) {
        const std::optional<std::string> file = ReadTextFile(packed.string() + path);
        return file ? LocalServer::MakeAnswer(*file) : LocalServer::MakeAnswer("", "404 Not Found");
    });
    // With the usual patience: a busy machine takes its time over files of this size.
    Write("Settings/Downloads.json", "{}");
    EXPECT_EQ(Download({ StadiumTags::KV_Stadium_Barbados }), "done ");

    // All files of the ground are there, and can be opened.
    using enum DLCFileManager::StadiumAssetType;
    DLCFileManager&       manager = DLCFileManager::Instance();
    std::set<std::string> there;
    for (const auto& [mode, memory] :
         { std::pair(StadiumMode::Morning, MemoryTier::MemoryTier1), std::pair(StadiumMode::Night, MemoryTier::MemoryTier2) })
    {
        GameManager::Instance()->ActiveMemoryTier = memory;
        ASSERT_TRUE(manager.OpenStadium(StadiumTags::KV_Stadium_Barbados, mode));
        for (const auto type : { scene, common, texture, lightmap })
            for (const auto& [path, content] :
                 manager.getStadiumAssetBundle(StadiumTags::KV_Stadium_Barbados, type, mode)->GetFiles())
                there.insert(path);
    }
    std::vector<std::string> wanted = ListFiles(built, Subfolders::Include);
    std::erase_if(wanted, [](const std::string& path) { return path.find("/Barbados") == std::string::npos; });
    EXPECT_EQ(std::vector(there.begin(), there.end()), wanted);
    const auto light = manager.getStadiumAssetBundle(StadiumTags::KV_Stadium_Barbados, lightmap, StadiumMode::Night);
    EXPECT_TRUE(light->Load<Mesh>("Night"));
}

TEST_F(Downloads, APictureIsFetchedOnce)
{
    SetAnswer([](const std::string&) { return LocalServer::MakeAnswer(AsText(WritePng(ImageData(4, 3)))); });
    int        widths = 0;
    const auto ask    = [&] {
        ImageDownloader::Instance().GetSprite("gems", m_Server.GetAddress() + "/gems.png",
                                                 [&](const auto& image) { widths += image->GetWidth(); });
    };
    ask();
    ask();
    for (int frame = 0; frame < 2000 && widths < 8; ++frame)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        m_Game.RunFrames();
    }
    ImageDownloader::Instance().DestroyInstance();  // the next run of the game
    ask();
    EXPECT_EQ(widths, 12);
    EXPECT_EQ(TakeAsked().size(), 1u);
}
