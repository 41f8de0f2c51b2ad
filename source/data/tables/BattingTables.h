#pragma once

#include "core/defines/PlayDefines.h"

#include <string>
#include <vector>

// One animation with which the ball is hit. A shot's number is its row, from 0. Angles are degrees, forces as the ball's
// flight takes them; which of them count depends on how well the shot was timed.
struct BatsmanShotData
{
    int                  shotID = 0;
    std::string          shotName;
    std::string          ClipName;
    Defines::ShotType    shotType = Defines::ShotType::Push;
    Defines::ProShotType footType = Defines::ProShotType::Frontfoot;
    float                deltaPos = 0;  // metres along the pitch from the batsman to where he meets the ball

    float animSpeed             = 1;
    float perfectFrameTime      = 0.5f;  // seconds from the start to the perfect moment
    float animSpeed_Noob        = 1;     // the same with the precision meter
    float perfectFrameTime_Noob = 0.5f;

    float earlyProjectionAngleX       = 0;
    float earlyProjectionAngleY       = 0;
    float earlyForce                  = 0;
    float earlyPerfectAngleX          = 0;
    float earlyPerfectAngleY          = 0;
    float earlyPerfectForce           = 0;
    float perfectProjectionAngleX     = 0;
    float perfectProjectionAngleY     = 0;
    float perfectForce                = 0;
    float latePerfectAngleX           = 0;
    float latePerfectAngleY           = 0;
    float latePerfectForce            = 0;
    float lateProjectionAngleX        = 0;
    float lateProjectionAngleY        = 0;
    float lateForce                   = 0;
    float outsideEdgeProjectionAngleX = 0;
    float outsideEdgeProjectionAngleY = 0;
    float outsideEdgeForce            = 0;
    float insideEdgeProjectionAngleX  = 0;
    float insideEdgeProjectionAngleY  = 0;
    float insideEdgeForce             = 0;

    // Between which the computer aims
    float projectionAngleMinY = 0;
    float projectionAngleMaxY = 0;
};

// The shots that one direction of the stick allows.
struct BatsmanShotIndices
{
    Defines::JoystickDirection joystickDirection = Defines::JoystickDirection::Centre;
    int                        angleMin          = 0;
    int                        angleMax          = 0;  // degrees, not itself among them
    std::vector<int>           pushShots;
    std::vector<int>           strokeShots;
    std::vector<int>           loftShots;
};

// The shots that reach a ball in one cell of the batting grid. Cells count from 1; row n - 1 is cell n.
struct BatsmanAIGridLayout
{
    int              gridIndex = 0;
    std::vector<int> shotsDefensive;
};

// The shots of one direction for those who choose nothing but that, by where the ball pitches.
struct NoobControls
{
    int              Direction = 0;
    std::vector<int> ShortBallPushAnims;
    std::vector<int> GoodBallPushAnims;
    std::vector<int> OverPitchBallPushAnims;
    std::vector<int> ShortBallStrokeAnims;
    std::vector<int> GoodBallStrokeAnims;
    std::vector<int> OverPitchBallStrokeAnims;
    std::vector<int> ShortBallLoftAnims;
    std::vector<int> GoodBallLoftAnims;
    std::vector<int> OverPitchBallLoftAnims;
};

// How many percent of the shots of a batsman with this technique get an edge, by their family.
struct EdgesProbabilityPercenatge
{
    int   MinRating = 0;  // not itself among them
    int   MaxRating = 0;
    float Push      = 0;
    float Stroke    = 0;
    float Loft      = 0;
};

// The cells of the batting grid that a shot covers, and the one that the middle of the bat hits.
struct GridInfo
{
    std::vector<int> Grid;
    int              CenterGrid = 0;
};

// By the number of the shot.
struct ShotGridInfo
{
    std::vector<GridInfo> grids;
};
