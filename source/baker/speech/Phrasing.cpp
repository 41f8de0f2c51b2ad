/*
 * Turns a line of a script into phrases that a speech program can say, and the voices that come
 * back into one clip with melody and pauses. CutIntoPhrases comes first: it splits the text at
 * marks and dots, respells the words, and notes their stress and each phrase's ending and pause.
 * JoinPhrases then needs those phrases and one voice for each, in the same order. It trims each
 * voice, bends its pitch along the curve from MakeTune, and lays it behind the one before.
 */
#include "baker/speech/Phrasing.h"

#include "baker/Curves.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/Synthesis.h"
#include "baker/speech/Spelling.h"
#include "engine/Math.h"
#include "engine/ui/text/Utf8.h"

namespace
{
using Ending = SpokenPhrase::Ending;

constexpr std::size_t TunePoints       = 64;
constexpr float       EndingShare      = 0.3f;   // the last part of a phrase, in which the voice rises or falls
constexpr float       StressRise       = 0.22f;  // by which stressed words are higher
constexpr float       LongPauseSeconds = 0.35f;

struct PhraseMark
{
    std::string_view mark;
    Ending           ending;
    float            pauseSeconds;
};
constexpr PhraseMark PhraseMarks[] = {
    { ".", Ending::Falls, 0.22f }, { "।", Ending::Falls, 0.22f },  { "!", Ending::Exclaims, 0.18f },
    { "?", Ending::Asks, 0.25f },  { ",", Ending::GoesOn, 0.07f }, { ":", Ending::GoesOn, 0.15f },
};

const PhraseMark* TakePhraseMark(std::string& word)
{
    for (const PhraseMark& mark : PhraseMarks)
        if (word.ends_with(mark.mark))
        {
            // Sizes are in bytes, so this also removes "।" whole, which takes three in UTF-8.
            word.resize(word.size() - mark.mark.size());
            return &mark;
        }
    return nullptr;
}

// False if the narrator can't say it.
bool AddWord(SpokenPhrase& phrase, std::string word, Narrator narrator, const Respellings& respellings)
{
    // The stars must go before the respelling, which looks up the bare word: "*huge*" is found as
    // "huge".
    const bool isStressed = std::erase(word, '*') > 0;
    word                  = respellings.Respell(word);
    if (narrator != Narrator::HindiMan)
    {
        // The word is added even if the result is false; CutIntoPhrases then gives up the whole
        // line.
        phrase.words.push_back({ word, isStressed });
        return std::ranges::all_of(word, [](char letter) { return static_cast<unsigned char>(letter) < 128; });
    }

    // Parts between hyphens or blanks become words of their own, also when a respelling brought
    // them in. Each takes over the stress of the whole.
    std::ranges::replace(word, '-', ' ');
    for (const std::string& part : SplitAt(word, ' '))
    {
        const std::optional<std::string> spelling = SpellForHindiVoice(part);
        if (!spelling)
            return false;
        phrase.words.push_back({ *spelling, isStressed });
    }
    return true;
}

// Cuts the quiet start and end but keeps a margin of 0.03 seconds, or less where the voice has
// less. A voice without any audible sample comes back unchanged.
Samples WithoutSilence(const Samples& voice)
{
    constexpr float Audible       = 0.012f;
    constexpr float MarginSeconds = 0.03f;

    const auto isAudible = [](float sample) { return std::abs(sample) > Audible; };
    const auto margin    = static_cast<std::ptrdiff_t>(CountOf(MarginSeconds));
    const auto first     = std::ranges::find_if(voice, isAudible);
    if (first == voice.end())
        return voice;
    const auto    last = std::find_if(voice.rbegin(), voice.rend(), isAudible).base();
    const Samples cut(first - std::min(margin, first - voice.begin()), last + std::min(margin, voice.end() - last));
    const float   seconds = SecondsOf(cut);
    // The cut may fall where the sound isn't zero, so 0.01 seconds of fading at both ends prevent
    // clicks.
    return Shape(cut, { { 0, 0 }, { 0.01f, 1 }, { seconds - 0.01f, 1 }, { seconds, 0 } });
}

// The factor that the pitch reaches at the very end of a phrase. Hindi exclamations get 1 here
// because GetHindiPitch shapes them.
float GetEndingPitch(Ending ending, bool isHindi)
{
    // English voices already fall at the end. In Hindi phrases, the last word falls.
    switch (ending)
    {
    case Ending::Falls: return 1;
    case Ending::Exclaims: return isHindi ? 1 : 1.1f;
    case Ending::Asks: return isHindi ? 1.25f : 1.35f;
    case Ending::GoesOn: return isHindi ? 1.08f : 1.2f;
    }
    return 1;
}

float FromHalfTones(float halfTones)
{
    // Twelve half tones double the pitch; 5 down give about 0.75.
    return std::exp2(halfTones / 12);
}

// The Hindi voice speaks on one note. This lets each word rise, a little lower than the one before; the last word falls, in
// exclamations from much higher.
float GetHindiPitch(const SpokenPhrase& phrase, std::size_t word, float inWord, float excitement)
{
    constexpr float StepDown = 0.5f, MostStepsDown = 4, LastFall = 5, ExclaimsFrom = 4;  // half tones

    const float rise  = 0.25f + 0.2f * excitement;
    // The fourth word starts 1.5 half tones lower; from the ninth on it stays at 4, so that long
    // phrases don't sink further.
    const float pitch = FromHalfTones(-std::min(StepDown * static_cast<float>(word), MostStepsDown));
    // Questions and phrases that go on have no falling last word, as their ending must stay up.
    // Squaring inWord puts the peak late, at about 0.7 of the word. With an excitement of 1, the
    // factor goes from 0.865 up to 1.315.
    if (word + 1 < phrase.words.size() || phrase.ending == Ending::Asks || phrase.ending == Ending::GoesOn)
        return pitch * (1 + rise * (std::sin(Pi * inWord * inWord) - 0.3f));
    const float from = phrase.ending == Ending::Exclaims ? ExclaimsFrom : 0;
    // The last word glides from 0 to -5 half tones, in exclamations from 4 to -1.
    return pitch * FromHalfTones(from - LastFall * SmoothStep(0, 1, inWord));
}

// The programs don't return the times of words, so they are estimated from the number of letters.
std::vector<float> MakeTune(const SpokenPhrase& phrase, bool isHindi, float excitement)
{
    std::vector<float> ends;
    float              letters = 0;
    // Each entry is where a word ends, counted in letters: "Six runs" gives 4 and 9. The extra one
    // stands for the gap after the word, and keeps the division below from being by zero if a
    // spelling is empty.
    for (const SpokenPhrase::Word& word : phrase.words)
        ends.push_back(letters += static_cast<float>(Utf8::Count(word.spelling) + 1));

    std::vector<float> tune;
    std::size_t        word = 0;
    for (std::size_t i = 0; i < TunePoints; ++i)
    {
        const float part = static_cast<float>(i) / (TunePoints - 1);
        while (word + 1 < ends.size() && part * letters > ends[word])
            ++word;
        const float start  = word == 0 ? 0 : ends[word - 1];
        const float inWord = (part * letters - start) / (ends[word] - start);

        // The ending sets in after 0.7 of the phrase and grows evenly. For an English question,
        // the factor is 1.175 at 0.85 and 1.35 at the end.
        float pitch = std::lerp(1.f, GetEndingPitch(phrase.ending, isHindi), std::max(0.f, 1 - (1 - part) / EndingShare));
        if (phrase.words[word].isStressed)
            pitch *= 1 + StressRise * std::sin(Pi * inWord);
        if (isHindi)
            pitch *= GetHindiPitch(phrase, word, inWord, excitement);
        tune.push_back(pitch);
    }
    return tune;
}
}

