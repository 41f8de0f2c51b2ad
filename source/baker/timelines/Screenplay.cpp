#include "baker/timelines/Screenplay.h"

#include "baker/Recipe.h"
#include "engine/Words.h"

#include <algorithm>
#include <fmt/format.h>
#include <sstream>

namespace
{
constexpr std::string_view FillerWords[] = { "to", "at", "is", "in", "=" };
constexpr std::string_view OptionWords[] = { "for",  "until", "speed", "gap",    "peak",   "spin", "from",
                                             "lens", "orbit", "crane", "height", "facing", "up",   "frame" };
constexpr int              DeepestUse    = 8;

std::vector<std::string> SplitLine(std::string line)
{
    line = line.substr(0, line.find('#'));
    std::ranges::replace(line, ',', ' ');
    std::istringstream       text(line);
    std::vector<std::string> words;
    for (std::string word; text >> word;)
        words.push_back(word);
    return words;
}

void ReadArguments(Cue& cue, std::span<const std::string> words)
{
    for (std::size_t i = 0; i < words.size(); ++i)
    {
        const std::optional<float> next = i + 1 < words.size() ? ReadNumber<float>(words[i + 1]) : std::nullopt;
        if (const std::optional<float> number = ReadNumber<float>(words[i]))
            cue.numbers.push_back(*number);
        else if (next && std::ranges::count(OptionWords, words[i]) > 0)
            cue.options[words[i++]] = *next;
        else if (std::ranges::count(FillerWords, words[i]) == 0)
            cue.words.push_back(words[i]);
    }
}

class ScreenplayReader
{
public:
    explicit ScreenplayReader(Baking& baking)
        : m_Baking(baking)
    {}

    void       ReadFile(const std::string& file, int depth);
    Screenplay Finish();

private:
    void AddIndented(Cue cue);
    void AddTimed(Cue cue);
    void AddDeclaration(Cue cue, int depth);
    void AddToCast(CastEntry::Kind kind, Cue cue);

