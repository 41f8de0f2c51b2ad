// Spoken lines, from text files such as this one:
//
//     # Calls before the first ball
//     narrator EnglishMan
//     folder Sounds
//
//     AreYouReady  0.5  Are you ready?
//     GameOn       1    Game on!
//
// A line has the clip's name, how excited the narrator is (0 to 1) and what he says. Settings hold from their line on; pitch
// and speed are there too. A file is spoken anew as a whole, so keep each to one occasion.

#include "baker/Recipe.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/Speech.h"
#include "engine/Words.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT_ENUM(Narrator, EnglishMan, EnglishWoman, ScottishMan, HindiMan, HindiWoman)

namespace
{
struct Session
{
    std::string folder   = "Voices";
    Narrator    narrator = Narrator::EnglishMan;
    VoiceStyle  style;
};

// Takes the first word off.
std::string_view TakeWord(std::string_view& line)
{
    const auto skipBlanks = [](std::string_view text) {
        return text.substr(std::min(text.find_first_not_of(" \t\r"), text.size()));
    };
    line                        = skipBlanks(line);
    const std::string_view word = line.substr(0, line.find_first_of(" \t\r"));
    line                        = skipBlanks(line.substr(word.size()));
    return word;
}

std::optional<float> ReadWithin(std::string_view word, float from, float to)
{
    const std::optional<float> number = ReadNumber<float>(word);
    return number && *number >= from && *number <= to ? number : std::nullopt;
}

// False if the line is no setting. What is wrong with one is told in `problem`.
bool ReadSetting(std::string_view word, std::string_view value, Session& session, std::string& problem)
{
    if (word == "narrator")
    {
        const std::optional<Narrator> narrator = FromText<Narrator>(value);
        session.narrator                       = narrator.value_or(session.narrator);
        if (!narrator)
            problem = fmt::format("There is no narrator \"{}\". Speech.h lists them.", value);
    }
    else if (word == "folder")
    {
        if (JoinInside("", value))
            session.folder = value;
        else
            problem = fmt::format("\"{}\" is no folder of resources. Write one such as Sounds.", value);
    }
    else if (word == "pitch" || word == "speed")
    {
        const std::optional<float> number                             = ReadWithin(value, 0.5f, 2);
        (word == "pitch" ? session.style.pitch : session.style.speed) = number.value_or(1);
        if (!number)
            problem = fmt::format("The {} is \"{}\". Write a number from 0.5 to 2.", word, value);
    }
    else
        return false;
    return true;
}

// What is wrong; empty if the clip was made.
std::string BakeLine(Baking& baking, const Session& session, std::string_view name, std::string_view text)
{
    const std::optional<float> excitement = ReadWithin(TakeWord(text), 0, 1);
    if (!excitement || text.empty() || !GetIsBareName(name))
        return "This is neither a setting nor a line. Write a name, the excitement from 0 to 1, and the text.";

    VoiceStyle style                   = session.style;
    style.excitement                   = *excitement;
    const std::optional<Samples> voice = Speak(std::string(text), session.narrator, style);
    if (!voice)
        return "Nobody can say this. Install the packages of packages.txt: ./play does it.";

    baking.Write(fmt::format("{}/{}.ogg", session.folder, name), MakeOgg(FinishVoice(ToBroadcast(*voice))));
    return "";
}

void BakeVoices(Baking& baking)
{
    Session           session;
    const std::string file   = baking.ReadText();
    int               number = 0;
    for (std::size_t start = 0; start < file.size();)
    {
        const std::size_t end  = std::min(file.find('\n', start), file.size());
        std::string_view  line = std::string_view(file).substr(start, end - start);
        start                  = end + 1;
        ++number;

        const std::string_view word = TakeWord(line);
        while (line.ends_with('\r') || line.ends_with(' '))
            line.remove_suffix(1);
        if (word.empty() || word.starts_with('#'))
            continue;
        std::string problem;
        if (!ReadSetting(word, line, session, problem))
            problem = BakeLine(baking, session, word, line);
        if (!problem.empty())
            baking.Fail(number, problem);
    }
}

const Recipe s_Voices({ .files = "Voices/*.voices", .bake = &BakeVoices });
}
