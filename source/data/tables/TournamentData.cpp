/*
 * Makes a tournament readable by name, its rules as one nested object and its conditions and
 * rewards as lists beside it.
 */
#include "data/tables/TournamentData.h"

#include "engine/reflection/Reflect.h"

REFLECT(TournamentConfig)
{
    FIELD(ID);
    FIELD(name);
    FIELD(format);
    FIELD(knockType);
    FIELD(teams);
    FIELD(noOfTeams);
    FIELD(noOfGroups);
    FIELD(teamsFromEachGrouptoSuperSeries);
    FIELD(teamsFromEachGrouptoKnockout);
    FIELD(knockoutMatches);
    FIELD(isHomeAway);
    FIELD(isInternational);
    FIELD(fixturesFileName);
    FIELD(imageName);
    FIELD(trophyName);
    FIELD(trophyInfo);
}

REFLECT(TournamentData)
{
    // Filled through the reflection of TournamentConfig above, so the rules sit one level deeper
    // in the data than the conditions and rewards.
    FIELD(config);
    FIELD(unlockConditions);
    FIELD(entryConditions);
    FIELD(replayEntryConditions);
    FIELD(oneTimeRewardList);
    FIELD(replayRewardList);
    FIELD(isPremium);
    FIELD(isWhatsHot);
    FIELD(aspirationalValue);
}
