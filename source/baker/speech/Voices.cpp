// Makes a clip of every line of a .voices file. VoiceScript.h shows how to write one.

#include "baker/BakeCache.h"
#include "baker/Hash.h"
#include "baker/Recipe.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/Synthesis.h"
#include "baker/speech/LineCache.h"
#include "baker/speech/Phrasing.h"
#include "baker/speech/Spelling.h"
#include "engine/ui/text/Utf8.h"

#include <fmt/format.h>
#include <set>

namespace
{
constexpr float FastestLettersPerSecond = 36;  // normal fast speech has about 20; more means that words are missing

struct LineToSpeak
{
    // Points into the script that BakeVoices holds, which must stay unchanged until SpeakLines is
    // done.
    const VoiceLine*          line = nullptr;
    std::vector<SpokenPhrase> phrases;
    std::string               cacheKey;
};

// Changes when the code that processes voices gives another result: it is the hash of a processed test sound. A hash of the
// code itself would also change with many unrelated headers.
std::uint64_t GetProcessingHash()
{
    // Computed once per run, at the first key.
    static const std::uint64_t s_Hash = [] {
        const Samples buzz = MakeTone(Waveform::Pulse, MakeCurve({ { 0, 130 }, { 0.2f, 100 } }, 0.2f));
        std::string   clips;
        for (const Narrator narrator : { Narrator::EnglishMan, Narrator::HindiMan })
        {
            using enum SpokenPhrase::Ending;
            std::vector<SpokenPhrase> phrases;
            // Both narrators, all four endings, and a stressed and a plain word take the test
            // through the branches of MakeTune. A new branch there needs a case here, or old clips
            // would stay in use after it changes.
            for (const SpokenPhrase::Ending ending : { Falls, Exclaims, Asks, GoesOn })
                phrases.push_back({ { { "a", true }, { "b" } }, ending, 0.05f });
            const VoiceLine line{ .narrator = narrator, .style = { .excitement = 0.5f } };
            clips += AsText(MakeSpeechOgg(JoinPhrases(line, phrases, std::vector(phrases.size(), buzz))));
        }
        return HashOf(AsBytes(clips));
    }();
    return s_Hash;
}

// Holds the words as respelled, so a changed respelling affects only the lines that use it. The
// path and line number are left out: a clip that is renamed or moved is found again.
std::string MakeCacheKey(const VoiceLine& line, const std::vector<SpokenPhrase>& phrases)
{
    std::string key = fmt::format("{} {} {} {} {}", GetProcessingHash(), static_cast<int>(line.narrator), line.style.speed,
                                  line.style.pitch, line.style.excitement);
    for (const SpokenPhrase& phrase : phrases)
    {
        // The star matters because GetText leaves the stress out, though it changes the melody.
        for (const SpokenPhrase::Word& word : phrase.words)
            key += (word.isStressed ? " *" : " ") + word.spelling;
        key += fmt::format(" {} {}", static_cast<int>(phrase.ending), phrase.pauseSeconds);
    }
    return key;
}

void SpeakLines(Baking& baking, const LineCache& cache, Narrator narrator, const std::vector<LineToSpeak>& lines)
{
    // All phrases of a narrator go to Pronounce in one call. The voices must come back in the same
    // order, one for each text, since only their position ties them to a line.
    std::vector<std::string> texts;
    for (const LineToSpeak& toSpeak : lines)
        for (const SpokenPhrase& phrase : toSpeak.phrases)
            texts.push_back(phrase.GetText());
    const std::optional<std::vector<Samples>> voices = Pronounce(texts, narrator);
    // This gives up all new lines of this narrator; those of the others are still tried.
    if (!voices)
        return baking.Fail("A speech program is missing or has failed. Install the packages of packages.txt: ./play does it.");

    std::span<const Samples> left = *voices;
    for (const auto& [line, phrases, cacheKey] : lines)
    {
        const Samples voice = JoinPhrases(*line, phrases, left.first(phrases.size()));
        // Has to happen before the check below, whose continue would otherwise leave this line's
        // voices to the next one. After a line with 2 phrases, the next starts at the third voice.
        left                = left.subspan(phrases.size());
        // A text of 72 characters needs at least 2 seconds at speed 1, and 1 second at speed 2.
        // Blanks and marks count as well.
        if (static_cast<float>(Utf8::Count(line->text)) > FastestLettersPerSecond * line->style.speed * SecondsOf(voice))
        {
            baking.Fail(line->number, "The clip is much too short for its text. Respell the word that was swallowed.");
            continue;
        }
        const Bytes clip = MakeSpeechOgg(voice);
        // Only clips that passed the check are stored, so a swallowed word is reported again in
        // the next build instead of coming from the cache.
        cache.Add(cacheKey, clip);
        baking.Write(line->path + ".ogg", clip);
    }
}

void BakeVoices(Baking& baking)
{
    const VoiceScript script = ReadVoiceScript(baking.ReadText());
    // Problems don't stop the baking: the lines that could be read are still made.
    for (const VoiceScript::Problem& problem : script.problems)
        baking.Fail(problem.line, problem.text);

    const Respellings                            respellings(baking.ReadText("Voices/Respellings.txt"));
    const LineCache                              cache(BakeCache::FindFolder());
    std::set<std::string>                        paths;
    std::map<Narrator, std::vector<LineToSpeak>> unspoken;
    for (const VoiceLine& line : script.lines)
    {
        const std::optional<std::vector<SpokenPhrase>> phrases = CutIntoPhrases(line, respellings);
        // The first line with a path keeps it, even if its narrator can't say it. Without this
        // check, the later clip would be written to the same path.
        if (!paths.insert(line.path).second)
            baking.Fail(line.number, fmt::format("{} is made twice. Rename one.", line.path));
        else if (!phrases)
            baking.Fail(line.number, "The narrator can't say this. Write Hindi all in Devanagari, numbers too, and English in "
                                     "plain Latin letters.");
        else if (const std::string key = MakeCacheKey(line, *phrases); const std::optional<Bytes> clip = cache.Find(key))
            baking.Write(line.path + ".ogg", *clip);
        else
            unspoken[line.narrator].push_back({ &line, *phrases, key });
    }
    // Speaking waits until all lines are sorted, so that each narrator's missing clips need just
    // one call.
    for (const auto& [narrator, lines] : unspoken)
        SpeakLines(baking, cache, narrator, lines);
}

const Recipe s_Voices({ .files = "Voices/*.voices", .bake = &BakeVoices });
}
