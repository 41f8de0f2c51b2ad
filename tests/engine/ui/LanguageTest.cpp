#include "engine/ui/Language.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>

// Screens don't know the language: Text looks up the English words.
TEST(Language, WordsAreFoundWhateverTheirCaseAndNumbers)
{
    const ExpectedError unknown("No texts for the language");

    const TemporaryFolder content;
    const TemporaryFolder data;
    ASSERT_TRUE(WriteFile(content / "Texts/en.json", R"({ "KEY_YES": "Yes" })"));
    ASSERT_TRUE(WriteFile(content / "Texts/de.json", R"({ "KEY_YES": "Ja", "# coins for you": "Für dich: # Münzen" })"));
    {
        Engine engine({ .resourceFolders = { content.GetPath() }, .dataFolder = data.GetPath() });
        EXPECT_EQ(Language::Get().TranslateWords("250 coins for you"), "250 coins for you");
        EXPECT_FALSE(Language::Get().Choose("fr"));
        EXPECT_TRUE(Language::Get().Choose("de"));
    }
    const Engine engine({ .resourceFolders = { content.GetPath() }, .dataFolder = data.GetPath() });
    EXPECT_EQ(Language::Get().GetChosen(), "de");
    EXPECT_EQ(Language::Get().Translate("KEY_YES"), "Ja");
    EXPECT_EQ(Language::Get().TranslateWords("1,250 COINS FOR YOU"), "Für dich: 1,250 Münzen");
    EXPECT_EQ(Language::Get().TranslateWords("Fine leg"), "Fine leg");
}
