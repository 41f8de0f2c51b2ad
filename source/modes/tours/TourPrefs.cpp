/*
 * Lists the fields of a tour's plan and of its series for the engine's reflection.
 */
#include "modes/tours/TourPrefs.h"

#include "engine/reflection/Reflect.h"

REFLECT(TourSeries)
{
    FIELD(matches);
    FIELD(overs);
    FIELD(position);
    FIELD(stadiums);
    FIELD(squad);
}

REFLECT(_Tour_Prefs)
{
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(series);
    FIELD(matchDates);
}
