/*
 * Writes preferences through one object and reads them through a later one on the same file, so
 * that values must survive on disk. An unreadable file is kept under another name while the
 * program goes on with defaults.
 */
#include "engine/files/Preferences.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

TEST(Preferences, SurviveARestartWithTheirKinds)
{
    const TemporaryFolder folder;
    {
        Preferences preferences(folder / "preferences.json");
        preferences.SetInt("PlaySound", 1);
        // A whole number stored as a float must not come back as an int: GetInt below gives its
        // default, 7.
        preferences.SetFloat("Volume", 1);
        preferences.SetFloat("Turn", 0.1f);
        // The last byte isn't valid UTF-8, so further down only the text before it is compared.
        preferences.SetText("Name", "V\xC3\xA4ll \xFF");
        preferences.SetText("Old", "x");
        preferences.Delete("Old");
    }
    Preferences preferences(folder / "preferences.json");
    EXPECT_EQ(preferences.GetInt("PlaySound"), 1);
    EXPECT_EQ(preferences.GetFloat("Volume"), 1);
    EXPECT_EQ(preferences.GetFloat("Turn"), 0.1f);
    EXPECT_TRUE(preferences.GetText("Name").starts_with("V\xC3\xA4ll "));
    EXPECT_EQ(preferences.GetInt("Volume", 7), 7);
    EXPECT_EQ(preferences.GetText("Old", "default"), "default");
    EXPECT_FALSE(preferences.GetHas("Old"));
}

TEST(Preferences, ADamagedFileIsSetAside)
{
    const ExpectedError error("The preferences in");

    // Broken JSON, valid JSON that isn't an object, and an empty file.
    for (const char* damaged : { "{ \"PlaySound\": 1,", "[]", "" })
    {
        SCOPED_TRACE(damaged);
        const TemporaryFolder folder;
        ASSERT_TRUE(WriteFile(folder / "preferences.json", damaged));
        {
            Preferences preferences(folder / "preferences.json");
            EXPECT_EQ(preferences.GetInt("PlaySound", 5), 5);
            preferences.SetInt("PlaySound", 0);
        }
        EXPECT_EQ(ReadTextFile(folder / "preferences.json.damaged"), damaged);
        // The new 0 is read and not the default 5, so a fresh file has taken the damaged one's
        // place.
        EXPECT_EQ(Preferences(folder / "preferences.json").GetInt("PlaySound", 5), 0);
    }
}
