#pragma once

#include "match/fielding/FieldSetting.h"

#include <array>
#include <string>

// One innings of a team.
struct InningsData
{
    int teamId_Batting = -1;  // -1: the innings has not begun

    int                 TotalRuns      = 0;
    int                 TeamWickets    = 0;
    int                 TeamBallsFaced = 0;  // without wides and no-balls
    int                 ballsSimulated = 0;  // by auto-play
    int                 Extras         = 0;
    int                 TotalFours     = 0;  // also fives and extras that reach the boundary
    int                 TotalSixes     = 0;
    std::array<int, 10> FallOfWicket{ -1, -1, -1, -1, -1, -1, -1, -1, -1, -1 };  // the total at each wicket; -1: not fallen yet
    std::string         RunsInAOver;  // "1 W 4 Wd ": what the score bar shows of the latest balls
    bool                isSimulationUsed = false;
    bool                isDeclared       = false;

    int iBattingTeamDRSReview = 0;  // reviews left
    int iBowllngTeamDRSReview = 0;

    PresetFieldingMode iFieldingMode     = PresetFieldingMode::kFieldingAttacking;
    int                iFieldingType     = 0;     // within the mode
    int                iFieldingCategary = 0;     // 0: a preset, 1: set by hand
    FieldOfNine        fieldPlaces{};             // of a field set by hand
    bool               isFieldChangeDue = false;  // the computer sets a new field before the next ball

    int bounceBallCount             = 0;  // bouncers in this over
    int compulEdgesThisOver         = 0;
    int compellEdgeWicets           = 0;  // edges that the bowler had set up: off pace, and off spin
    int compellEdgeWicets_spin      = 0;
    int ballAtNewBallTaken          = 0;  // TeamBallsFaced when the ball was taken
    int sillyPointOrShortLegCatches = 0;

    int noOfBallMiss    = 0;
    int noOfLoftShots   = 0;
    int noOfPushShots   = 0;
    int noOfStrokeShots = 0;
};
