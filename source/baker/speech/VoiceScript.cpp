/*
 * Reads the text of a .voices file into clips to speak and problems to report. VoiceScriptReader
 * goes through it once from top to bottom, so settings and lists work only for the lines below
 * them. It holds one set of settings for each language, and the narrator setting decides how many
 * there are. A line with a clip is checked, multiplied by the lists that its name mentions, and
 * then split into one entry for each language. A problem is noted with its line number, and
 * reading goes on.
 */
#include "baker/speech/VoiceScript.h"

#include "engine/Words.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT_ENUM(Narrator, EnglishMan, EnglishWoman, ScottishMan, HindiMan)

namespace
{
// Removes and returns the first word, or the first text in quotes.
std::string TakeFirstWord(std::string_view& line)
{
    // For "Heads it is" in quotes, the second quote is at 12, so 11 characters from 1 on are the
    // word. If that quote is missing, the word takes the whole rest and nothing is left.
    const bool        isQuoted = line.starts_with('"');
    const std::size_t end      = std::min(isQuoted ? line.find('"', 1) : line.find_first_of(" \t"), line.size());
    std::string       word(isQuoted ? line.substr(1, end - 1) : line.substr(0, end));
    line = Trim(line.substr(std::min(end + 1, line.size())));
    return word;
}

std::optional<float> ReadWithin(std::string_view word, float from, float to)
{
    const std::optional<float> number = ReadNumber<float>(word);
    // Both bounds are allowed. NaN fails the comparisons and so gives none.
    return number && *number >= from && *number <= to ? number : std::nullopt;
}

std::string FillIn(std::string text, const std::string& gap, const std::string& words)
{
    // The search goes on behind the inserted words, so a gap within them can't keep this running
    // forever.
    for (std::size_t at = text.find(gap); at != std::string::npos; at = text.find(gap, at + words.size()))
        text.replace(at, gap.size(), words);
    return text;
}

// The value for a language, or the only one.
const std::string& ValueFor(const std::vector<std::string>& values, std::size_t language)
{
    // Needs at least one value, which SplitAt guarantees. With two values, a third language gets
    // the second one.
    return values[std::min(language, values.size() - 1)];
}

class VoiceScriptReader
{
public:
    VoiceScript Read(std::string_view file)
    {
        for (const std::string& line : SplitAt(file, '\n'))
        {
            // Comments and empty lines count too, so that problems name the line seen in an
            // editor.
            ++m_Number;
            if (!line.empty() && !line.starts_with('#'))
                ReadLine(line);
        }
        // This empties the reader's script, so a reader is good for one file.
        return std::move(m_Script);
    }

private:
    struct Language
    {
        std::string folder   = "Voices";
        Narrator    narrator = Narrator::EnglishMan;
        VoiceStyle  style;
    };

    struct ListEntry
    {
        std::string              key;
        std::vector<std::string> words;
    };

    void ReadLine(std::string_view rest)
    {
        const std::string word = TakeFirstWord(rest);
        // These words, and list below, can't be names of clips, not even in quotes, because
        // TakeFirstWord has removed those.
        if (word == "narrator" || word == "folder" || word == "pitch" || word == "speed")
            return ReadSetting(word, SplitAt(rest, '|'));
        if (word == "list")
        {
            const std::string list = TakeFirstWord(rest);
            const std::string key  = TakeFirstWord(rest);
            // "list Amount 20 twenty lakh | बीस लाख" is stored under "{Amount}", with the key 20
            // and two values. Further lines for the same list add to it, and the braces let
            // AddClips search for the gap as it is written.
            return m_Lists["{" + list + "}"].push_back({ key, SplitAt(rest, '|') });
        }

        const std::optional<float>     excitement = ReadWithin(TakeFirstWord(rest), 0, 1);
        const std::vector<std::string> texts      = SplitAt(rest, '|');
        // An empty rest must be asked for itself, since SplitAt makes one empty text of it.
        if (!excitement || rest.empty())
            Fail("This is neither a setting nor a line. Write a name, the excitement from 0 to 1, and the text.");
        else if (texts.size() != m_Languages.size())
            Fail(fmt::format("There are {} narrators, but {} texts. Write one for each, with | between them.",
                             m_Languages.size(), texts.size()));
        else
            AddClips(word, *excitement, texts);
    }

