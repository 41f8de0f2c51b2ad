#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

// One innings of the legend's career, from the moment at which the player takes it over. Number n is row n - 1. Names and
// stories are keys of Texts.
struct LegendaryMatchInfo
{
    int         matchId = 0;
    std::string matchName;
    std::string matchNameShort;
    std::string description;
    std::string dateTime;  // "1998-04-22"
    std::string matchType;

    // Who plays, by the legendary teams' ids
    int                      playerTeamId       = 0;
    int                      opponentTeamId     = 0;
    int                      elvaneBattingOrder = 0;  // 1: he opens
    int                      firstOverBowlerId  = 0;
    bool                     isFirstBatting     = false;
    Defines::ElvaneModelType elvaneModelType    = Defines::ElvaneModelType::Twenty_Five_Years;

    // Where the innings stands, and where he brought it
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
    std::vector<int> reviveAdCountArray;  // what each further life costs
    std::vector<int> reviveGemsCountArray;

    bool                        isPremium = false;
    std::vector<ItemAttributes> unlockConditions;
    std::vector<ItemAttributes> oneTimeRewardList;
    std::vector<ItemAttributes> replayRewardList;
    int                         energyRequired = 0;

    int targetScore() const { return elvaneScored - elvaneStartScore; }
    int ballsToPlay() const { return ballsPlayedByElvane - elvaneStartBall; }
    int matchStartScore() const;
    int wicketGone() const;
    int opponentScore() const;
    int opponentWickets() const;
};

// One era of his career. Number n is row n - 1.
struct LegendaryCampaignData
{
    int                         campaignId = 0;
    std::string                 name;
    std::string                 year;
    std::string                 description;
    std::string                 image;
    std::vector<std::string>    nodeIdsList;   // "N1", "N2": a letter and the id of a match, in the order of play
    std::vector<int>            matchIDsList;  // the same as numbers, made by InItData
    bool                        isPremium = false;
    std::vector<ItemAttributes> unlockConditions;
    std::vector<ItemAttributes> rewardsList;  // for the whole era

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

const LegendaryCampaignData* FindLegendaryCampaign(int campaignId);  // of the loaded tables; null if they have none
