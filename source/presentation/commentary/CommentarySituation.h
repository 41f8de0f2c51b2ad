#pragma once

#include "core/defines/FielderType.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/PlayerDefines.h"

#include <vector>

class MatchInfo;

// The state of the match before a ball, as far as the commentary needs it. All choices of lines depend only on this.
struct CommentarySituation
{
    bool isTest            = false;
    bool isSuperOver       = false;
    bool isComputerBatting = false;
    bool isEnglish         = true;
    bool isFreeHit         = false;
    bool isDeclared        = false;

    int innings        = 0;
    int scheduledOvers = 20;
    int totalOvers     = 20;  // of this innings, after any rain
    int balls          = 0;   // legal ones of this innings
    int ballsLeft      = 0;   // of this innings, or of a Test
    int runs           = 0;
    int parScore       = 0;  // in a chase: one more wins
    int partnership    = 0;

    int  strikerRuns    = 0;
    int  strikerBalls   = 0;
    int  strikerOrder   = 0;
    bool areBatsmenCalm = true;  // in a Test: neither is attacking, so the studio has time to talk

    Defines::BowlerType      bowlerType    = Defines::BowlerType::kFast;
    int                      wicketsInARow = 0;
    std::vector<FielderType> field;

    bool isRaining    = false;
    bool isRainComing = false;  // in a Test, within the next two overs

    int session            = 0;  // of a Test, from 0
    int ballsInSession     = 0;
    int ballsLeftInSession = 0;

    int  GetOvers() const { return balls / BallsPerOver; }  // completed ones
    int  GetBallInOver() const { return balls % BallsPerOver; }
    bool GetIsSpinner() const
    {
        return bowlerType == Defines::BowlerType::kOffSpin || bowlerType == Defines::BowlerType::kLegSpin;
    }
};

// Reads everything from the match, except the language and the field.
CommentarySituation ReadCommentarySituation(const MatchInfo& match);
