/*
 * Copies fonts from the machine's font folders into the game's resources, byte for byte. The
 * recipe lists the file names, and BakeFont handles one name at a time as its subject.
 */
#include "baker/Recipe.h"

#include <fstream>

namespace
{
constexpr const char* Roboto = "/usr/share/fonts/truetype/roboto/unhinted/";
constexpr const char* Noto   = "/usr/share/fonts/truetype/noto/";

// The fonts come from Debian's packages; the game contains copies.
void BakeFont(Baking& baking)
{
    const std::string& name = baking.GetSubject();
    // A name's beginning chooses the folder, so a font of a third family would be looked for among
    // the Noto fonts.
    std::ifstream      file((name.starts_with("Roboto") ? Roboto : Noto) + name, std::ios::binary);
    const std::string  font{ std::istreambuf_iterator<char>(file), {} };
    // A file that can't be opened reads as empty, so this catches missing fonts as well as empty
    // ones.
    if (font.empty())
        return baking.Fail("The font is not on this machine. Install fonts-roboto-unhinted and fonts-noto-core.");
    baking.Write("Fonts/" + name, font);
}

const Recipe s_Fonts({ .names = { "RobotoCondensed-Regular.ttf", "RobotoCondensed-Bold.ttf", "RobotoCondensed-Italic.ttf",
                                  "RobotoCondensed-BoldItalic.ttf", "NotoSansDevanagari-Regular.ttf",
                                  "NotoSansDevanagari-Bold.ttf", "NotoSansBengali-Regular.ttf", "NotoSansGurmukhi-Regular.ttf",
                                  "NotoSansGujarati-Regular.ttf", "NotoSansOriya-Regular.ttf", "NotoSansTamil-Regular.ttf",
                                  "NotoSansTelugu-Regular.ttf", "NotoSansKannada-Regular.ttf", "NotoSansMalayalam-Regular.ttf",
                                  "NotoSansSinhala-Regular.ttf", "NotoSansArabic-Regular.ttf" },
                       .bake  = &BakeFont });
}
