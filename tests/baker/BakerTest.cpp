/*
 * Bakes a few tiny songs in a temporary folder and checks what the baker does again, what it skips
 * and how it reports mistakes. The recipes count their runs in s_Runs, all but the one for titles,
 * so a number tells whether a result was made or reused. A fixture test changes the content with
 * Write, bakes, and looks at the outcome with ReadMade. The tests of Mistakes need no folder and
 * feed it problems directly.
 */
#include "baker/Baker.h"

#include "baker/Mistakes.h"
#include "baker/Recipe.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"

#include <gtest/gtest.h>
#include <thread>

namespace
{
// Atomic, so that jobs may count from several threads at once.
std::atomic<int> s_Runs = 0;

// Joins a text with the one that its first line names.
void BakeSong(Baking& baking)
{
    ++s_Runs;
    const std::string text  = baking.ReadText();
    // For "chorus\nA" the first line names the file chorus, which holds "la", and the rest is "A",
    // so "Ala" is written.
    const std::size_t end   = text.find('\n');
    const std::string other = text.substr(0, end);
    if (other.empty())
        return baking.Fail(1, "the first line is empty. Name a chorus there.");
    // Dropping the 6 characters of "songs/" turns songs/a.song into Songs/a.song.txt. The chorus
    // is read through baking, which lets the baker know that this song depends on it.
    baking.Write("Songs/" + baking.GetSubject().substr(6) + ".txt", text.substr(end + 1) + baking.ReadText(other));
}

void BakeList(Baking& baking)
{
    // Lists what has been made, not what lies in the content, so it must run after the songs.
    ++s_Runs;
    std::string list;
    for (const std::string& song : baking.FindMade("Songs/*"))
        list += song + '\n';
    baking.Write("List.txt", list);
}

const Recipe s_Songs({ .files = "songs/*.song", .bake = &BakeSong });
const Recipe s_Titles({ .files = "songs/*.song", .bake = [](Baking& baking) {
                           baking.Write("Titles/" + baking.GetSubject().substr(6), baking.GetSubject());
                       } });
const Recipe s_Slow({ .files = "chorus", .bake = [](Baking& baking) {
                         ++s_Runs;
                         std::this_thread::sleep_for(std::chrono::milliseconds(30));
                         baking.Write("Slow.txt", baking.ReadText());
                     } });
// Bound to a name instead of files. Stage 1 puts it behind the songs, whose results it looks for.
const Recipe s_List({ .names = { "list" }, .stage = 1, .bake = &BakeList });
}

class BakerTest : public testing::Test
{
protected:
    // The process id in the name keeps tests apart that run side by side in several processes. An
    // earlier run with the same id may have left files, so the folder is cleared first.
    BakerTest()
        : m_Folder(std::filesystem::temp_directory_path() / ("baker-" + std::to_string(getpid())))
    {
        std::filesystem::remove_all(m_Folder);
        Write("chorus", "la");
        Write("songs/a.song", "chorus\nA");
        Write("songs/b.song", "chorus\nB");
    }
    ~BakerTest() override { std::filesystem::remove_all(m_Folder); }

    void Write(const std::string& file, std::string_view text) { ASSERT_TRUE(WriteFile(m_Folder / "content" / file, text)); }
    std::optional<std::string> ReadMade(const std::string& path) { return ReadTextFile(m_Folder / "resources" / path); }

    int Run()
    {
        // Set back first, so the result counts the runs of this build alone.
        s_Runs   = 0;
        m_Report = Bake(m_Folders, { &s_Songs, &s_List });
        return s_Runs;
    }

    std::filesystem::path m_Folder;
    // Built from m_Folder, which must therefore stay declared before it. The last entry is the
    // cache, which is left empty except in the test that sets one.
    BakeFolders           m_Folders{ m_Folder / "source", m_Folder / "content", m_Folder / "resources", {} };
    BakeReport            m_Report;
};

TEST_F(BakerTest, OnlyWhatChangedIsBakedAgain)
{
    // Two songs and the list make 3.
    EXPECT_EQ(Run(), 3);
    EXPECT_EQ(ReadMade("Songs/a.song.txt"), "Ala");
    EXPECT_EQ(ReadMade("List.txt"), "Songs/a.song.txt\nSongs/b.song.txt\n");
    EXPECT_EQ(Run(), 0);

    Write("songs/a.song", "chorus\nC");
    // The song changes but the names of the made files do not, so the list is not baked again.
    EXPECT_EQ(Run(), 1);
    EXPECT_EQ(ReadMade("Songs/a.song.txt"), "Cla");

    Write("chorus", "lo");  // two songs read it
    EXPECT_EQ(Run(), 2);
    EXPECT_EQ(ReadMade("Songs/b.song.txt"), "Blo");

    std::filesystem::remove(m_Folder / "content/songs/b.song");
    // Only the list runs, since a name is gone. The file made from the removed song has to
    // disappear as well.
    EXPECT_EQ(Run(), 1);
    EXPECT_EQ(ReadMade("Songs/b.song.txt"), std::nullopt);
    EXPECT_EQ(ReadMade("List.txt"), "Songs/a.song.txt\n");
}

