#include "baker/warnings/Warnings.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"

#include <fmt/format.h>
#include <set>

namespace
{
// Players read nothing that these say.
constexpr std::string_view UntranslatedFolders[] = { "engine/", "tools/", "baker/", "bench/", "server/" };

// Functions whose literal arguments are shown to the player.
constexpr std::string_view ShowingFunctions[] = {
    "SetText",     "SetWords",      "SetTitle",   "SetDescription",          "SetButton",           "ShowToast",
    "ShowMessage", "UpdateMessage", "UpdateView", "showToastWithLongLength", "showToastOnUiThread", "ShowToastOnUiThread"
};

// Two letters in a row, outside of tags such as <b>: "4/2" and "x" need no translation.
bool GetHasWords(std::string_view text)
{
    int  letters = 0;
    bool isInTag = false;
    for (const char character : text)
    {
        isInTag = character == '<' || (isInTag && character != '>');
        letters = !isInTag && std::isalpha(static_cast<unsigned char>(character)) ? letters + 1 : 0;
        if (letters == 2)
            return true;
    }
    return false;
}

class HindiCheck
{
public:
    explicit HindiCheck(const std::filesystem::path& content)
    {
        for (const std::string& file : ListFiles(content / "Texts", Subfolders::Include))
        {
            std::map<std::string, std::string> texts;
            if (file.starts_with("hi") && ReadJson(ReadTextFile(content / "Texts" / file).value_or(""), texts).empty())
                for (const auto& [english, hindi] : texts)
                    m_Translated.insert(Language::Fold(english));
        }
    }

    void CheckScene(const PlannedScene& scene, const std::vector<ScenePlan::ObjectPlan>& objects)
    {
        for (const ScenePlan::ObjectPlan& object : objects)
        {
            for (const ScenePlan::ComponentPlan& component : object.components)
                if (component.type == &Type::Of<Text>() && GetValue(component, "m_HasTags", true))
                {
                    const std::string term = GetValue(component, "m_Term", std::string());
                    const std::string text = term.empty() ? GetValue(component, "m_Text", std::string()) : term;
                    Check(scene.file, scene.text, scene.text.find(text), text);
                }
            CheckScene(scene, object.children);
        }
    }

    void CheckCode(const std::filesystem::path& file)
    {
        const std::string code = ReadTextFile(file).value_or("");
        for (const std::string_view function : ShowingFunctions)
        {
            const std::string call = std::string(function) + '(';
            for (std::size_t at = code.find(call); at != code.npos; at = code.find(call, at + 1))
                if (GetIsShowingCall(code, at))
                    CheckArguments(file, code, at + call.size());
        }
    }

    std::vector<Warning> warnings;

private:
    template <class T>
    static T GetValue(const ScenePlan::ComponentPlan& component, std::string_view field, T byDefault)
    {
        for (const ScenePlan::Value& value : component.values)
            if (value.field->name == field)
                return *static_cast<const T*>(value.value.get());
        return byDefault;
    }

    // Not the end of a longer name, not in a comment, and not Preferences::SetText.
    static bool GetIsShowingCall(std::string_view code, std::size_t at)
    {
        const std::size_t      lineStart = code.rfind('\n', at) + 1;
        const std::string_view before    = code.substr(lineStart, at - lineStart);
        return !before.empty() && !std::isalnum(static_cast<unsigned char>(before.back())) &&
               before.find("//") == before.npos && before.find("references") == before.npos;
    }

    // Only literals that are a whole argument, or a whole branch of ?:. What is put together while the game runs can't be known.
    void CheckArguments(const std::filesystem::path& file, std::string_view code, std::size_t at)
    {
        constexpr std::string_view Blanks = " \n";
        for (int depth = 0; at < code.size() && depth >= 0; ++at)
        {
            if (code[at] == '(' || code[at] == '{' || code[at] == '[')
                ++depth;
            else if (code[at] == ')' || code[at] == '}' || code[at] == ']')
                --depth;
            else if (code[at] == '"')
            {
                const std::size_t start = at;
                for (++at; at < code.size() && code[at] != '"'; ++at)
                    at += code[at] == '\\' ? 1 : 0;
                const std::size_t next     = code.find_first_not_of(Blanks, at + 1);
                const char        previous = code[code.find_last_not_of(Blanks, start - 1)];
                if (depth == 0 && next != code.npos && std::strchr("(,?:", previous) && std::strchr("),:", code[next]))
                    Check(file, code, start, Unquote(code.substr(start, at + 1 - start)));
            }
        }
    }

    // As Language::TranslateWords looks it up: as a whole, or else line by line.
    bool GetIsTranslated(std::string_view text) const
    {
        if (!GetHasWords(text) || m_Translated.contains(Language::Fold(text)))
            return true;
        const std::size_t end = text.find('\n');
        return end != text.npos && GetIsTranslated(text.substr(0, end)) && GetIsTranslated(text.substr(end + 1));
    }

    void Check(const std::filesystem::path& file, std::string_view content, std::size_t at, const std::string& text)
    {
        if (GetIsTranslated(text))
            return;
        const int line = at == content.npos ? 0 : 1 + static_cast<int>(std::ranges::count(content.substr(0, at), '\n'));
        warnings.push_back({ file, line, fmt::format("{} has no Hindi in content/Texts/hi/.", WriteJson(text)) });
    }

    std::set<std::string> m_Translated;  // folded
};
}

std::vector<Warning> FindMissingHindi(const std::vector<PlannedScene>& scenes, const std::filesystem::path& source,
                                      const std::filesystem::path& content)
{
    HindiCheck check(content);
    for (const PlannedScene& scene : scenes)
        check.CheckScene(scene, scene.plan.objects);
    for (const std::string& file : ListFiles(source, Subfolders::Include))
        if (file.ends_with(".cpp") &&
            std::ranges::none_of(UntranslatedFolders, [&file](std::string_view folder) { return file.starts_with(folder); }))
            check.CheckCode(source / file);
    return std::move(check.warnings);
}
