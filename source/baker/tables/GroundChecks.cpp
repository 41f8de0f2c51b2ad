#include "baker/tables/SourceTable.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/text/Utf8.h"

#include <fmt/format.h>

// Checks that every ground is described wherever the game looks for it, and that it can be played on.
namespace
{
// The part of content/Grounds/*.json that tables refer to.
struct GroundName
{
    std::string name;
    StadiumTags stadium{};
};
}

REFLECT(GroundName)
{
    FIELD(name);
    FIELD(stadium);
}

namespace
{
using Grounds = SourceTable<StadiumDataHolder>;

void Fail(Baking& baking, const Grounds& grounds, const StadiumData& ground, std::string_view problem)
{
    grounds.Fail(baking, '"' + ground.stadiumDescription + '"', fmt::format("{}: {}", ground.stadiumDescription, problem));
}

// A ground of which only some of the places know would be chosen and not be there.
void CheckPlaces(Baking& baking, const Grounds& grounds)
{
    constexpr const char* WorldCupMap = "scenes/UKTravelCutscene.scene";

    const SourceTable<std::vector<StadiumAvailability>> numbers(baking, "Data/StadiumAvailablility.json");
    const std::string                                   map      = baking.ReadText(WorldCupMap);
    const std::vector<std::string>                      plans    = baking.Find("Grounds/*.json");
    bool                                                hasTwins = false;
    for (const StadiumData& ground : grounds.content.stadiumDatas)
        if (&*std::ranges::find(grounds.content.stadiumDatas, ground.stadiumName, &StadiumData::stadiumName) != &ground)
        {
            hasTwins = true;
            Fail(baking, grounds, ground, "an earlier row has its stadiumName. Give it its own.");
        }
    for (const EnumValue& stadium : Type::Of<StadiumTags>().GetEnumValues())
    {
        const auto tag = static_cast<StadiumTags>(stadium.value);
        if (tag == StadiumTags::Stadium_ComingSoon)
            continue;
        if (std::ranges::count(grounds.content.stadiumDatas, tag, &StadiumData::stadiumName) == 0 && !hasTwins)
            grounds.Fail(baking, "\"stadiumDatas\"", fmt::format("no row has the stadiumName {}. Add one.", stadium.name));
        if (const auto rows = std::ranges::count(numbers.content, stadium.value, &StadiumAvailability::id); rows != 1)
            numbers.Fail(
                baking, rows > 1 ? fmt::format("\"Stadium_id\": {},", stadium.value) : "[",
                fmt::format("{} rows have the Stadium_id {}, of {}. It needs one row.", rows, stadium.value, stadium.name));
        const std::string town = stadium.name.substr(stadium.name.rfind('_') + 1);
        if (std::ranges::none_of(plans, [&town](const std::string& plan) {
                return Utf8::ToUpper(plan) == Utf8::ToUpper("Grounds/" + town + ".json");
            }))
            baking.Fail("Grounds", 0, fmt::format("nobody can build {}. Describe it in Grounds/{}.json.", stadium.name, town));
        if (map.find(' ' + town + " is Town(") == std::string::npos)
            baking.Fail(
                WorldCupMap, 0,
                fmt::format("no team can travel to {}. Add \"{} is Town(...)\" to the AirRouteStadiums.", stadium.name, town));
    }
}

// Each file of content/Grounds paints its own skies.
void CheckLooks(Baking& baking, const Grounds& grounds)
{
    std::map<StadiumTags, std::string> names;
    for (const std::string& file : baking.Find("Grounds/*.json"))
    {
        const SourceTable<GroundName> plan(baking, file);
        const std::string             tag  = ToText(plan.content.stadium);
        const std::string             name = std::filesystem::path(file).stem();
        if (Utf8::ToUpper(tag.substr(tag.rfind('_') + 1)) != Utf8::ToUpper(name) || plan.content.name != name)
            plan.Fail(
                baking, "\"stadium\"",
                fmt::format("{0} needs \"name\": \"{0}\" and a stadium of that name. Data/README.md says what else it takes.",
                            name));
        else
            names.emplace(plan.content.stadium, name);
    }
    for (const StadiumData& ground : grounds.content.stadiumDatas)
    {
        const auto name = names.find(ground.stadiumName);
        if (name == names.end() ||
            std::ranges::count(grounds.content.stadiumDatas, ground.stadiumName, &StadiumData::stadiumName) > 1)
            continue;  // CheckPlaces says so
        for (const MaterialData& sky : ground.skyBoxData)
        {
            const std::string wanted = name->second + (sky.mode == StadiumMode::Night ? "_Night" : "_Day");
            if (sky.skyBoxMaterialName != wanted || sky.rainSkyBoxMaterialName != wanted + "Rain")
                Fail(baking, grounds, ground,
                     fmt::format("its skies are called {0} and {0}Rain. Correct its skyBoxData.", wanted));
        }
    }
}

void CheckPlay(Baking& baking, const Grounds& grounds)
{
    const SourceTable<PitchStatsDataHolder> pitches(baking, "Data/PitchData.json");
    for (const StadiumData& ground : grounds.content.stadiumDatas)
    {
        for (const PitchType pitch : ground.availablePitchType)
            if (!pitches.content.GetStats(pitch))
                Fail(baking, grounds, ground,
                     fmt::format("there is no pitch {} in PitchData.json. Add it there, or choose another.", ToText(pitch)));
        if (ground.availablePitchType.empty())
            Fail(baking, grounds, ground, "it has no pitch. Name one in availablePitchType.");
        if (ground.category != StadiumCategory::FREE && ground.unlockCondition.empty())
            Fail(baking, grounds, ground, "nobody can open it. Give it an unlockCondition, or make it FREE.");
        for (const StadiumMode mode : { StadiumMode::Morning, StadiumMode::Night })
        {
            const auto& weathers = ground.temperatureData;
            const auto  weather  = std::ranges::find(weathers, mode, &StadiumTemperatureData::mode);
            if (weather == weathers.end() || std::ranges::count(ground.skyBoxData, mode, &MaterialData::mode) != 1)
                Fail(baking, grounds, ground,
                     fmt::format("temperatureData and skyBoxData need a row for \"{}\" each.", ToText(mode)));
            else if (const float sum = weather->RainProb_0 + weather->RainProb_25 + weather->RainProb_50 +
                                       weather->RainProb_75 + weather->RainProb_100;
                     sum != 100)
                Fail(baking, grounds, ground,
                     fmt::format("the chances of rain in \"{}\" add up to {}, not to 100.", ToText(mode), sum));
        }
    }
    if (std::ranges::count(grounds.content.stadiumDatas, StadiumCategory::FREE, &StadiumData::category) < 2)
        grounds.Fail(baking, "\"stadiumDatas\"", "a new player needs two grounds to choose from. Make another one FREE.");
}

const Recipe s_Grounds({ .names = { "ground checks" }, .bake = [](Baking& baking) {
                            baking.DependOnTypes();  // on the grounds' names, which content can add
                            const Grounds grounds(baking, "Data/StadiumData.json");
                            CheckPlaces(baking, grounds);
                            CheckLooks(baking, grounds);
                            CheckPlay(baking, grounds);
                        } });
}
