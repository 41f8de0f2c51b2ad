#include "modes/challenges/ChallengeTexts.h"

#include "core/util/Terms.h"
#include "engine/ui/Language.h"
#include "match/gameplay/MatchInfo.h"

#include <fmt/format.h>

using Kind = ObjectivesProgressData::Kind;

namespace
{
std::string_view GetPiece(ObjectiveTypes group, Kind kind, bool isOne)
{
    const bool isTeam = group == ObjectiveTypes::kTeamObjectives;
    switch (kind)
    {
    case Kind::Fours: return isOne ? "{0} four" : "{0} fours";
    case Kind::Sixes: return isOne ? "{0} six" : "{0} sixes";
    case Kind::Wickets: return isOne ? "Take {0} wicket" : "Take {0} wickets";
    case Kind::LostWickets: return "Lost up to {0}";
    case Kind::Balls:
        if (isTeam)
            return isOne ? "in {0} ball to win" : "in {0} balls to win";
        return isOne ? "in {0} ball" : "in {0} balls";
    case Kind::Runs: break;
    }
    if (group == ObjectiveTypes::kPartnershipObjectives)
        return "{0} runs partnership";
    if (isTeam)
        return isOne ? "Make {0} run" : "Make {0} runs";
    return isOne ? "{0} more run" : "{0} more runs";  // the batsman may have some already
}
}

std::string GetHUDObjectiveStringFor(const ObjectiveGroup& group, const std::string& player1, const std::string& player2)
{
    const bool               isPlayer1 = group.type == ObjectiveTypes::kP1Objectives;
    const bool               isPlayer  = isPlayer1 || group.type == ObjectiveTypes::kP2Objectives;
    std::vector<std::string> pieces;
    if (isPlayer)
        pieces.push_back(WithNames("Get {0}", { isPlayer1 ? player1 : player2 }));
    bool hasBoundary = false;
    for (const ObjectivesProgressData& objective : group.objectives)
    {
        if (objective.kind == Kind::Fours || objective.kind == Kind::Sixes)
            pieces.push_back(Language::Get().TranslateWords(std::exchange(hasBoundary, true) ? "and"
                                                            : isPlayer                       ? "and hit"
                                                                                             : "also need to hit"));
        const int left = std::max(objective.target - objective.current, 0);
        pieces.push_back(WithNames(GetPiece(group.type, objective.kind, left == 1), { std::to_string(left) }));
    }
    if (group.type == ObjectiveTypes::kPartnershipObjectives)
        pieces.push_back(WithNames("between {0} and {1}", { player1, player2 }));
    return fmt::format("{}", fmt::join(pieces, " "));
}

std::string GetHUDObjectiveStringFor(const ObjectiveGroup& group, const ChallengeData& challenge, const MatchInfo& match)
{
    const auto getName = [&match](int id) {
        const auto player = std::ranges::find(match.userPlayerDetails, id, &PlayerDetails::ID);
        return player == match.userPlayerDetails.end() ? std::string() : player->Name;
    };
    const bool isPlayer = group.type == ObjectiveTypes::kP1Objectives || group.type == ObjectiveTypes::kP2Objectives;
    const bool hasTwo   = isPlayer && challenge.player1_Runs > 0 && challenge.player2_Runs > 0;
    return GetHUDObjectiveStringFor(group, getName(challenge.player1_ID), getName(challenge.player2_ID)) +
           (hasTwo ? " " + Language::Get().TranslateWords("before either is out") : "");
}

std::string TranslateGoal(const std::string& description)
{
    constexpr std::string_view AfterName = ": ";
    const std::size_t          end       = description.find(AfterName);
    const std::size_t          goal      = end == std::string::npos ? 0 : end + AfterName.size();
    return description.substr(0, goal) + Language::Get().TranslateWords(description.substr(goal));
}

const char* GetObjectiveTitle(const ObjectivesProgressData& objective)
{
    switch (objective.kind)
    {
    case Kind::Runs: return "RUNS";
    case Kind::Wickets: return "WICKETS";
    case Kind::Balls: return "BALLS";
    case Kind::Fours: return "FOURS";
    case Kind::Sixes: return "SIXES";
    case Kind::LostWickets: return "WICKETS LOST";  // the numbers beside it are the lost ones and the limit
    }
    return "";
}

// What is done comes first in every line, also beside the limit of lost wickets: "12 / 40".
std::string GetPauseCardStringFormat(const ObjectivesProgressData& objective)
{
    return fmt::format("{} / {}", std::max(objective.current, 0), objective.target);
}

std::string GetShortfall(const std::vector<ObjectiveGroup>& groups)
{
    std::string lines;
    for (const ObjectiveGroup& group : groups)
    {
        if (group.GetIsAchieved())
            continue;
        lines += (lines.empty() ? "" : "\n") + TranslateGoal(group.description);
        for (const ObjectivesProgressData& objective : group.objectives)
            if (!objective.achieved)
                lines += fmt::format("   {} {}", Language::Get().TranslateWords(GetObjectiveTitle(objective)),
                                     GetPauseCardStringFormat(objective));
    }
    return lines;
}
