/*
 * Checks that file operations stay inside the game's own folder and that unusable saved records
 * read as empty. Each test runs an engine on a temporary data folder, writes real files there, and
 * then compares return values and folder listings.
 */
#include "core/logging/FileUtils.h"
#include "data/saves/SavedData.h"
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
    // Must be declared before the engine, which takes its path on construction and has to be
    // destroyed before the folder is.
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
        EXPECT_FALSE(DeleteFiles(path, {}));
        EXPECT_FALSE(SaveDataInBinary(std::string(path) + "/evil", { 1 }));
    }
    // The exact count catches both a lost file and an extra "evil" one.
    EXPECT_EQ(ListFiles(m_Folder / "Saved", Subfolders::Include).size(), 4u);

    // The list names what to keep: Rewards goes, Prices stays, and the subfolder Old isn't
    // touched.
    EXPECT_TRUE(DeleteFiles("CMS", { "Prices" }));
    EXPECT_EQ(ListFiles(own, Subfolders::Include), (std::vector<std::string>{ "CMS/Old/Prices", "CMS/Prices", "Profile.dat" }));
    EXPECT_TRUE(DeleteFolder("CMS"));
    EXPECT_EQ(ListFiles(own, Subfolders::Include), std::vector<std::string>{ "Profile.dat" });
}

TEST_F(FileOperationsTest, DamagedRecordsReadAsNone)
{
    const ExpectedError damaged("can't be used");

    using SavedData::LOCAL_DISK_DATA;
    constexpr LOCAL_DISK_DATA Key = LOCAL_DISK_DATA::LOCAL_PROFILE_INVENTORY;
    const std::vector<int>    numbers{ 1, -2, 300000 };
    ASSERT_TRUE(SavedData::StoreData(Key, numbers));
    EXPECT_EQ(SavedData::GetData<std::vector<int>>(Key), numbers);
    // Overwrites the record under the same name with numbers alone. They still read back as plain
    // data, but GetData must refuse them.
    ASSERT_TRUE(SaveDataInBinary(ToText(Key), numbers));
    EXPECT_EQ(ReadDataFromBinary(ToText(Key)), numbers);
    EXPECT_FALSE(SavedData::GetData<std::vector<int>>(Key)) << "bare numbers are no record";
    EXPECT_FALSE(ReadDataFromBinary("NeverWritten"));
}
