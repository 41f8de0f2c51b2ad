#include "baker/speech/Phrasing.h"
#include "baker/speech/Spelling.h"

#include <gtest/gtest.h>

TEST(VoiceScript, MakesAClipForEveryLanguageAndEveryEntryOfItsLists)
{
    const VoiceScript        script = ReadVoiceScript("narrator ScottishMan | HindiMan\n"
                                                             "folder En | Hi\n"
                                                             "list Team A Ardentia | आर्डेंटिया\n"
                                                             "list Amount 20 twenty | बीस\n"
                                                             "list Amount 50 fifty | पचास\n"
                                                             "Bid{Team}{Amount} 0.5 {Team} bid {Amount}, | -\n"
                                                             "\"Sold it\" 1 Sold! | बिक गए!\n"
                                                             "Forgotten 0.5 No Hindi.\n"
                                                             "Unfilled 0.5 {Team} | {Team}\n");
    std::vector<std::string> clips;
    for (const VoiceLine& line : script.lines)
        clips.push_back(line.path + ": " + line.text);
    EXPECT_EQ(clips, (std::vector<std::string>{ "En/BidA20: Ardentia bid twenty,", "En/BidA50: Ardentia bid fifty,",
                                                "En/Sold it: Sold!", "Hi/Sold it: बिक गए!" }));
    ASSERT_EQ(script.problems.size(), 2u);
    EXPECT_EQ(script.problems[0].line, 8);
    EXPECT_EQ(script.problems[1].line, 9);
}

TEST(VoiceScript, HindiIsSpeltSoThatItsVoiceDropsNoWordAndAddsNoVowel)
{
    const std::pair<const char*, const char*> cases[] = {
        { "रन", "रन्" }, { "ज़ोरदार", "जोर्दार्" }, { "गेंद", "गेन्द्" }, { "अंपायर", "अम्पायर्" }, { "सत्र", "सत्र" }, { "न", "न" },
    };
    for (const auto& [word, spelling] : cases)
        EXPECT_EQ(SpellForHindiVoice(word), spelling) << word;
    EXPECT_FALSE(CutIntoPhrases({ .narrator = Narrator::HindiMan, .text = "ये LBW है।" }, Respellings("")));
}
