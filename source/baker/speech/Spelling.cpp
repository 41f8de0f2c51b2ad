#include "baker/speech/Spelling.h"

#include "baker/speech/VoiceScript.h"
#include "engine/Words.h"
#include "engine/ui/text/Utf8.h"

namespace
{
constexpr char32_t Candrabindu = 0x901, Anusvara = 0x902, Nukta = 0x93C, Virama = 0x94D;

// One consonant or vowel letter with the signs that belong to it.
struct HindiLetter
{
    char32_t letter  = 0;
    char32_t sign    = 0;  // a vowel sign or the virama
    bool     isNasal = false;

    bool GetIsConsonant() const { return letter >= U'क' && letter <= U'ह'; }
    bool GetHasInherentVowel() const { return GetIsConsonant() && sign == 0 && !isNasal; }
    bool GetIsAspirated() const { return std::u32string_view(U"खघछझठढथधफभ").find(letter) != std::u32string_view::npos; }
    bool GetHasVowel() const { return sign != Virama; }
};

std::optional<std::vector<HindiLetter>> ReadHindiLetters(std::string_view word)
{
    constexpr std::u32string_view WithoutNukta = U"कखगजडढफय";  // of U+0958 and those after it

    std::vector<HindiLetter> letters;
    for (std::size_t at = 0; at < word.size();)
    {
        const char32_t character = Utf8::Take(word, at);
        if (character >= 0x958 && character <= 0x95F)
            letters.push_back({ WithoutNukta[character - 0x958] });
        else if (character >= U'अ' && character <= U'ह')
            letters.push_back({ character });
        else if (letters.empty() || character < Candrabindu || character > Virama)
            return std::nullopt;
        else if (character == Candrabindu || character == Anusvara)
            letters.back().isNasal = true;
        else if (character > Nukta)
            letters.back().sign = character;
    }
    return letters;
}

// Hindi doesn't pronounce the inherent vowel at the end of a word, and inside it between two syllables with vowels, from right
// to left. The voice can't join an aspirated consonant to another one, so that keeps its vowel inside a word.
void DropSilentVowels(std::vector<HindiLetter>& letters)
{
    if (letters.size() < 2)
        return;
    HindiLetter& last          = letters.back();
    const bool   closesCluster = !letters[letters.size() - 2].GetHasVowel() && (last.letter == U'य' || last.letter == U'र');
    if (last.GetHasInherentVowel() && !closesCluster)
        last.sign = Virama;

    for (std::size_t i = letters.size() - 2; i > 0; --i)
        if (letters[i].GetHasInherentVowel() && !letters[i].GetIsAspirated() && letters[i - 1].GetHasVowel() &&
            letters[i + 1].GetIsConsonant() && letters[i + 1].GetHasVowel())
            letters[i].sign = Virama;
}
}

Respellings::Respellings(std::string_view file)
{
    for (const std::string& line : SplitAt(file, '\n'))
        if (const std::vector<std::string> sides = SplitAt(line, '='); sides.size() == 2 && !line.starts_with('#'))
            m_Spellings[ToSmallLetters(sides[0])] = sides[1];
}

std::string Respellings::Respell(const std::string& word) const
{
    const auto found = m_Spellings.find(ToSmallLetters(word));
    return found != m_Spellings.end() ? found->second : word;
}

std::optional<std::string> SpellForHindiVoice(std::string_view word)
{
    std::optional<std::vector<HindiLetter>> letters = ReadHindiLetters(word);
    if (!letters)
        return std::nullopt;
    DropSilentVowels(*letters);

    std::string spelling;
    for (std::size_t i = 0; i < letters->size(); ++i)
    {
        const HindiLetter& now = (*letters)[i];
        Utf8::Append(spelling, now.letter);
        if (now.sign != 0)
            Utf8::Append(spelling, now.sign);
        // The voice has no nasal vowels: before a consonant the nasal is written as a letter, elsewhere it is left out.
        if (const HindiLetter* next = i + 1 < letters->size() ? &(*letters)[i + 1] : nullptr;
            now.isNasal && next && next->GetIsConsonant())
            spelling += next->letter >= U'प' && next->letter <= U'म' ? "म्" : "न्";
    }
    return spelling;
}
