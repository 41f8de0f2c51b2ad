#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

// How often a batsman chooses a family of shots.
struct StructShotProbabilityData
{
    Defines::ShotType shotType    = Defines::ShotType::Push;
    float             probability = 0;  // a weight among the three
};

struct StructBatsmanTypeShotData
{
    Defines::BatsmanType                   batsmanType = {};
    std::vector<StructShotProbabilityData> shotTypeProbabilityDataList;
};

// One situation of the match.
struct StructAICaseData
{
    Defines::AIShotPickCase                aIShotPickCase       = Defines::AIShotPickCase::Defence;
    float                                  leaveShotProbability = 0;  // percent, for balls that he would only push
    std::vector<StructBatsmanTypeShotData> batsmanTypeShotDataList;
};

struct AIShotPickData
{
    Defines::MatchType            matchType = Defines::MatchType::NORMAL;  // or TEST_MATCH
    std::vector<StructAICaseData> aICaseDataList;
};

// Directions that are closed as soon as one of these fielders stands in his place.
struct StructAngleDataBaseOnField
{
    std::vector<Defines::JoystickDirection> shotDirectionList;
    std::vector<FielderType>                fielderPlacementList;
};

// What the computer's batsmen try.
struct AIShotPickDataHolder
{
    std::vector<AIShotPickData>             aIShotPickDataList;
    std::vector<StructAngleDataBaseOnField> angleDataBaseOnFieldsList;
    int                                     moveOffSideProbability = 0;  // percent, where the grid allows a step
    int                                     moveLegSideProbability = 0;
};
