#include "tools/clips/ResourceNames.h"

#include "engine/Words.h"
#include "engine/input/Input.h"
#include "engine/resources/Resources.h"

#include <utility>

std::vector<std::string> FindNames(std::string_view folder, std::string_view ending)
{
    std::vector<std::string> names = Resources::Get().GetPathsIn(folder, ending);
    for (std::string& name : names)
        name = name.substr(folder.size() + 1, name.size() - folder.size() - 1 - ending.size());
    return names;
}

std::vector<std::string> FindGrounds()
{
    std::vector<std::string> grounds = FindNames("scenes", "_Night.scene");  // every ground has one, except the museum
    std::erase_if(grounds, [](const std::string& ground) { return ground.ends_with("Low"); });
    return grounds;
}

bool NameSearch::ReadKeys()
{
    const Input& input = Input::Get();
    std::string  words = m_Words + input.GetTypedText();
    std::erase(words, ' ');  // a key of its own in both viewers
    if (input.GetIsRepeated(Key::Backspace) && !words.empty())
        words.pop_back();
    return std::exchange(m_Words, words) != words;
}

bool NameSearch::GetFits(std::string_view name) const
{
    return ToSmallLetters(name).find(ToSmallLetters(m_Words)) != std::string::npos;
}