    Baking&    m_Baking;
    Screenplay m_Play;
    Vector3    m_Origin           = Zero;
    float      m_OriginYawDegrees = 0;
    int        m_Take             = 0;
};

void ScreenplayReader::ReadFile(const std::string& file, int depth)
{
    std::istringstream text(m_Baking.ReadText(file));
    int                number = 0;
    for (std::string line; std::getline(text, line);)
    {
        ++number;
        const std::vector<std::string> words = SplitLine(line);
        if (words.empty())
            continue;

        Cue cue{ .file = file, .line = number, .at = ReadNumber<float>(words[0]) };
        cue.take               = m_Take;
        cue.origin             = m_Origin;
        cue.originYawDegrees   = m_OriginYawDegrees;
        const std::size_t verb = (cue.at || words[0] == "then") && words.size() > 1 ? 1 : 0;
        cue.verb               = words[verb];
        ReadArguments(cue, std::span(words).subspan(verb + 1));

        if (line.front() == ' ')
            AddIndented(std::move(cue));
        else if (cue.at)
            AddTimed(std::move(cue));
        else
            AddDeclaration(std::move(cue), depth);
    }
}

void ScreenplayReader::AddIndented(Cue cue)
{
    if (m_Play.cast.empty())
        return cue.Fail(m_Baking, "An indented line belongs to the role or prop above it. Add one, or don't indent.");
    m_Play.cast.back().cues.push_back(std::move(cue));
}

void ScreenplayReader::AddTimed(Cue cue)
{
    if (cue.verb == "shot")
        m_Play.shots.push_back(std::move(cue));
    else if (cue.verb == "mark" && cue.words.size() == 1)
        m_Play.marks.push_back(std::move(cue));
    else if (cue.verb != "signal")
        cue.Fail(m_Baking, "After a time come \"shot\", \"signal NAME\" or \"mark NAME\". Indent what a role does.");
    else if (!m_Play.signalNames.contains(cue.GetWord(0)))
        cue.Fail(m_Baking,
                 fmt::format("There is no signal \"{}\". Add it to a \"signals\" line, or correct it.", cue.GetWord(0)));
    else
        m_Play.signals.push_back(std::move(cue));
}

void ScreenplayReader::AddDeclaration(Cue cue, int depth)
{
    const std::vector<float>& numbers = cue.numbers;
    if (cue.verb == "use" && depth < DeepestUse)
        ReadFile(cue.GetWord(0) + ".staging", depth + 1);
    else if (cue.verb == "seconds" && numbers.size() == 1)
        m_Play.seconds = numbers[0];
    else if (cue.verb == "origin" && numbers.size() == 2)
    {
        m_Origin           = { numbers[0], 0, numbers[1] };
        m_OriginYawDegrees = cue.GetOption("facing", 0);
    }
    else if (cue.verb == "take" && cue.words.empty() && numbers.empty())
        ++m_Take;
    else if (cue.verb == "obstacle" && numbers.size() == 2)
        m_Play.obstacles.push_back(cue.GetPlace({ numbers[0], 0, numbers[1] }));
    else if (cue.verb == "roles")
        m_Play.roles.insert(cue.words.begin(), cue.words.end());
    else if (cue.verb == "batsmen")
        m_Play.batsmen.insert(cue.words.begin(), cue.words.end());
    else if (cue.verb == "signals")
        m_Play.signalNames.insert(cue.words.begin(), cue.words.end());
    else if (cue.verb == "waits")
        m_Play.waitNames.insert(cue.words.begin(), cue.words.end());
    else if (cue.verb == "act" && !numbers.empty() && cue.words.size() == numbers.size() + 1)
        m_Play.acts[cue.GetWord(0)] = cue;
    else if (cue.verb == "prop" && cue.words.size() == 2 && (numbers.empty() || numbers.size() == 3))
        AddToCast(CastEntry::Kind::Prop, std::move(cue));
    else if (cue.verb == "spot" && cue.words.size() == 1 && numbers.size() == 3)
        AddToCast(CastEntry::Kind::Spot, std::move(cue));
    else if (m_Play.roles.contains(cue.verb) && numbers.size() == 2)
        AddToCast(CastEntry::Kind::Person, std::move(cue));
    else
        cue.Fail(m_Baking, fmt::format("\"{}\" is no role of a \"roles\" line, or its line is incomplete. "
                                       "See source/baker/timelines/README.md.",
                                       cue.verb));
}

// A file can replace people and props from a file that it uses.
void ScreenplayReader::AddToCast(CastEntry::Kind kind, Cue cue)
{
    const std::string name = kind == CastEntry::Kind::Person ? cue.verb : cue.words[0];
    std::erase_if(m_Play.cast, [&](const CastEntry& entry) { return entry.name == name; });
    m_Play.cast.push_back({ kind, name, std::move(cue), {} });
}

Screenplay ScreenplayReader::Finish()
{
    for (std::vector<Cue>* cues : { &m_Play.shots, &m_Play.signals })
        std::ranges::stable_sort(*cues, {}, [](const Cue& cue) { return std::pair(cue.take, *cue.at); });
    std::vector<const std::vector<Cue>*> all{ &m_Play.shots, &m_Play.signals, &m_Play.marks };
    for (const CastEntry& entry : m_Play.cast)
        all.push_back(&entry.cues);
    for (const std::vector<Cue>* cues : all)
        for (const Cue& cue : *cues)
            if (cue.at.value_or(0) < 0 || cue.at.value_or(0) > m_Play.seconds)
                cue.Fail(m_Baking, "This comes after the end. Move it, or raise \"seconds\".");
    if (m_Play.seconds <= 0)
        m_Baking.Fail("The scene has no length. Add a line such as \"seconds 6\".");
    if (std::ranges::count(m_Play.shots, 0.0f, [](const Cue& cue) { return *cue.at; }) <= m_Take)
        m_Baking.Fail("Nothing films the beginning of a take. Add a line such as \"0 shot bowler waist\".");
    return std::move(m_Play);
}
}

float Cue::GetOption(std::string_view name, float otherwise) const
{
    const auto found = options.find(name);
    return found == options.end() ? otherwise : found->second;
}

bool Cue::GetHas(std::string_view word) const
{
    return std::ranges::find(words, word) != words.end();
}

Vector3 Cue::GetPlace(Vector3 written) const
{
    return origin + FromEulerDegrees({ 0, originYawDegrees, 0 }) * written;
}

void Cue::Fail(Baking& baking, std::string_view problemAndRemedy) const
{
    baking.Fail(file, line, problemAndRemedy);
}

const CastEntry* Screenplay::Find(std::string_view name) const
{
    const auto found = std::ranges::find(cast, name, &CastEntry::name);
    return found == cast.end() ? nullptr : &*found;
}

std::vector<float> Screenplay::GetWaits() const
{
    std::vector<float> waits;
    for (const Cue& signal : signals)
        if (waitNames.contains(signal.GetWord(0)))
            waits.push_back(*signal.at);
    return waits;
}

Screenplay ReadScreenplay(Baking& baking)
{
    ScreenplayReader reader(baking);
    reader.ReadFile(baking.GetSubject(), 0);
    return reader.Finish();
}
