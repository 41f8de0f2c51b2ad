#pragma once

#include "baker/sound/Speech.h"

#include <string>
#include <string_view>
#include <vector>

// A .voices file:
//
//     # Settings hold from their line on. A bar separates the languages; one value serves them all.
//     narrator  EnglishMan | HindiMan
//     folder    GameSound/KV_2/English | GameSound/KV_2/Hindi
//     pitch     1 | 1.1
//     speed     1
//
//     # A clip's name, how excited the narrator is (0 to 1), and what he says. "-" makes no clip in that language.
//     Six1           1    That's *huge*! ... Six runs. | बहुत बड़ा शॉट! ... छह रन।
//     "Heads it is"  0.3  Heads it is. | -
//
//     # A list, its entry's key, and its words. A line that names lists in its name is made once for every choice of them.
//     list Amount 20  twenty lakh | बीस लाख
//     list Amount 50  fifty lakh | पचास लाख
//     Bid{Amount}    0.5  I have {Amount}, | {Amount} की बोली,
//
// *Stars* stress a word, and three dots make a pause. A line that ends with a comma keeps its voice up, for clips that are
// joined into one sentence.
struct VoiceLine
{
    int         number = 0;  // in its file
    std::string path;        // of the clip, without an ending
    Narrator    narrator = Narrator::EnglishMan;
    VoiceStyle  style;
    std::string text;
};

struct VoiceScript
{
    struct Problem
    {
        int         line = 0;
        std::string text;
    };

    std::vector<VoiceLine> lines;
    std::vector<Problem>   problems;
};

VoiceScript ReadVoiceScript(std::string_view file);

// The pieces between separators, without the blanks around them.
std::vector<std::string> SplitAt(std::string_view text, char separator);
