// Music from written scores, such as this one:
//
//     # Two bars in D
//     tempo 92
//     bars 2
//
//     guitar 1     d3 a3 d4 f#4 a4 f#4 d4 a3
//     strings 1,2  a3+d4+f#4:8
//     flute 2      a4:3 b4 d5:2 -:2
//
// A line has an instrument of Instruments.cpp, the bars where it begins, and its notes. A bar has eight eighths; a note lasts
// one, or as many as stand behind its colon. Notes joined by + sound together, and - is a rest. The end runs on into the
// beginning, unless a line says `once`: then it rings out.

#include "baker/Recipe.h"
#include "baker/sound/Instruments.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/Space.h"
#include "engine/Random.h"
#include "engine/Words.h"

#include <fmt/format.h>

namespace
{
constexpr int   EighthsInBar = 8;
constexpr float Unevenness   = 0.006f;  // in seconds; makes it sound played by hand

std::vector<std::string_view> Split(std::string_view text, std::string_view separators)
{
    std::vector<std::string_view> parts;
    for (std::size_t start = 0; (start = text.find_first_not_of(separators, start)) != std::string_view::npos;)
    {
        const std::size_t end = std::min(text.find_first_of(separators, start), text.size());
        parts.push_back(text.substr(start, end - start));
        start = end;
    }
    return parts;
}

std::optional<int> ReadCount(std::string_view word, int most)
{
    const std::optional<int> count = ReadNumber<int>(word);
    return count && *count >= 1 && *count <= most ? count : std::nullopt;
}

// Plays a score, line by line.
class Band
{
public:
    // Returns what is wrong with the line; empty if it is correct.
    std::string Read(std::string_view line);
    Bytes       Finish() const;

private:
    std::string ReadPart(const Instrument& instrument, std::span<const std::string_view> words);
    std::string ReadNotes(const Instrument& instrument, int bar, std::span<const std::string_view> words);

    float  m_EighthSeconds = 0.3f;
    int    m_Bars          = 0;
    bool   m_IsLooping     = true;
    Stereo m_Dry;
    Stereo m_Echoing;
    Random m_Random;
};

std::string Band::Read(std::string_view line)
{
    const std::vector<std::string_view> words = Split(line, " \t\r");
    if (words.empty() || words[0].starts_with('#'))
        return "";

    if (words[0] == "once")
    {
        m_IsLooping = false;
        return "";
    }
    if (words[0] == "tempo" || words[0] == "bars")
    {
        const std::optional<int> number = words.size() == 2 ? ReadCount(words[1], 240) : std::nullopt;
        if (!number)
            return fmt::format("Write {} and a whole number up to 240.", words[0]);
        if (words[0] == "tempo")
            m_EighthSeconds = 30.f / static_cast<float>(*number);
        else
            m_Bars = *number;
        return "";
    }

    for (const Instrument& instrument : GetInstruments())
        if (instrument.name == words[0])
            return ReadPart(instrument, std::span(words).subspan(1));
    return fmt::format("There is no instrument \"{}\". Instruments.cpp lists them.", words[0]);
}

std::string Band::ReadPart(const Instrument& instrument, std::span<const std::string_view> words)
{
    if (words.size() < 2)
        return "Write the bars where the part begins, such as 1,9, and then its notes.";
    for (const std::string_view word : Split(words[0], ","))
    {
        const std::optional<int> bar = ReadCount(word, m_Bars);
        if (!bar)
            return fmt::format("There is no bar \"{}\". The piece has {}.", word, m_Bars);
        if (std::string problem = ReadNotes(instrument, *bar, words.subspan(1)); !problem.empty())
            return problem;
    }
    return "";
}

std::string Band::ReadNotes(const Instrument& instrument, int bar, std::span<const std::string_view> words)
{
    int eighth = (bar - 1) * EighthsInBar;
    for (const std::string_view word : words)
    {
        const std::size_t        colon  = std::min(word.find(':'), word.size());
        const std::optional<int> length = colon == word.size() ? 1 : ReadCount(word.substr(colon + 1), 64);
        if (!length)
            return fmt::format("\"{}\" has no length. Write a number of eighths behind the colon.", word);

        const std::string_view notes = word.substr(0, colon);
        for (const std::string_view note : Split(notes == "-" ? "" : notes, "+"))
        {
            const float                  seconds = static_cast<float>(*length) * m_EighthSeconds;
            const std::optional<Samples> sound   = instrument.play(note, seconds, m_Random);
            if (!sound)
                return fmt::format("The {} has no \"{}\".", instrument.name, note);

            // The first note of a bar is the loudest.
            const float accent = eighth % EighthsInBar == 0 ? 1 : eighth % 2 == 0 ? 0.88f : 0.78f;
            const float level  = instrument.level * accent * m_Random.Float(0.9f, 1.05f);
            const float at     = static_cast<float>(eighth) * m_EighthSeconds + m_Random.Float(0, Unevenness);
            Mix(m_Dry, *sound, instrument.side, at, level);
            Mix(m_Echoing, *sound, instrument.side, at, level * instrument.echo);
        }
        eighth += *length;
    }
    return "";
}

Bytes Band::Finish() const
{
    Stereo all = m_Dry;
    Mix(all, MakeEchoes(m_Echoing, HallEcho));
    if (!m_IsLooping)
        return MakeOgg(FinishEffect(std::move(all)));
    all = WrapAround(all, CountOf(static_cast<float>(m_Bars * EighthsInBar) * m_EighthSeconds));
    return MakeOggLoop(SetLoudness(all, MusicLoudness));
}

void BakeMusic(Baking& baking)
{
    Band              band;
    int               number  = 0;
    bool              isWrong = false;
    const std::string score   = baking.ReadText();
    for (std::size_t start = 0; start < score.size();)
    {
        const std::size_t end     = std::min(score.find('\n', start), score.size());
        const std::string problem = band.Read(std::string_view(score).substr(start, end - start));
        start                     = end + 1;
        ++number;
        if (!problem.empty())
            baking.Fail(number, problem);
        isWrong |= !problem.empty();
    }
    if (isWrong)
        return;

    const std::filesystem::path file = baking.GetSubject();
    baking.Write("Music/" + file.stem().string() + ".ogg", band.Finish());
}

const Recipe s_Music({ .files = "Music/*.music", .bake = &BakeMusic });
}
