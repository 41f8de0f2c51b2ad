#include "engine/ui/Language.h"

#include "engine/scenes/GameObject.h"
#include "engine/ui/JsonResource.h"
#include "engine/ui/Text.h"

namespace
{
constexpr std::string_view Folder   = "Texts";
constexpr std::string_view Ending   = ".json";
constexpr std::string_view Original = "en";
}

Language::Language()
{
    ReadInto(Original, m_Texts);
    m_Chosen = Original;
}

bool Language::ReadInto(std::string_view language, Table& table)
{
    return ReadJsonResource(std::string(Folder) + "/" + std::string(language) + std::string(Ending), table);
}

bool Language::Choose(std::string_view language)
{
    Table texts;
    ReadInto(Original, texts);
    if (language != Original && !ReadInto(language, texts))
    {
        Log::Error("No texts for the language \"" + std::string(language) + "\". It stays \"" + m_Chosen + "\".");
        return false;
    }
    m_Texts  = std::move(texts);
    m_Chosen = language;
    for (Text* text : GameObject::FindAll<Text>(true))
        text->TakeTerm();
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
