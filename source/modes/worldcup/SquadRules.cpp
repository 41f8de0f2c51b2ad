/*
 * Finds the players a world cup squad can be picked from, checks a selection of their ids and
 * proposes a squad. VerifySelection and GetRecommendedSquad work on the candidates passed in, so
 * callers normally get these from GetSquadCandidates first.
 */
#include "modes/worldcup/SquadRules.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "engine/Log.h"
#include "user/manager/GameManager.h"

std::vector<PlayerDetails> GetSquadCandidates(int team)
{
    const TeamInfo* info = GameManager::Instance()->GetTeamInfo(team);
    return info ? GameDataReader::Instance().LoadPlayerDetails(*info, false) : std::vector<PlayerDetails>();
}

std::string VerifySelection(const std::vector<PlayerDetails>& candidates, const std::vector<int>& selected)
{
    constexpr int LeastBowlers = 5, LeastKeepers = 1;

    // Holds one message, and later checks overwrite earlier ones. With 14 players, four of them
    // bowlers, and a keeper, the text is about the bowlers and not about the number.
    std::string reason;
    if (static_cast<int>(selected.size()) != SquadSize)
        reason = "YOU MUST SELECT EXACTLY 15 PLAYERS";
    int bowlers = 0, keepers = 0;
    for (const int id : selected)
    {
        const auto player = std::ranges::find(candidates, id, &PlayerDetails::ID);
        // An unknown id counts towards neither minimum.
        if (player == candidates.end())
        {
            Log::Error("Selected player with ID: " + std::to_string(id) + " is not found in the Lot");
            reason = "OOPS! SOMETHING WENT WRONG!";
            continue;
        }
        // Any bowling skill above zero makes a bowler, so an all-rounder or a keeper can count
        // here too.
        bowlers += player->BowlingSkill > 0 ? 1 : 0;
        keepers += player->PlayerCategory == Defines::PlayerCategory::kWK ? 1 : 0;
    }
    if (bowlers < LeastBowlers)
        reason = "MUST HAVE ATLEAST 5 BOWLERS IN THE SQUAD!";
    if (keepers < LeastKeepers)
        reason = "MUST HAVE ATLEAST 1 WICKET-KEEPER IN THE SQUAD";
    return reason;
}

std::vector<int> GetRecommendedSquad(const std::vector<PlayerDetails>& candidates)
{
    std::vector<PlayerDetails> ordered = candidates;
    // Players with the same batting position keep their order from the table, so the proposal is
    // the same each time. Fewer than 15 candidates give a smaller squad.
    std::ranges::stable_sort(ordered, {}, &PlayerDetails::ODIBattingPosition);
    std::vector<int> squad;
    for (const PlayerDetails& player : ordered)
        if (static_cast<int>(squad.size()) < SquadSize)
            squad.push_back(player.ID);
    return squad;
}

// Batting 80, bowling 40 and keeping 90 give 80; batting 40, bowling 60 and keeping 70 give 70.
int GetHighestRating(const PlayerDetails& player)
{
    // Keeping counts only for players who bat no better than they bowl.
    return player.BattingTechnique > player.BowlingSkill ? player.BattingTechnique
                                                         : std::max(player.BowlingSkill, player.KeepingSkill);
}
