/*
 * Keeps the plan of the one tour in memory, loads it on creation and writes it only in saveData.
 * It also offers the announced squad to matches through RegisterSquads, picked by the series that
 * the tournament's run has reached.
 */
#include "modes/tours/TourManager.h"

#include "data/saves/GamePrefsManager.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/MatchSetup.h"
#include "modes/tournaments/Tournaments.h"
#include "modes/tours/TourPlan.h"
#include "user/manager/GameManager.h"

REFLECT(TourManager)
{}

namespace
{
// The squad of sixteen for the current format.
std::optional<std::vector<PlayerDetails>> FindTouringSquad(const MatchTerms& match, int team)
{
    // The mode is checked first, because finding the format below needs a current run.
    if (!match.GetIsMode(Defines::GameMode::TOURNAMENT) || match.kind.tournamentType != TournamentType::CAMPAIGN_MODE)
        return std::nullopt;
    const _Tour_Prefs&                tour  = TourManager::Instance().GetTour();
    const std::vector<PlayerDetails>& squad = tour.Get(GetCurrentMatchFormate()).squad;
    return team == tour.userTeam && !squad.empty() ? std::optional(squad) : std::nullopt;
}

const bool IsTourRegistered = RegisterSquads(&FindTouringSquad);
}

void TourManager::OnCreate()
{
    m_Data = GamePrefsManager::Instance().Load<_Tour_Prefs>().value_or(_Tour_Prefs());
}

void TourManager::Begin(int userTeam, int opponentTeam)
{
    // Only memory changes here: without saveData, the next start loads the earlier tour.
    m_Data = MakeTour(userTeam, opponentTeam);
}

void TourManager::saveData()
{
    GamePrefsManager::Instance().Save(m_Data);
}

SeriesSequence GetCurrentMatchFormate()
{
    return FindCurrentSeries(TourManager::Instance().GetTour(), GetShownRun());
}
