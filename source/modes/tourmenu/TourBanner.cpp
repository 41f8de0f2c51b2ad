#include "modes/tourmenu/TourBanner.h"

#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "modes/tours/TourPrefs.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/LeaningSplit.h"

REFLECT(TourBanner)
{
    FIELD(m_Split);
    FIELD(m_UserTeam);
    FIELD(m_OpponentTeam);
}

std::string GetTourTitle(const _Tour_Prefs& tour)
{
    return WithNames("{} TOUR TO {}", { GetTeamTitle(tour.userTeam), GetTeamTitle(tour.opponentTeam) });
}

void TourBanner::Show(const _Tour_Prefs& tour)
{
    m_UserTeam.Get()->Show(tour.userTeam);
    m_OpponentTeam.Get()->Show(tour.opponentTeam);
    m_Split.Get()->SetColors(GetTeamBackdrop(tour.userTeam), GetTeamBackdrop(tour.opponentTeam));
}
