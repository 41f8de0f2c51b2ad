/*
 * Lists for the engine's reflection what is kept of one tournament type, from the latest run to a
 * prize that is still to be paid.
 */
#include "modes/tournaments/TournamentProgressionData.h"

#include "engine/reflection/Reflect.h"

REFLECT(TournamentProgressionData)
{
    FIELD(tournamentType);
    FIELD(tournamentPrefs);
    FIELD(isTournamentFinished);
    FIELD(isTrophyUnlocked);
    FIELD(totalTournamentWon);
    FIELD(totalRuns);
    FIELD(totalWicketsTaken);
    FIELD(isUnlocked);
    FIELD(isEntered);
    FIELD(isStarted);
    FIELD(isReplay);
    FIELD(noOfUnlockAdWatched);
    FIELD(duePrize);
    FIELD(duePrizeKey);
}
