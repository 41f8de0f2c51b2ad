#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

// An innings of the legend Elvane's career, and the point at which the player takes it over. Innings n is row n - 1. Names and
// stories are keys of Texts.
struct LegendaryMatchInfo
{
    int         matchId = 0;
    std::string matchName;
    std::string matchNameShort;
    std::string description;
    std::string dateTime;   // "1998-04-22"
    std::string matchType;  // "Test", "One-day", "Twenty20"

    // Both teams, by the ids of legendary teams
    int                      playerTeamId       = 0;
    int                      opponentTeamId     = 0;
    int                      elvaneBattingOrder = 0;  // 1: he is an opener
    int                      firstOverBowlerId  = 0;
    bool                     isFirstBatting     = false;
    Defines::ElvaneModelType elvaneModelType    = Defines::ElvaneModelType::Twenty_Five_Years;

    // The score when the player takes over, and Elvane's final score
    std::string startScore;  // runs/wickets
    int         totalBallsPlayedByTeam = 0;
    int         elvaneStartScore       = 0;
    int         elvaneStartBall        = 0;
    int         elvaneScored           = 0;
    int         ballsPlayedByElvane    = 0;
    std::string opponentTotalScore;

    StadiumTags      stadiumID = StadiumTags::KV_Stadium_Merrowind;
    std::string      stadiumName;
    std::string      stadiumLocation;
    std::string      ballColor;
    GameDifficulty   matchDifficulty = GameDifficulty::EASY;
    std::vector<int> reviveAdCountArray;  // the price of each revive
    std::vector<int> reviveGemsCountArray;

    bool                        isPremium = false;
    std::vector<ItemAttributes> unlockConditions;
    std::vector<ItemAttributes> oneTimeRewardList;
    std::vector<ItemAttributes> replayRewardList;
    int                         energyRequired = 0;

    bool GetIsTest() const { return matchType == "Test"; }
    int  targetScore() const { return elvaneScored - elvaneStartScore; }
    int  ballsToPlay() const { return ballsPlayedByElvane - elvaneStartBall; }
    int  matchStartScore() const;
    int  wicketGone() const;
    int  opponentScore() const;
    int  opponentWickets() const;
};

// A part of his career. Number n is row n - 1.
struct LegendaryCampaignData
{
    int                         campaignId = 0;
    std::string                 name;
    std::string                 year;
    std::string                 description;
    std::string                 image;
    std::vector<std::string>    nodeIdsList;   // "N1", "N2": a letter and a match's id, in the order of play
    std::vector<int>            matchIDsList;  // the same as numbers, made by InItData
    bool                        isPremium = false;
    std::vector<ItemAttributes> unlockConditions;
    std::vector<ItemAttributes> rewardsList;  // for finishing all its matches

    void InItData();
};

struct LegendaryTeamInfo
{
    int              teamId = 0;
    std::string      displayName;
    std::string      abv;
    std::string      jerseyId;
    std::string      jersyDisplayName;
    std::string      flagId;
    std::string      jerseyNumberColor;  // "FFFFFF"
    std::string      jerseyColor;
    std::vector<int> playerList;  // ids of the legendary players
};

const LegendaryCampaignData* FindLegendaryCampaign(int campaignId);  // null if the loaded tables don't have it