TEST_F(BakerTest, AMistakeIsNamedUntilItIsMendedAndCostsNothingElse)
{
    Run();
    Write("songs/a.song", "\nD");
    Write("songs/b.song", "missing\nE");
    // The second build finds nothing changed and must still name both mistakes, not skip the
    // failed jobs in silence.
    for (int build = 0; build < 2; ++build)
    {
        Run();
        ASSERT_EQ(m_Report.problems.size(), 2u);
        // The order of the problems is left open, so they are sorted before they are compared.
        std::ranges::sort(m_Report.problems);
        EXPECT_EQ(m_Report.problems[0], "content/songs/a.song:1: error: the first line is empty. Name a chorus there.");
        EXPECT_NE(m_Report.problems[1].find("content/missing is needed here"), std::string::npos);
        // The result from before the mistake stays in place.
        EXPECT_EQ(ReadMade("Songs/a.song.txt"), "Ala");
    }
    Write("songs/a.song", "chorus\nD");
    Write("songs/b.song", "chorus\nE");
    // Only the two mended songs run, as the list's names are still the same.
    EXPECT_EQ(Run(), 2);
    EXPECT_TRUE(m_Report.problems.empty());
}

TEST(Mistakes, KnowAFileThatNobodyCanRead)
{
    std::vector<int>   numbers;
    // The closing bracket is missing. The problem has to begin with NoJson, so the reader's
    // wording and that constant must change together.
    const TextProblems problems = ReadJson("[1, 2", numbers);
    ASSERT_EQ(problems.size(), 1u);
    EXPECT_TRUE(problems.front().text.starts_with(NoJson));
}

TEST(Mistakes, AreNamedOnceWithTheirCause)
{
    const auto file = [](const char* path) { return BakingSource{ .kind = BakingSource::Kind::File, .path = path }; };
    Mistakes   mistakes;
    // Each call gives a job's name, its problems and the files it has read. Those files decide
    // whether a problem is a cause or may just follow from a mistake in one of them.
    mistakes.Add("Teams.json", { { "Teams.json", 3, "no JSON", "Teams.json" } }, { file("Teams.json") });
    mistakes.Add("team checks",
                 { { "Teams.json", 3, "no JSON", "Teams.json" },
                   { "Squads", 1, "no team" },
                   { "team checks", 0, "Squads/.json is missing", "Squads/.json" } },
                 { file("Teams.json") });
    mistakes.Add("Button.scene", { { "Button.scene", 7, "no color" } }, { file("Button.scene") });
    mistakes.Add("Menu.scene", { { "Menu.scene", 1, "no button" } }, { file("Menu.scene"), file("Button.scene") });
    mistakes.Add("Home.scene", { { "Menu.scene", 1, "no button" }, { "Button.scene", 7, "no color" } },
                 { file("Home.scene"), file("Menu.scene"), file("Button.scene") });
    mistakes.Add("look checks", { { "Button.scene", 7, "black, like another one" } }, { file("Button.scene") });
    // The same two makers collide over two files, which is named once, by the first file.
    mistakes.AddMadeTwice("Day.scene", "Lords", "Harbour");
    mistakes.AddMadeTwice("Night.scene", "Lords", "Harbour");

    const Mistakes::List list = mistakes.Get();
    ASSERT_EQ(list.causes.size(), 3u) << testing::PrintToString(list.causes);
    EXPECT_EQ(list.causes[0], "content/Button.scene:7: error: no color");
    EXPECT_EQ(list.causes[1], "content/Teams.json:3: error: no JSON");
    EXPECT_EQ(list.causes[2].find("content/Harbour: error: it makes Day.scene, which Lords makes, too."), 0u);
    // The four are the missing team, the missing Squads/.json, the missing button and the black
    // color. Each comes from a job that reads a file with a mistake already named. Repeated
    // problems are not counted again.
    EXPECT_EQ(list.following, 4u);

    // Every job knows the names that this file adds, though none reads it.
    mistakes.Add("Settings/AddedNames.json", { { "Settings/AddedNames.json", 2, "no number" } }, {});
    // This one mistake can explain all the others, so even the three causes from above are no
    // longer listed.
    EXPECT_EQ(mistakes.Get().causes, std::vector<std::string>{ "content/Settings/AddedNames.json:2: error: no number" });
}

TEST_F(BakerTest, TwoRecipesMayMakeDifferentThingsOfTheSameFiles)
{
    // The second build already finds the results of the first, and neither recipe may take the
    // other's files for its own leftovers and remove them.
    for (int build = 0; build < 2; ++build)
    {
        m_Report = Bake(m_Folders, { &s_Songs, &s_Titles });
        EXPECT_TRUE(m_Report.problems.empty());
        EXPECT_EQ(ReadMade("Songs/a.song.txt"), "Ala");
        EXPECT_EQ(ReadMade("Titles/a.song"), "songs/a.song");
    }
}

TEST_F(BakerTest, WhatAnotherBuildHasMadeIsNotBakedAgain)
{
    m_Folders.cache = m_Folder / "cache";
    // Returns the made text followed by the number of runs, so "la1" was baked and "la0" was taken
    // from elsewhere. Both resource folders share one cache.
    const auto run  = [this](const char* resources) {
        s_Runs              = 0;
        m_Folders.resources = m_Folder / resources;
        Bake(m_Folders, { &s_Slow });
        return ReadTextFile(m_Folders.resources / "Slow.txt").value_or("none") + std::to_string(s_Runs);
    };
    EXPECT_EQ(run("here"), "la1");
    EXPECT_EQ(run("there"), "la0");
    Write("chorus", "lo");
    EXPECT_EQ(run("there"), "lo1");
    Write("chorus", "la");
    // The old text is back, and its result must still be in the cache although another one was
    // made in between.
    EXPECT_EQ(run("there"), "la0");
}
