#include "modes/tours/TourPrefs.h"

#include "engine/reflection/Reflect.h"

REFLECT(_Tour_Prefs)
{
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(iNumberOfTestMatches);
    FIELD(iNumberOfODIMatches);
    FIELD(iNumberOfT20Matches);
    FIELD(iOversODI);
    FIELD(iOversT20);
    FIELD(iOversTestMatch);
    FIELD(userTestTeam);
    FIELD(userODITeam);
    FIELD(userT20Team);
    FIELD(odiStadiumList);
    FIELD(t20StadiumList);
    FIELD(testStadiumList);
    FIELD(matchDates);
    FIELD(iCurrentSequence);
    FIELD(seriesSequence);
    FIELD(difficulty);
    FIELD(difficulty_batting);
    FIELD(difficulty_bowling);
}
