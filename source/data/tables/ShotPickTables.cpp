/*
 * Describes to the reflection system the tree from which the computer's shots are picked: a row
 * for a kind and length of match holds situations, a situation holds types of batsman, and a type
 * holds shots with their probabilities.
 */
#include "data/tables/ShotPickTables.h"

#include "engine/reflection/Reflect.h"

REFLECT(StructShotProbabilityData)
{
    FIELD(shotType);
    FIELD(probability);
}

REFLECT(StructBatsmanTypeShotData)
{
    FIELD(batsmanType);
    FIELD(shotTypeProbabilityDataList);
}

REFLECT(StructAICaseData)
{
    FIELD(aIShotPickCase);
    FIELD(leaveShotProbability);
    FIELD(batsmanTypeShotDataList);
}

REFLECT(AIShotPickData)
{
    FIELD(matchType);
    FIELD(aICaseDataList);
    FIELD(overs);
}

REFLECT(StructAngleDataBaseOnField)
{
    FIELD(shotDirectionList);
    FIELD(fielderPlacementList);
}

REFLECT(AIShotPickDataHolder)
{
    FIELD(aIShotPickDataList);
    FIELD(angleDataBaseOnFieldsList);
    FIELD(moveOffSideProbability);
    FIELD(moveLegSideProbability);
}
