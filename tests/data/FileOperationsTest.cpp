#include "data/saves/FileOperations.h"
#include "core/logging/FileUtils.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

using namespace Utils::FileOperations;

namespace
{
class FileOperationsTest : public ::testing::Test
{
protected:
    TemporaryFolder m_Folder;
    Engine          m_Engine{ { .dataFolder = m_Folder.GetPath() } };
};
}

TEST_F(FileOperationsTest, NothingBesideTheMeantFilesIsDeletedOrWritten)
{
    const ExpectedError hostileName("names nothing in the game's folder");

    const std::filesystem::path own = FileUtils::GetPersistentPath();
    for (const char* file : { "Profile.dat", "CMS/Prices", "CMS/Rewards", "CMS/Old/Prices" })
        ASSERT_TRUE(WriteFile(own / file, "worth keeping"));

    for (const char* path : { "", ".", "..", "/", "CMS/..", "CMS/", "/CMS", "../" })
    {
        SCOPED_TRACE(path);
        EXPECT_FALSE(DeleteFolder(path));
        EXPECT_FALSE(SaveObjectToBinary(std::string(path) + "/evil", std::vector<int>{ 1 }));
    }
    EXPECT_EQ(ListFiles(m_Folder / "Saved", Subfolders::Include).size(), 4u);

    EXPECT_TRUE(DeleteFolder("CMS"));
    EXPECT_EQ(ListFiles(own, Subfolders::Include), std::vector<std::string>{ "Profile.dat" });
}

TEST_F(FileOperationsTest, DamagedRecordsReadAsNone)
{
    const ExpectedError damaged("can't be used");

    const std::vector<int> numbers{ 1, -2, 300000 };
    ASSERT_TRUE(SaveObjectToBinary("Numbers", numbers));
    EXPECT_EQ(ReadObjectFromBinary<std::vector<int>>("Numbers"), numbers);
    ASSERT_TRUE(WriteFile(FileUtils::GetPersistentPath() / "Numbers.bin", "no record"));
    EXPECT_FALSE(ReadObjectFromBinary<std::vector<int>>("Numbers"));
    EXPECT_FALSE(ReadObjectFromBinary<std::vector<int>>("NeverWritten"));
}
