#include "engine/ui/Language.h"

#include "engine/files/Preferences.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/JsonResource.h"
#include "engine/ui/Text.h"

namespace
{
constexpr std::string_view Folder     = "Texts";
constexpr std::string_view Ending     = ".json";
constexpr std::string_view Original   = "en";
constexpr const char*      ChosenKey  = "Language";
constexpr char             NumberSign = '#';

bool GetIsDigit(char letter)
{
    return letter >= '0' && letter <= '9';
}
}

std::string Language::Fold(std::string_view words, std::vector<std::string_view>* numbers)
{
    std::string folded;
    for (std::size_t i = 0; i < words.size();)
    {
        if (!GetIsDigit(words[i]))
        {
            folded += static_cast<char>(words[i] >= 'A' && words[i] <= 'Z' ? words[i] - 'A' + 'a' : words[i]);
            ++i;
            continue;
        }
        std::size_t end = i;
        while (end < words.size() && (GetIsDigit(words[end]) || ((words[end] == ',' || words[end] == '.') &&
                                                                 end + 1 < words.size() && GetIsDigit(words[end + 1]))))
            ++end;
        if (numbers)
            numbers->push_back(words.substr(i, end - i));
        folded += NumberSign;
        i = end;
    }
    return folded;
}

Language::Language()
{
    Load(Preferences::Get().GetText(ChosenKey, Original));
    if (m_Chosen.empty())
        Load(Original);
}

bool Language::ReadInto(std::string_view language, Table& table)
{
    const std::string name = std::string(Folder) + "/" + std::string(language);
    if (!ReadJsonResource(name + std::string(Ending), table))
        return false;

    // Each part of the game has its own file in the language's folder.
    for (const std::string& path : Resources::Get().GetPathsIn(name, Ending))
        if (Table area; ReadJsonResource(path, area))
            table.merge(area);
    return true;
}

bool Language::Load(std::string_view language)
{
    Table texts;
    Table own;
    ReadInto(Original, texts);
    if (language != Original && !ReadInto(language, own))
        return false;
    m_Words.clear();
    for (auto& [term, text] : own)
    {
        m_Words[Fold(term)] = text;
        texts[term]         = std::move(text);
    }
    m_Texts  = std::move(texts);
    m_Chosen = language;
    return true;
}

bool Language::Choose(std::string_view language)
{
    if (!Load(language))
    {
        Log::Error("No texts for the language \"" + std::string(language) + "\". It stays \"" + m_Chosen + "\".");
        return false;
    }
    Preferences::Get().SetText(ChosenKey, language);
    for (Text* text : GameObject::FindAll<Text>(true))
        text->OnLanguageChanged();
    onChanged.Call();
    return true;
}

std::vector<std::string> Language::GetAll() const
{
    std::vector<std::string> languages = Resources::Get().GetPathsIn(Folder, Ending);
    for (std::string& path : languages)
        path = std::filesystem::path(path).stem();
    return languages;
}

const std::string& Language::Translate(const std::string& term) const
{
    const auto found = m_Texts.find(term);
    return found == m_Texts.end() ? term : found->second;
}

std::string Language::TranslateWords(std::string_view words) const
{
    if (m_Words.empty())
        return std::string(words);
    std::vector<std::string_view> numbers;
    const auto                    found = m_Words.find(Fold(words, &numbers));
    if (found == m_Words.end())
    {
        const std::size_t end = words.find('\n');
        return end == std::string_view::npos
                   ? std::string(words)
                   : TranslateWords(words.substr(0, end)) + "\n" + TranslateWords(words.substr(end + 1));
    }

    std::string translated;
    std::size_t next = 0;
    for (const char letter : found->second)
        if (letter == NumberSign && next < numbers.size())
            translated += numbers[next++];
        else
            translated += letter;
    return translated;
}