    void ReadSetting(const std::string& setting, const std::vector<std::string>& values)
    {
        // An added language starts with the settings of the last one, so a folder or speed set
        // earlier holds for it too. Fewer narrators drop the settings of the languages at the end.
        if (setting == "narrator")
            m_Languages.resize(values.size(), Language(m_Languages.back()));
        // A single value is tried for each language, so a wrong one is reported once for each of
        // them.
        for (std::size_t i = 0; i < m_Languages.size(); ++i)
            if (!Set(m_Languages[i], setting, ValueFor(values, i)))
            {
                // This stays set to the end of the file. Later lines are still checked but give no
                // clips, which would otherwise be spoken by the narrator from before.
                m_IsUnspoken |= setting == "narrator";
                Fail(fmt::format("\"{}\" is no {}. Speech.h lists the narrators, a folder is one such as Sounds, and pitch and "
                                 "speed are numbers from 0.5 to 2.",
                                 ValueFor(values, i), setting));
            }
    }

    static bool Set(Language& language, const std::string& setting, const std::string& value)
    {
        if (setting == "narrator")
        {
            const std::optional<Narrator> narrator = FromText<Narrator>(value);
            // A wrong narrator leaves the old one in place, while a wrong pitch or speed below
            // falls back to 1.
            language.narrator                      = narrator.value_or(language.narrator);
            return narrator.has_value();
        }
        if (setting == "folder")
        {
            language.folder = value;
            return JoinInside("", value).has_value();
        }
        const std::optional<float> number                                  = ReadWithin(value, 0.5f, 2);
        (setting == "pitch" ? language.style.pitch : language.style.speed) = number.value_or(1);
        return number.has_value();
    }

    void AddClips(const std::string& name, float excitement, const std::vector<std::string>& texts)
    {
        // Fills one list at a time and calls itself through AddClipsOfList until the name has no
        // known gap. Lists with 2 and 3 entries thus give 6 clips.
        for (const auto& [gap, entries] : m_Lists)
            if (name.find(gap) != std::string::npos)
                return AddClipsOfList(gap, entries, name, excitement, texts);

        const auto hasGap = [](const std::string& text) { return text.find('{') != std::string::npos; };
        // By now the lists in the name are filled. A brace that is left belongs to an unknown
        // list, or to one that only a text mentions, whose choices would all have the same clip
        // name.
        if (hasGap(name) || std::ranges::any_of(texts, hasGap))
            return Fail("A list is left unfilled. Write its entries above this line, and put it into the clip's name too.");
        if (!GetIsBareName(name))
            return Fail(fmt::format("\"{}\" can't be the name of a file.", name));
        // ReadLine made sure that there are as many texts as languages, and filling the lists
        // keeps that number, so both can share the index.
        for (std::size_t i = 0; i < texts.size() && !m_IsUnspoken; ++i)
            if (const Language& language = m_Languages[i]; texts[i] != "-")
                m_Script.lines.push_back({ m_Number,
                                           language.folder + "/" + name,
                                           language.narrator,
                                           { language.style.speed, language.style.pitch, excitement },
                                           texts[i] });
    }

    void AddClipsOfList(const std::string& gap, const std::vector<ListEntry>& entries, const std::string& name,
                        float excitement, const std::vector<std::string>& texts)
    {
        for (const ListEntry& entry : entries)
        {
            std::vector<std::string> filled;
            for (std::size_t i = 0; i < texts.size(); ++i)
                filled.push_back(FillIn(texts[i], gap, ValueFor(entry.words, i)));
            AddClips(FillIn(name, gap, entry.key), excitement, filled);
        }
    }

    void Fail(std::string problem) { m_Script.problems.push_back({ m_Number, std::move(problem) }); }

    VoiceScript                                   m_Script;
    int                                           m_Number     = 0;
    bool                                          m_IsUnspoken = false;  // nobody knows the narrator, and so his letters
    std::vector<Language>                         m_Languages{ 1 };
    std::map<std::string, std::vector<ListEntry>> m_Lists;  // by their names in braces
};
}

VoiceScript ReadVoiceScript(std::string_view file)
{
    return VoiceScriptReader().Read(file);
}

std::vector<std::string> SplitAt(std::string_view text, char separator)
{
    std::vector<std::string> pieces;
    // The equals sign lets an empty text give one empty piece, and "a|" give "a" and an empty one.
    // So the result is never empty, and two blanks in a row give an empty word that callers must
    // skip.
    for (std::size_t start = 0; start <= text.size();)
    {
        const std::size_t end = std::min(text.find(separator, start), text.size());
        pieces.emplace_back(Trim(text.substr(start, end - start)));
        start = end + 1;
    }
    return pieces;
}
