#pragma once

class MatchInfo;

// What is still to be written into the book when somebody asks.
struct PendingScore
{
    int runs    = 0;
    int wickets = 0;
    int balls   = 0;
};

bool isInningsCompleted(const MatchInfo& match, const PendingScore& pending = {});

int GetOversOfInnings(const MatchInfo& match, int innings);  // of limited overs; rain may have taken some
int GetBallsLeft(const MatchInfo& match);                    // in this innings, or in a Test in all of it
int GetOversPerBowler(const MatchInfo& match);
int GetWicketsOfInnings(const MatchInfo& match);  // that end it

// The runs that level the scores for the side batting last; one more wins. In limited overs it is known when the first innings is
// over.
int  GetParScore(const MatchInfo& match);
bool GetIsChase(const MatchInfo& match);  // he is batting now

float GetPitchWear(const MatchInfo& match);  // from 0, fresh, to 1

// What comes between the last ball and the next. Ask again after each one: rain may have ended the session, too.
enum class Stoppage {
    None,
    Selection,  // a batsman is missing, or the first bowler
    Over,
    Drinks,
    StrategicTimeOut,
    Rain,
    Session,  // of a Test: lunch, tea or stumps
    Innings,
    Match
};
Stoppage GetStoppage(const MatchInfo& match);

// A Test side may end its innings when it likes; a player only where that makes sense.
bool CanDeclare(const MatchInfo& match);
// Whether the computer does so now. The randomiser is from 0 to 1.
bool canAiDeclare(const MatchInfo& match, float randomiser);
void Declare(MatchInfo& match);

// After two innings of a Test: the side that leads by far may send the other in again.
bool CanEnforceFollowOn(const MatchInfo& match);
