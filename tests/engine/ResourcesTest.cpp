#include "engine/files/Archive.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Bundle.h"
#include "engine/time/MainThread.h"
#include "tests/ExpectedError.h"

#include <algorithm>
#include <atomic>
#include <gtest/gtest.h>
#include <thread>

namespace
{
// Text that may name another one: "song>chorus".
struct Song
{
    std::string           text;
    std::shared_ptr<Song> chorus;
    std::thread::id       finishedBy;
};

struct Prices
{
    int ticket = 3;
};

std::shared_ptr<void> ParseSong(const Bytes& bytes, std::string_view)
{
    const std::string_view text = AsText(bytes);
    if (text.empty())
        return nullptr;
    auto              song = std::make_shared<Song>();
    const std::size_t end  = text.find('>');
    song->text             = text.substr(0, end);
    if (end != std::string_view::npos)
        song->chorus = Resources::Get().Load<Song>(text.substr(end + 1));
    return song;
}

class ResourcesTest : public testing::Test
{
protected:
    ResourcesTest()
        : m_Folder(std::filesystem::temp_directory_path() / ("resources-" + std::to_string(getpid())))
        , m_Resources({ m_Folder / "first", m_Folder / "second" })
    {
        m_Resources.Register<Song>({ .ending = ".song", .parse = &ParseSong, .finish = [](void* asset) {
                                        static_cast<Song*>(asset)->finishedBy = std::this_thread::get_id();
                                    } });
        for (const auto& [path, text] :
             std::initializer_list<std::pair<const char*, const char*>>{ { "first/A.song", "new a" },
                                                                         { "second/A.song", "old a" },
                                                                         { "second/B.song", "b>Sub/C" },
                                                                         { "second/Sub/C.song", "c" },
                                                                         { "second/Empty.song", "" },
                                                                         { "second/Prices.json", R"({ "ticket": 5 })" } })
            EXPECT_TRUE(WriteFile(m_Folder / path, std::string_view(text)));
    }
    ~ResourcesTest() override { std::filesystem::remove_all(m_Folder); }

    std::filesystem::path m_Folder;
    Resources             m_Resources;
};
}

REFLECT(Prices)
{
    FIELD(ticket);
}

TEST_F(ResourcesTest, AnAssetIsSharedWhileSomebodyHoldsIt)
{
    const ExpectedError missing("There is no resource");
    const ExpectedError damaged("Empty.song is damaged");

    std::shared_ptr<Song> song = m_Resources.Load<Song>("A");
    ASSERT_TRUE(song);
    EXPECT_EQ(song->text, "new a");
    EXPECT_EQ(m_Resources.Load<Song>("A"), song);

    const std::weak_ptr<Song> old = song;
    song.reset();
    EXPECT_TRUE(old.expired());
    EXPECT_TRUE(m_Resources.Load<Song>("A"));
    EXPECT_FALSE(m_Resources.Load<Song>("Missing"));
    EXPECT_FALSE(m_Resources.Load<Song>("Empty"));
    EXPECT_FALSE(m_Resources.GetExists(std::string(300, 'x')));  // too long for any file
    EXPECT_EQ(m_Resources.Load<Prices>("Prices")->ticket, 5);
    EXPECT_EQ(m_Resources.GetPathsIn("Sub", ".song"), std::vector<std::string>{ "Sub/C.song" });
}

TEST_F(ResourcesTest, LaterAssetsAreFinishedOnTheMainThreadWithAllTheyReferTo)
{
    const ExpectedError missing("There is no resource");

    std::shared_ptr<Song> song;
    int                   answers = 0;
    m_Resources.LoadLater<Song>("B", [&](std::shared_ptr<Song> loaded) { song = loaded, ++answers; });
    m_Resources.LoadLater<Song>("Missing", [&](const std::shared_ptr<Song>& loaded) { answers += loaded ? 100 : 1; });
    for (int i = 0; i < 1000 && answers < 2; ++i)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        MainThread::RunPosted();
    }
    ASSERT_EQ(answers, 2);
    ASSERT_TRUE(song && song->chorus);
    EXPECT_EQ(song->finishedBy, std::this_thread::get_id());
    EXPECT_EQ(song->chorus->finishedBy, std::this_thread::get_id());
    EXPECT_EQ(m_Resources.Load<Song>("Sub/C"), song->chorus);
}

TEST_F(ResourcesTest, WhatSeveralThreadsNeedAtTheSameTimeIsReadOnce)
{
    static std::atomic<int> readings = 0;
    const auto              parse    = [](const Bytes& bytes, std::string_view path) {
        ++readings;
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        return ParseSong(bytes, path);
    };
    m_Resources.Register<Song>({ .ending = ".song", .parse = parse, .finish = {} });

    std::vector<std::shared_ptr<Song>> songs;
    for (int i = 0; i < 3; ++i)
        m_Resources.LoadLater<Song>("B", [&](std::shared_ptr<Song> loaded) { songs.push_back(std::move(loaded)); });
    songs.push_back(m_Resources.Load<Song>("Sub/C"));
    for (int i = 0; i < 1000 && songs.size() < 4; ++i)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        MainThread::RunPosted();
    }
    ASSERT_EQ(songs.size(), 4u);
    EXPECT_EQ(readings, 2);
    EXPECT_EQ(songs[1]->chorus, songs[0]);
    EXPECT_EQ(songs[3], songs[1]);
}

TEST_F(ResourcesTest, AnAssetThatNeedsItselfIsReportedAndNothingHangs)
{
    const ExpectedError needsItself("needs itself");
    for (const auto& [path, text] :
         { std::pair("Egg.song", "egg>Hen"), { "Hen.song", "hen>Cock" }, { "Cock.song", "cock>Egg" } })
        ASSERT_TRUE(WriteFile(m_Folder / "first" / path, std::string_view(text)));

    std::vector<std::shared_ptr<Song>> songs;
    for (const char* path : { "Egg", "Hen" })
        m_Resources.LoadLater<Song>(path, [&](std::shared_ptr<Song> loaded) { songs.push_back(std::move(loaded)); });
    songs.push_back(m_Resources.Load<Song>("Cock"));
    for (int i = 0; i < 1000 && songs.size() < 3; ++i)
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        MainThread::RunPosted();
    }
    ASSERT_EQ(songs.size(), 3u);
    EXPECT_EQ(std::ranges::count(songs, nullptr), 0);
}

TEST_F(ResourcesTest, ABundleIsFoundFirstAndItsAssetsOutliveIt)
{
    const ExpectedError refusedArchive("An archive is refused");
    const ExpectedError damagedBundle("The bundle");

    const std::shared_ptr<Song> shipped = m_Resources.Load<Song>("A");
    const ArchivedFile files[] = { { "A.song", Bytes(1, std::byte{ 'x' }) }, { "Sub/D.song", Bytes(1, std::byte{ 'd' }) } };
    std::shared_ptr<const Bundle> bundle = Bundle::Open(*PackArchive(files), "test");
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->LoadAll<Song>().size(), 2u);

    const std::shared_ptr<Song> inside = bundle->Load<Song>("D");
    EXPECT_EQ(m_Resources.Load<Song>("A")->text, "x");
    bundle.reset();
    EXPECT_EQ(inside->text, "d");
    EXPECT_EQ(m_Resources.Load<Song>("A"), shipped);
    EXPECT_FALSE(Bundle::Open(AsBytes("no archive"), "test"));
}
