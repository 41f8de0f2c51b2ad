#include "core/defines/GameEntryPrefs.h"

#include "engine/reflection/Reflect.h"

REFLECT(GameEntryPrefs)
{
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(matchSettings);
    FIELD(isUserBatting);
    FIELD(isMatchActive);
    FIELD(tossResult);
    FIELD(userSelectedSquad);
    FIELD(opponentSelectedSquad);
    FIELD(isTossScreenShown);
    FIELD(isUserWonTheToss);
    FIELD(pitchType);
    FIELD(highlightFileName);
    FIELD(isHighlightSaved);
    FIELD(isElvaneAddedToSquad);
    FIELD(numOfAutoplayDone);
    FIELD(currentMatchNumber);
}
