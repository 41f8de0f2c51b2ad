#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

// How often a batsman chooses this type of shot.
struct StructShotProbabilityData
{
    Defines::ShotType shotType    = Defines::ShotType::Push;
    float             probability = 0;  // compared with the other two
};

struct StructBatsmanTypeShotData
{
    Defines::BatsmanType                   batsmanType = {};
    std::vector<StructShotProbabilityData> shotTypeProbabilityDataList;
};

// A situation of the match.
struct StructAICaseData
{
    Defines::AIShotPickCase                aIShotPickCase       = Defines::AIShotPickCase::Defence;
    float                                  leaveShotProbability = 0;  // in percent, for balls that would otherwise be pushed
    std::vector<StructBatsmanTypeShotData> batsmanTypeShotDataList;
};

struct AIShotPickData
{
    Defines::MatchType            matchType = Defines::MatchType::NORMAL;  // NORMAL or TEST_MATCH
    std::vector<StructAICaseData> aICaseDataList;
    int                           overs = 0;  // of the longest match for which the row is meant; for Tests, of its days
};

// The computer doesn't play in these directions if one of these fielders is in his place.
struct StructAngleDataBaseOnField
{
    std::vector<Defines::JoystickDirection> shotDirectionList;
    std::vector<FielderType>                fielderPlacementList;
};

// How the computer's batsmen choose their shots.
struct AIShotPickDataHolder
{
    std::vector<AIShotPickData>             aIShotPickDataList;  // Tests with shorter days first
    std::vector<StructAngleDataBaseOnField> angleDataBaseOnFieldsList;
    int                                     moveOffSideProbability = 0;  // in percent, if the grid allows a step
    int                                     moveLegSideProbability = 0;
};
