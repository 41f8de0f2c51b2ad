#include "baker/tables/SourceTable.h"
#include "data/tables/GearTables.h"
#include "match/manager/TeamInfo.h"

#include <fmt/format.h>

// Kits and icons that tables name.
namespace
{
using Icons = std::map<std::string, std::any>;

void CheckTeams(Baking& baking, const Icons& icons)
{
    const SourceTable<std::vector<TeamInfo>> teams(baking, "Data/TeamsInfo.json");
    const std::vector<std::string>           kits = baking.Find("Kits/*.json");
    for (const TeamInfo& team : teams.content)
    {
        const auto fail = [&](std::string_view problem) {
            teams.Fail(baking, '"' + team.m_DisplayName + '"', fmt::format("{}: {}", team.m_DisplayName, problem));
        };
        if (!icons.contains(team.m_LogoFileName))
            fail(fmt::format("there is no icon \"{}\" in UI/Icons.json for its crest.", team.m_LogoFileName));
        for (const char* ending : { "", "_T" })
        {
            const std::string kit = fmt::format("Kits/{}{}.json", team.m_JerseyFileName, ending);
            if ((*ending == 0 || team.isTestEligible()) && std::ranges::find(kits, kit) == kits.end())
                fail(fmt::format("there is no {}. Draw one, or choose another Jersey.", kit));
        }
    }
}

void CheckItems(Baking& baking, const Icons& icons)
{
    const SourceTable<std::vector<ItemIcon>> items(baking, "Data/Economy/ItemIcons.json");
    for (const ItemIcon& item : items.content)
        if (!icons.contains(item.icon))
            items.Fail(baking, '"' + item.icon + '"', fmt::format("there is no icon \"{}\" in UI/Icons.json.", item.icon));
}

const Recipe s_Looks({ .names = { "look checks" }, .bake = [](Baking& baking) {
                          const SourceTable<Icons> icons(baking, "UI/Icons.json");
                          CheckTeams(baking, icons.content);
                          CheckItems(baking, icons.content);
                      } });
}
