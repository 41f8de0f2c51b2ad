#pragma once

class MatchInfo;

// Runs and wickets of the ball in play that aren't scored yet.
struct PendingScore
{
    int runs    = 0;
    int wickets = 0;
    int balls   = 0;
};

bool isInningsCompleted(const MatchInfo& match, const PendingScore& pending = {});

int GetOversOfInnings(const MatchInfo& match, int innings);  // in limited overs; rain may have taken some
int GetBallsLeft(const MatchInfo& match);                    // in this innings; in a Test, in the whole match
int GetOversPerBowler(const MatchInfo& match);
int GetWicketsOfInnings(const MatchInfo& match);  // after which it ends

// The runs with which the side batting last levels the scores; one more wins. In limited overs it is known after the first
// innings.
int  GetParScore(const MatchInfo& match);
int  GetNeededRuns(const MatchInfo& match);           // to win; only in a chase
bool GetIsChase(const MatchInfo& match);              // the current innings is a chase
bool GetCanBeMade(const MatchInfo& match, int runs);  // with a six off each ball that is left

float GetPitchWear(const MatchInfo& match);  // from 0, fresh, to 1

// What comes between the last ball and the next. Ask again after each stoppage: rain may also have ended the session.
enum class Stoppage {
    None,
    Selection,  // a batsman or the first bowler has to be chosen
    Over,
    Drinks,
    StrategicTimeOut,
    Rain,
    Session,  // of a Test: lunch, tea or stumps
    Innings,
    Match
};
Stoppage GetStoppage(const MatchInfo& match);

// In Tests the batting side may declare. The player can do so only where it makes sense.
bool CanDeclare(const MatchInfo& match);
// Whether the computer declares now. The randomiser is from 0 to 1.
bool canAiDeclare(const MatchInfo& match, float randomiser);
// The computer's lead is so big that it only bats on to declare.
bool GetIsDeclarationNear(const MatchInfo& match);
void Declare(MatchInfo& match);

// After two innings of a Test: the side with a big lead may make the other bat again.
bool CanEnforceFollowOn(const MatchInfo& match);
