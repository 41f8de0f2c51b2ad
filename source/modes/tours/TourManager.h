#pragma once

#include "core/singletons/Manager.h"
#include "modes/tours/TourPrefs.h"

// Owns the plan of the tour. Its matches and results are those of the tournament CAMPAIGN_MODE, see modes/tournaments.
class TourManager : public Manager<TourManager>
{
    REFLECTED(TourManager);

public:
    _Tour_Prefs& GetTour() { return m_Data; }

    void Begin(int userTeam, int opponentTeam);  // replaces the last tour
    void saveData();

protected:
    void OnCreate() override;

private:
    _Tour_Prefs m_Data;
};

// The series in progress.
SeriesSequence GetCurrentMatchFormate();
