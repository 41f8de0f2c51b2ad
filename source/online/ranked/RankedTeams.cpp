#include "online/ranked/RankedTeams.h"

#include "data/ranked/RankedDataUpdater.h"
#include "online/ranked/RankedEleven.h"
#include "ui/popup/PopupBuilder.h"

using Defines::MatchType;

namespace
{
struct TeamKind
{
    MatchType   match;
    const char* title;
};
// By RankedTeamType
constexpr std::array<TeamKind, RankedTeamTypes> Kinds{ {
    { MatchType::RANKED_MULTIPLAYER, "PLAY RANKED MATCH" },
    { MatchType::RANKED_ULTIMATE_TEAM, "PLAY DREAM TEAM CHALLENGE MATCH" },
    { MatchType::RANKED_PREMIER_LEAGUE, "PLAY PREMIER LEAGUE MATCH" },
    { MatchType::RANKED_PRO_TEAM, "PLAY PRO SERIES MATCH" },
} };

bool Refuse(std::string_view title, std::string_view wayOut)
{
    Orvel::UI::PopupBuilder::Reset().SetTitle(title).SetDescription(wayOut).SetButton("OK").Show();
    return false;
}
}

const char* GetRankedMatchTitle(RankedTeamType team)
{
    return Kinds[static_cast<std::size_t>(team)].title;
}

MatchType GetRankedMatchType(RankedTeamType team)
{
    return Kinds[static_cast<std::size_t>(team)].match;
}

bool GetCostsContracts(MatchType match)
{
    return GetIsRankedMatch(match) || Has(match, MatchType::FRIENDLY | MatchType::FRIENDLY_PREMIUM);
}

bool CheckEleven(MatchType match)
{
    const RankedTeamType team  = GetRankedTeamType(match);
    RankedDataUpdater&   cards = RankedDataUpdater::Instance();
    if (!cards.GetModel())
        return false;  // pressed again while the screen to create a team is opening
    if (!GetHasSelectedSquad(team))
        cards.GetOrCreateCaptain(team);
    const int captain = cards.GetModel()->captains[static_cast<std::size_t>(team)];
    if (!CheckForRankedSquadCompositionRule(GetSelectedSquad(team), captain).empty())
        return Refuse("Incomplete playing XI",
                      "Go to Team section and prepare your playing XI with minimum 3 Bowlers / All-Rounder and 1 Wicketkeeper "
                      "and assign a Captain.");
    return !GetCostsContracts(match) || AllTeamPlayersHaveAvailableContracts(team) ||
           Refuse("Contracts expired",
                  "Your Players Contracts are expired, Go to Team Management and renew your players contracts.");
}
