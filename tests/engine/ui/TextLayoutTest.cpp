#include "engine/ui/text/TextLayout.h"

#include <gtest/gtest.h>

namespace
{
struct TextLayoutTest : ::testing::Test
{
    Fonts      fonts;
    TextLayout layout;

    std::string GetLineLengths() const
    {
        std::string lengths;
        for (const TextLayout::Line& line : layout.GetLines())
            lengths += std::to_string(line.endLetter - line.firstLetter) + " ";
        return lengths;
    }
};
}

TEST_F(TextLayoutTest, LinesBreakAtBlanks)
{
    const struct
    {
        const char* text;
        float       width;
        const char* lineLengths;
    } cases[] = {
        { "", 100, "0 " },
        { "one two", 1000, "7 " },
        { "one two three", 130, "8 5 " },  // the blank stays behind
        { "one\n\ntwo", 1000, "3 0 3 " },
        { "unbreakable", 115, "6 5 " },  // better cut than lost
        { "one <b>two</b> three", 130, "8 5 " },
        { "2 < 3 <stadium>", 1000, "15 " },  // no tags of ours
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.text);
        layout.Set(c.text, { .size = 40, .width = c.width });
        EXPECT_EQ(GetLineLengths(), c.lineLengths);
    }
}

TEST_F(TextLayoutTest, TagsChangeWhatTheyEnclose)
{
    layout.Set("a<color=#FF0000><size=50%>b</size>c</color>d<sprite name=\"coin\">", { .size = 40 });
    const std::vector<TextLayout::Letter>& letters = layout.GetLetters();
    ASSERT_EQ(letters.size(), 5u);
    EXPECT_EQ(layout.GetCharacterCount(), 5u);
    EXPECT_FALSE(letters[0].color);
    EXPECT_EQ(letters[1].color, (Color{ 1, 0, 0, 1 }));
    EXPECT_EQ(letters[1].size, 20);
    EXPECT_EQ(letters[2].size, 40);
    EXPECT_FALSE(letters[3].color);
    EXPECT_EQ(layout.GetSprites().at(0).name, "coin");

    layout.Set("<b>Vell</b>", { .hasTags = false });  // a name from outside
    EXPECT_EQ(layout.GetCharacterCount(), 11u);
}

TEST_F(TextLayoutTest, HindiIsShapedAndBrokenBytesAreHarmless)
{
    // The short i stands before its consonant, and the conjunct is one letter.
    layout.Set("हिन्दी", { .size = 40 });
    EXPECT_LT(layout.GetLetters().size(), 6u);
    EXPECT_GT(layout.GetSize().x, 40);
    EXPECT_GE(layout.GetLetters().front().face, 4);

    layout.Set("a\xE0\xA4\xFF\xC3", { .size = 40 });
    EXPECT_GT(layout.GetCharacterCount(), 1u);
}

TEST_F(TextLayoutTest, PlayersWriteInTheirOwnScripts)
{
    // "Well played, friend" without one empty box, which is the first glyph of each face.
    for (const char* text :
         { "ভালো খেলেছ, বন্ধু", "ਵਧੀਆ ਖੇਡਿਆ, ਦੋਸਤ", "સરસ રમ્યા, મિત્ર", "ଭଲ ଖେଳିଲ, ବନ୍ଧୁ", "நன்றாக விளையாடினாய், நண்பா", "బాగా ఆడావు, మిత్రమా",
           "ಚೆನ್ನಾಗಿ ಆಡಿದೆ, ಗೆಳೆಯ", "നന്നായി കളിച്ചു, കൂട്ടുകാരാ", "හොඳට සෙල්ලම් කළා, යාළුවා", "بہت اچھا کھیلے، دوست", "لعبت جيدًا يا صديقي" })
    {
        SCOPED_TRACE(text);
        layout.Set(text, { .size = 40 });
        for (const TextLayout::Letter& letter : layout.GetLetters())
            EXPECT_NE(letter.glyph, 0u);
    }
}

TEST_F(TextLayoutTest, ArabicLettersRunToTheLeft)
{
    const auto getOrder = [this](const char* text, std::size_t line = 0) {
        std::vector<std::size_t> order;
        for (std::size_t i = layout.GetLines()[line].firstLetter; i < layout.GetLines()[line].endLetter; ++i)
            order.push_back(i);
        std::ranges::sort(order, {}, [this](std::size_t i) { return layout.GetLetters()[i].x; });
        std::string letters;
        for (const std::size_t i : order)
            letters += static_cast<char>('a' + layout.GetLetters()[i].character);
        return std::string(text) + ": " + letters;
    };
    for (const auto& [text, order] : { std::pair{ "ok دو!", "abcedf" }, { "دو ok 12!", "idefghcba" }, { "دو ۱۲", "decba" } })
    {
        layout.Set(text, { .size = 40 });
        EXPECT_EQ(getOrder(text), std::string(text) + ": " + order);
    }

    // Later words are on the next line, and what is cut off is the end.
    layout.Set("دو دو دو", { .size = 40, .width = 60 });
    ASSERT_GT(layout.GetLines().size(), 1u);
    EXPECT_EQ(getOrder(""), ": bac");  // the blank stays behind
    layout.Shorten(60, 50);
    EXPECT_EQ(getOrder("").back(), 'a');
    EXPECT_LE(layout.GetSize().x, 60);
}

TEST_F(TextLayoutTest, AccentsDontPileUpOverOtherLines)
{
    std::string pile = "A";
    for (int i = 0; i < 30; ++i)
        pile += "\u0301";
    layout.Set(pile, { .size = 40 });
    EXPECT_LT(layout.GetLetters().back().lift, 40);
    EXPECT_GT(layout.GetLetters().size(), 2u);
}

TEST_F(TextLayoutTest, WhatIsTooLongEndsInDots)
{
    layout.Set("Syncing game files to the cloud", { .size = 40, .width = 200 });
    layout.Shorten(200, 100);
    EXPECT_EQ(layout.GetLines().size(), 2u);
    EXPECT_LE(layout.GetSize().x, 200);
    EXPECT_EQ(layout.GetLetters().back().glyph, layout.GetLetters()[layout.GetLetters().size() - 3].glyph);

    layout.Set("\nAll of it below", { .size = 40 });
    layout.Shorten(200, 50);
    ASSERT_EQ(layout.GetLetters().size(), 3u);
    EXPECT_EQ(layout.GetLetters()[0].size, 40);
}
