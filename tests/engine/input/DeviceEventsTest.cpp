/*
 * Presses each key of the game on keyboards of several countries and checks which Key comes out. A
 * key is named by its English character, turned into a scancode, and given to ToKey with a layout
 * that tells what the key types in that country.
 */
#include "engine/input/DeviceEvents.h"

#include <SDL_scancode.h>
#include <gtest/gtest.h>

namespace
{
// The spaces only part the rows; in the tables below each character stands at the same position.
constexpr std::string_view EnglishKeyboard = "1234567890 qwertyuiop asdfghjkl; zxcvbnm,";

int GetScancode(char english)
{
    switch (english)
    {
    // SDL puts 0 after 9, while in ASCII it comes before 1, so it can't be counted from '1'.
    case '0': return SDL_SCANCODE_0;
    case ';': return SDL_SCANCODE_SEMICOLON;
    case ',': return SDL_SCANCODE_COMMA;
    default: return english <= '9' ? SDL_SCANCODE_1 + (english - '1') : SDL_SCANCODE_A + (english - 'a');
    }
}

char GetLetter(std::optional<Key> key)
{
    if (!key)
        return '-';
    // Relies on the digits following the 26 letters in Key: 27 steps after A is '1'.
    const int letter = static_cast<int>(*key) - static_cast<int>(Key::A);
    return static_cast<char>(letter < 26 ? 'A' + letter : '0' + (letter - 26));
}
}

TEST(Keyboard, OfEveryCountryPlaysTheGame)
{
    const struct
    {
        const char*    country;
        // One element for each character, so an index counts keys and not bytes.
        std::u32string typed;
        std::string    keys;
    } cases[] = {
        { "Germany", U"1234567890 qwertzuiop asdfghjklö yxcvbnm,", "1234567890 QWERTZUIOP ASDFGHJKL- YXCVBNM-" },
        { "France", U"&é\"'(-è_çà azertyuiop qsdfghjklm wxcvbn,;", "1234567890 AZERTYUIOP QSDFGHJKLM WXCVBN--" },
        { "India", U"१२३४५६७८९० ौैाीूबहगदज ोे्िुपरकतच ॆंमनवलस,", "1234567890 QWERTYUIOP ASDFGHJKL- ZXCVBNM-" },
        { "Russia", U"1234567890 йцукенгшщз фывапролдж ячсмитьб", "1234567890 QWERTYUIOP ASDFGHJKL- ZXCVBNM-" },
        { "Greece", U"1234567890 ;ςερτυθιοπ ασδφγηξκλ΄ ζχψωβνμ,", "1234567890 QWERTYUIOP ASDFGHJKL- ZXCVBNM-" },
        { "Egypt", U"1234567890 ضصثقفغعهخح شسيبلاتنمك ئءؤرﻻىةو", "1234567890 QWERTYUIOP ASDFGHJKL- ZXCVBNM-" },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.country);
        // The reverse of GetScancode: finds the key's position and returns what the country types
        // there, or 0 for a key that isn't in the table.
        const auto layout = [&c](int scancode) {
            for (std::size_t i = 0; i < EnglishKeyboard.size(); ++i)
                if (EnglishKeyboard[i] != ' ' && GetScancode(EnglishKeyboard[i]) == scancode)
                    return static_cast<std::int32_t>(c.typed.at(i));
            return 0;
        };
        std::string keys;
        for (const char english : EnglishKeyboard)
            keys += english == ' ' ? ' ' : GetLetter(ToKey(GetScancode(english), layout));
        EXPECT_EQ(keys, c.keys);
    }
}