std::string SpokenPhrase::GetText() const
{
    std::string text;
    for (const Word& word : words)
        text += (text.empty() ? "" : " ") + word.spelling;
    return text;
}

std::optional<std::vector<SpokenPhrase>> CutIntoPhrases(const VoiceLine& line, const Respellings& respellings)
{
    std::vector<SpokenPhrase> phrases(1);
    for (std::string word : SplitAt(line.text, ' '))
    {
        // After a mark, the dots only lengthen the pause that is already there: "huge! ... Six"
        // waits 0.18 + 0.35 = 0.53 seconds. Without a mark they end the phrase themselves. At the
        // start of a line they do nothing.
        if (word == "..." && phrases.back().words.empty() && phrases.size() > 1)
            phrases[phrases.size() - 2].pauseSeconds += LongPauseSeconds;
        else if (word == "..." && !phrases.back().words.empty())
        {
            phrases.back().ending       = Ending::GoesOn;
            phrases.back().pauseSeconds = LongPauseSeconds;
            phrases.emplace_back();
        }
        if (word.empty() || word == "...")
            continue;

        // The mark has to go first, since respellings are for words without it. Its phrase ends
        // only after the word was added.
        const PhraseMark* mark = TakePhraseMark(word);
        if (!AddWord(phrases.back(), word, line.narrator, respellings))
            return std::nullopt;
        if (mark)
        {
            phrases.back().ending       = mark->ending;
            phrases.back().pauseSeconds = mark->pauseSeconds;
            phrases.emplace_back();
        }
    }
    // A mark at the end of the line has opened a phrase that got no words. MakeTune needs at least
    // one word in each.
    if (phrases.back().words.empty())
        phrases.pop_back();
    return phrases.empty() ? std::nullopt : std::optional(phrases);
}

Samples JoinPhrases(const VoiceLine& line, std::span<const SpokenPhrase> phrases, std::span<const Samples> voices)
{
    constexpr float CalmerPhrase = 0.7f;  // only exclamations are as excited as the line says

    Samples joined;
    float   at = 0;
    for (std::size_t i = 0; i < phrases.size(); ++i)
    {
        VoiceStyle style = line.style;
        // With an excitement of 1, a phrase that doesn't exclaim is sung with 0.7.
        style.excitement *= phrases[i].ending == Ending::Exclaims ? 1 : CalmerPhrase;
        Melody melody = MelodyOf(style);
        melody.tune   = MakeTune(phrases[i], line.narrator == Narrator::HindiMan, style.excitement);
        // The level is set before the silence is cut, because WithoutSilence compares with a fixed
        // threshold.
        Mix(joined, Sing(WithoutSilence(ToPeak(Filter(voices[i], Keep::High, 60))), melody), at);
        // The pause only moves the start of the next phrase, so the one after the last phrase adds
        // nothing to the clip.
        at = SecondsOf(joined) + phrases[i].pauseSeconds;
    }
    return FinishVoice(ToBroadcast(std::move(joined)));
}
