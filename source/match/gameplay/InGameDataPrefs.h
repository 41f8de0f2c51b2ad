#pragma once

#include "core/defines/MatchLaws.h"
#include "data/tables/PlayerDetails.h"
#include "match/batting/BatsmanStats.h"
#include "match/bowling/BowlerStats.h"
#include "match/gameplay/DuckLewis_Prefs.h"
#include "match/gameplay/InningsData.h"
#include "match/gameplay/ReplayData.h"

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

using BattingOrder = std::array<int, 11>;  // places in the eleven

// A ball that had ended when the match was saved, but whose score still depended on a review or a revive.
struct UnscoredBall
{
    RoleValues               values;
    std::vector<ReplayEntry> entries;
    BallOutcome              outcome;
};

// Everything that is needed to resume a match after any ball. Players are named by their place in the eleven, from 0, or by
// their id.
struct InGameDataPrefs
{
    MatchLaws       laws;
    DuckLewis_Prefs rain;

    std::int64_t startTicks        = 0;  // when the match began; identifies it
    int          numOfAutoplayDone = 0;
    int          revives           = 0;  // in a Test, only those of this innings

    int                        userTeam     = -1;
    int                        opponentTeam = -1;
    std::vector<PlayerDetails> userPlayerDetails;
    std::vector<PlayerDetails> opponentPlayerDetails;

    // A side has at most two innings: in a Test, or with a super over. Each has its own figures, one record for each player.
    std::vector<BatsmanStats> userBatsmenStats;
    std::vector<BatsmanStats> userBatsmenStats2ndInnings;
    std::vector<BatsmanStats> opponentBatsmenStats;
    std::vector<BatsmanStats> opponentBatsmenStats2ndInnings;
    std::vector<BowlerStats>  userBowlerStats;
    std::vector<BowlerStats>  userBowlerStats2ndInnings;
    std::vector<BowlerStats>  opponentBowlerStats;
    std::vector<BowlerStats>  opponentBowlerStats2ndInnings;

    BattingOrder userteamBattingOrder{};
    BattingOrder userteamBattingOrder2ndInnings{};
    BattingOrder opponentteamBattingOrder{};

    std::array<InningsData, 4> inningsData;
    int                        currentInningsIndex      = 0;
    int                        currentBattingOrderIndex = 0;  // the next batsman, as a place in the order
    bool                       isSuperOverInProgress    = false;
    bool                       isFreehit                = false;  // for the next ball, also if the game was closed before it
    int                        iScoreInLastBall         = 0;      // runs that were run or hit off the last ball

    // Whether the players for the next ball are chosen
    bool isOpenerSelected  = false;
    bool isBatsmanSelected = false;
    bool isBowlerSelected  = false;

    // The players in the middle, as places in the eleven; -1: nobody yet. A batsman who is out stays here until the next one
    // comes in.
    std::array<int, 2> batsmenInTheMiddle{ -1, -1 };
    int                bowlerInTheMiddle    = -1;
    int                previousBowlerID     = -1;
    int                lastSelectedBowlerID = -1;  // chosen by the user

    int currentPartnerShip       = 0;  // runs off the bat; GetCurrentStand counts the extras, too
    int partnershipCutSceneLevel = 0;

    int sessionCount          = 0;  // of a Test, from 0
    int ballsAtSessionChanged = 0;  // of the whole match

    std::optional<UnscoredBall> unscoredBall;  // only in the save: see MatchFlow::SaveWithBall
};
