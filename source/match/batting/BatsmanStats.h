#pragma once

#include "core/defines/PlayerDefines.h"
#include "match/batting/BattingStatus.h"

#include <array>
#include <string>

struct PlayerDetails;

// A count for each of Push, Stroke, Loft and Defence.
using ShotCounts = std::array<float, 4>;

// One batsman in one match: details and figures. They are kept only here.
struct BatsmanStats
{
    int                  ID = 0;
    std::string          name;
    int                  jerseyNumber      = 0;
    Defines::BatsmanHand battingHand       = Defines::BatsmanHand::kNone;
    Defines::BatsmanType batsmanType       = Defines::BatsmanType::kNone;
    float                battingTechnique  = 0;  // this and the next two are from 0 to 100
    float                battingTiming     = 0;
    float                battingAggression = 0;

    int           runScored    = 0;
    int           ballFaced    = 0;
    int           fours        = 0;
    int           sixes        = 0;
    BattingStatus batStatus    = BattingStatus::kYetToBat;
    int           bowledBy     = 0;  // ids of the players who got the batsman out; a run-out also has the bowler of that ball
    int           caughtBy     = 0;
    int           stumpedBy    = 0;
    int           runOutBy     = 0;
    int           battingOrder = 0;  // 0 and 1 are the openers

    // What the computer's batsmen use to time their next shot
    ShotCounts totalShotsPlayed{};
    ShotCounts earlyShotsPlayed{};
    ShotCounts earlyPerfectShotsPlayed{};
    ShotCounts perfectShotsPlayed{};
    ShotCounts latePerfectShotsPlayed{};
    ShotCounts lateShotsPlayed{};

    // Which cut scenes were shown for this batsman
    int  celebrationCutScenePlayed = 0;  // for fifties
    bool gaurdTakingCutScenePlayed = false;

    // The field that was set for him; -1: none yet
    int FiedlingMode = -1;
    int FieldingType = -1;

    int facemapID      = 0;
    int hairBlendIndex = 0;
    int faceBlendIndex = 0;
    int hairType       = 0;
    int beardType      = 0;
    int armSleeveID    = 0;

    std::string ID_CoopML = "NA";  // the user who controls this batsman where two play together

    float GetSkill() const { return (battingTechnique + battingTiming + battingAggression) / 300; }  // from 0 to 1
};

BatsmanStats MakeBatsmanStats(const PlayerDetails& player);
