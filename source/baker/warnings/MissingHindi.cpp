#include "baker/warnings/ShownTexts.h"
#include "baker/warnings/Warnings.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"

#include <fmt/format.h>
#include <map>

namespace
{
// These folders contain no texts for players.
constexpr std::string_view UntranslatedFolders[] = { "engine/", "tools/", "baker/", "bench/", "server/" };

// The fields of tables in content/Data/ that players read. Files with people's names and with forbidden words are left out.
constexpr std::string_view ShownMembers[]  = { "title",
                                               "story",
                                               "name",
                                               "TeamName",
                                               "city",
                                               "productName",
                                               "productTitle",
                                               "productDesc",
                                               "description",
                                               "Description",
                                               "pitchDescriptionText",
                                               "MatchName",
                                               "heading",
                                               "body",
                                               "Question",
                                               "Info",
                                               "question",
                                               "leaderBoardCatagory",
                                               "trophyName",
                                               "trophyInfo",
                                               "stadiumDescription",
                                               "StadiumNameDisplay",
                                               "StadiumLocationDisplay",
                                               "MatchNameShort",
                                               "infoData",
                                               "infoForKeys",
                                               "infoForPad",
                                               "Ans1",
                                               "Ans2",
                                               "Ans3",
                                               "Ans4",
                                               "Option1",
                                               "Option2",
                                               "Option3",
                                               "Option4" };
constexpr std::string_view TablesOfNames[] = { "Squad_new/", "Tournaments/Auction", "FoulWords" };

// Whether there are two letters in a row, outside of tags such as <b>. "4/2" and "x" need no translation.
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
            const std::string                  json = ReadTextFile(content / "Texts" / file).value_or("");
            std::map<std::string, std::string> texts;
            if (file.starts_with("hi") && ReadJson(json, texts).empty())
                for (const auto& [english, hindi] : texts)
                    AddHindi(content / "Texts" / file, json, english, hindi);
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
        for (const ShownText& shown : FindShownTexts(code))
            Check(file, code, shown.at, shown.text);
    }

    // Checks terms whose English text is also used in a table.
    void CheckTerms(const std::filesystem::path& file)
    {
        const std::string                  json = ReadTextFile(file).value_or("");
        std::map<std::string, std::string> terms;
        if (ReadJson(json, terms).empty())
            for (const auto& [term, english] : terms)
                Check(file, json, json.find(WriteJson(term)), term);
    }

    void CheckTable(const std::filesystem::path& file)
    {
        const std::string json = ReadTextFile(file).value_or("");
        for (const std::string_view member : ShownMembers)
        {
            const std::string key = fmt::format("\"{}\": \"", member);
            for (std::size_t at = json.find(key); at != json.npos; at = json.find(key, at + 1))
            {
                const std::size_t start = at + key.size() - 1;
                const std::string text  = TakeLiteral(json, start).text;
                if (member != "TeamName" || !m_Hindi.contains(Language::Fold("CLUB_" + text)))  // see GetTeamTitle
                    Check(file, json, start, text);
            }
        }
    }

    std::vector<Warning> warnings;

private:
    // The game has one Hindi text for each English text. If it has a second meaning, use other English words or a term.
    void AddHindi(const std::filesystem::path& file, std::string_view json, const std::string& english,
                  const std::string& hindi)
    {
        const auto [known, isNew] = m_Hindi.emplace(Language::Fold(english), hindi);
        if (!isNew && known->second != hindi)
            Warn(file, json, json.find(WriteJson(english) + ':'),
                 fmt::format("{} has two Hindi texts: \"{}\" and \"{}\".", WriteJson(english), known->second, hindi));
    }

    template <class T>
    static T GetValue(const ScenePlan::ComponentPlan& component, std::string_view field, T byDefault)
    {
        for (const ScenePlan::Value& value : component.values)
            if (value.field->name == field)
                return *static_cast<const T*>(value.value.get());
        return byDefault;
    }

    // Looks a text up like Language::TranslateWords: as a whole, or else line by line. A value in a text can be one of several
    // words with their own entries: "SELECT # SQUAD" matches "SELECT TEST SQUAD".
    bool GetIsTranslated(std::string_view text) const
    {
        if (!GetHasWords(text) || m_Hindi.contains(Language::Fold(text)))
            return true;
        const std::string folded = Language::Fold(text);
        if (folded.find('#') != folded.npos &&
            std::ranges::any_of(m_Hindi, [&folded](const auto& entry) { return GetFits(folded, entry.first); }))
            return true;
        const std::size_t end = text.find('\n');
        return end != text.npos && GetIsTranslated(text.substr(0, end)) && GetIsTranslated(text.substr(end + 1));
    }

    static bool GetFits(std::string_view text, std::string_view entry)
    {
        const std::size_t value = text.find('#');
        if (value == text.npos || entry.substr(0, value) != text.substr(0, value))
            return text == entry;
        // A name isn't such a value: only WithName finds the entries with "{}".
        const std::size_t name = entry.find('{', value);
        for (std::size_t end = value + 1; end <= std::min(name, entry.size()); ++end)
            if (GetFits(text.substr(value + 1), entry.substr(end)))
                return true;
        return false;
    }

    void Check(const std::filesystem::path& file, std::string_view content, std::size_t at, const std::string& text)
    {
        if (GetIsTranslated(text))
            return;
        Warn(file, content, at, WriteJson(text) + " has no Hindi in content/Texts/hi/.");
    }

    void Warn(const std::filesystem::path& file, std::string_view content, std::size_t at, std::string text)
    {
        const int line = at == content.npos ? 0 : 1 + static_cast<int>(std::ranges::count(content.substr(0, at), '\n'));
        warnings.push_back({ file, line, std::move(text) });
    }

    std::map<std::string, std::string> m_Hindi;  // by the normalised English text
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
    check.CheckTerms(content / "Texts/en.json");
    for (const std::string& file : ListFiles(content / "Data", Subfolders::Include))
        if (std::ranges::none_of(TablesOfNames, [&file](std::string_view table) { return file.starts_with(table); }))
            check.CheckTable(content / "Data" / file);
    return std::move(check.warnings);
}
