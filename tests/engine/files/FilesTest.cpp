/*
 * Checks writing, joining and listing of files at their edges: a write that fails half-way, paths
 * that try to leave their folder, and an order of names that doesn't depend on the file system.
 */
#include "engine/files/Files.h"

#include "engine/files/TemporaryFolder.h"
#include "tests/ExpectedError.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

TEST(Files, AFullDiskKeepsTheOldFileAndLeavesNothingBehind)
{
    const ExpectedError full("Can't write");

    const TemporaryFolder folder;
    const auto            file = folder / "deep/save.txt";
    ASSERT_TRUE(WriteFile(file, "the whole match"));

    // A limit on the size of files fails like a full disk: half-way through writing.
    rlimit     limit     = {};
    // getrlimit fills limit first; the comma then hands its value on as the old one.
    const auto oldLimit  = (getrlimit(RLIMIT_FSIZE, &limit), limit);
    // By default this signal would end the process; ignored, it lets the write return an error
    // instead.
    const auto oldSignal = std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered, so the process may raise it again afterwards.
    limit.rlim_cur       = 4096;
    setrlimit(RLIMIT_FSIZE, &limit);
    const bool isWritten = WriteFile(file, std::string(10'000, 'x'));
    setrlimit(RLIMIT_FSIZE, &oldLimit);
    std::signal(SIGXFSZ, oldSignal);

    EXPECT_FALSE(isWritten);
    EXPECT_EQ(ReadTextFile(file), "the whole match");
    // One entry means that no half-written file stays beside the old one.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "deep"), {}), 1);
}

TEST(Files, PathsFromOutsideStayInTheirFolder)
{
    struct Case
    {
        const char* path;
        const char* joined;
    };
    // Two dots are refused only as a whole step of the path, so "..hidden" is a plain name.
    const Case cases[] = {
        { "scores.json", "data/scores.json" },
        { "teams/..hidden", "data/teams/..hidden" },
        { "", "refused" },
        { "/etc/passwd", "refused" },
        { "../scores.json", "refused" },
        { "teams/../../scores.json", "refused" },
        { "teams//logo.png", "refused" },
        { "teams\\..\\logo.png", "refused" },
        { "C:logo.png", "refused" },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.path);
        EXPECT_EQ(JoinInside("data", c.path).value_or("refused"), c.joined);
    }
}

TEST(Files, ListsInOneOrderOnEveryMachine)
{
    const TemporaryFolder folder;
    for (const char* name : { "b.txt", "a/z.txt", "B.txt" })
        ASSERT_TRUE(WriteFile(folder / name, name));

    // Names are ordered by their bytes, so capitals come first: 'B' is 66, 'a' 97 and 'b' 98.
    EXPECT_EQ(ListFiles(folder.GetPath()), (std::vector<std::string>{ "B.txt", "b.txt" }));
    EXPECT_EQ(ListFiles(folder.GetPath(), Subfolders::Include), (std::vector<std::string>{ "B.txt", "a/z.txt", "b.txt" }));
    EXPECT_TRUE(ListFiles(folder / "nowhere").empty());
}
