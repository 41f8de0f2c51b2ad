/*
 * Works out from a MatchInfo how far the match has come and what interrupts it next. Overs, balls
 * left and par score decide whether an innings is complete, and GetStoppage builds on that to
 * choose between rain, the end of an innings or match, a selection and a break between overs. The
 * rules for declaring and for the follow-on compare the teams' leads. Apart from Declare, nothing
 * here changes the match.
 */
#include "match/gameplay/MatchProgress.h"

#include "core/util/MathUtilities.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/RainRules.h"

namespace
{
// After these overs of an innings.
struct DrinksBreak
{
    int oversOfInnings;
    int after;
};
constexpr DrinksBreak DrinksBreaks[]{ { 5, 3 }, { 10, 6 }, { 20, 6 }, { 20, 14 }, { 50, 16 }, { 50, 32 } };
constexpr int         StrategicTimeOuts[]{ 6, 11 };

// The lead with which the computer declares, once so much of the match is over. The lead is limited to two bounds.
struct Declaration
{
    int   innings;
    int   oversInADay;
    float afterPart;
    int   leastLead;
    int   endOfLead;
};
// For example, in innings 1 of a Test with 60 overs in a day, the computer can declare once half
// of the match is over, with a lead whose threshold lies between 300 and 350.
constexpr Declaration Declarations[]{
    { 0, 30, 0.3f, 350, 400 }, { 0, 60, 0.3f, 450, 500 }, { 0, 90, 0.3f, 600, 700 },
    { 1, 30, 0.5f, 150, 200 }, { 1, 60, 0.5f, 300, 350 }, { 1, 90, 0.5f, 450, 550 },
    { 2, 30, 0.8f, 200, 225 }, { 2, 60, 0.8f, 325, 350 }, { 2, 90, 0.8f, 375, 400 },
};

int GetLead(const MatchInfo& match, int team)
{
    // Compares the totals of all innings so far, and is negative for the team that is behind.
    return match.getTeamRuns(team) - match.getTeamRuns(team == match.userTeam ? match.opponentTeam : match.userTeam);
}

// Null if the computer can't declare in this innings.
const Declaration* FindDeclaration(const MatchInfo& match)
{
    if (!match.laws.isTest || match.GetIsUserBatting())
        return nullptr;
    const auto* const rule = std::ranges::find_if(Declarations, [&](const Declaration& declaration) {
        // The last innings has no entry, nor has a day of other than 30, 60 or 90 overs, so the
        // computer never declares there.
        return declaration.innings == match.currentInningsIndex && declaration.oversInADay == match.laws.overs;
    });
    return rule == std::end(Declarations) ? nullptr : rule;
}

// Expects that an over has just ended, which GetStoppage checks first. Over is the answer when
// there is no longer break.
Stoppage GetBreak(const MatchInfo& match)
{
    if (match.laws.isTest)
    {
        // The overs lost to rain count as bowled, and after that break no drinks are needed.
        if (match.rain.isDLInEffect && match.sessionCount == match.rain.triggerRainInTestMatchAtSession)
            return Stoppage::Over;
        const int oversOfSession = (match.getTotalBallsBowled() - match.ballsAtSessionChanged) / BallsPerOver;
        // Drinks come halfway through: after 15 overs of a session of 30.
        return oversOfSession == match.laws.GetOversInASession() / 2 ? Stoppage::Drinks : Stoppage::Over;
    }
    // No drinks break after rain has stopped play, nor in a super over, nor online, where the opponent would have to wait.
    if (match.rain.isDLInEffect || match.isSuperOverInProgress || match.laws.isOnline)
        return Stoppage::Over;

    const int overs = match.GetInnings().TeamBallsFaced / BallsPerOver;
    // A match with strategic time-outs has these instead of drinks.
    if (match.laws.hasStrategicTimeOut)
        return std::ranges::count(StrategicTimeOuts, overs) ? Stoppage::StrategicTimeOut : Stoppage::Over;
    const bool hasDrinks = std::ranges::any_of(DrinksBreaks, [&](const DrinksBreak& drinks) {
        return drinks.oversOfInnings == match.laws.overs && drinks.after == overs;
    });
    return hasDrinks ? Stoppage::Drinks : Stoppage::Over;
}
}

int GetOversOfInnings(const MatchInfo& match, int innings)
{
    // Outside Tests, these innings are the super over.
    if (innings >= 2)
        return 1;
    // A revised number of 0 means that this innings wasn't shortened.
    const int revised = innings == 0 ? match.rain.revisedOversFirstInning : match.rain.revisedOversSecondInning;
    return match.rain.isDLInEffect && revised > 0 ? revised : match.laws.overs;
}

int GetBallsLeft(const MatchInfo& match)
{
    // A Test limits the match, not the innings, so these are the balls left for both teams
    // together.
    if (match.laws.isTest)
        return match.laws.GetOversInAMatch() * BallsPerOver - match.getTotalBallsBowled();
    const bool isShortened = match.laws.ballsOfChase > 0 && match.currentInningsIndex == 1;
    const int  balls       = GetOversOfInnings(match, match.currentInningsIndex) * BallsPerOver;
    // ballsOfChase replaces the overs, and needn't be a multiple of six: with 100 for the chase
    // and 40 faced, 60 are left.
    return (isShortened ? match.laws.ballsOfChase : balls) - match.GetInnings().TeamBallsFaced;
}

int GetOversPerBowler(const MatchInfo& match)
{
    const int overs = GetOversOfInnings(match, match.currentInningsIndex);
    // If the innings has another length than the laws say, the limit is worked out from that
    // length.
    return overs == match.laws.overs ? match.laws.maxOversPerBowler : GetOversPerBowler(overs);
}

int GetWicketsOfInnings(const MatchInfo& match)
{
    return match.GetIsSuperOver() ? SuperOverWickets : Defines::MAX_FALL_OF_WICKETS;
}

bool GetIsChase(const MatchInfo& match)
{
    return match.laws.isTest ? match.currentInningsIndex == 3 : match.currentInningsIndex % 2 == 1;
}

int GetParScore(const MatchInfo& match)
{
    const int batting = match.GetInnings().teamId_Batting;
    if (match.laws.isTest)
        return match.GetInnings().TotalRuns - GetLead(match, batting);
    if (match.currentInningsIndex < 2 && match.rain.isDLInEffect)
        return GetRevisedScore(match);
    return match.inningsData[match.currentInningsIndex < 2 ? 0 : 2].TotalRuns;
}

int GetNeededRuns(const MatchInfo& match)
{
    // Par only ties, so one run more is needed to win. The result is 0 or less once par has been
    // passed.
    return GetParScore(match) + 1 - match.GetInnings().TotalRuns;
}

bool GetCanBeMade(const MatchInfo& match, int runs)
{
    constexpr int MostRunsOffABall = 6;
    // Extras are left out: 12 runs can be made off two balls, 13 can't.
    return runs <= MostRunsOffABall * GetBallsLeft(match);
}

// The pending score is that of a ball which isn't in the match yet. It is added to wickets, runs
// and balls alike, so callers can ask whether that ball will end the innings.
bool isInningsCompleted(const MatchInfo& match, const PendingScore& pending)
{
    const InningsData& innings = match.GetInnings();
    if (innings.isDeclared || innings.TeamWickets + pending.wickets >= GetWicketsOfInnings(match))
        return true;
    // Being level with par doesn't end a chase; only passing it does.
    if (GetIsChase(match) && innings.TotalRuns + pending.runs > GetParScore(match))
        return true;
    return GetBallsLeft(match) <= pending.balls;
}

float GetPitchWear(const MatchInfo& match)
{
    constexpr int OversToWearOut = 200;
    const int     overs          = match.laws.isTest ? match.laws.GetOversInAMatch() : OversToWearOut;
    // A Test wears the pitch out over its full length. Other matches are measured against 200
    // overs, so two innings of 50 reach 0.5.
    return std::min(static_cast<float>(match.getTotalOversBowled()) / static_cast<float>(overs), 1.0f);
}

Stoppage GetStoppage(const MatchInfo& match)
{
    const InningsData& innings        = match.GetInnings();
    // No bowler is selected between overs. The check for balls faced tells this from the start of
    // an innings, where the bowler is still to be chosen.
    const bool         isOverComplete = !match.isBowlerSelected && innings.TeamBallsFaced > 0;
    // The order matters, since several of these can be true at once. Rain comes before all others,
    // and an innings that ends with its over must not be taken for a mere break.
    if (GetWeather(match) == Weather::Suspension)
        return Stoppage::Rain;
    if (isInningsCompleted(match))
        return GetFinalResult(match).verdict == Verdict::Undecided ? Stoppage::Innings : Stoppage::Match;
    // Within an over, a missing batsman leads to a selection. If he got out on the last ball of
    // the over, the break below is reported first.
    if (!isOverComplete)
        return match.isBatsmanSelected && match.isBowlerSelected ? Stoppage::None : Stoppage::Selection;
    return match.laws.isTest && match.GetIsSessionOver() ? Stoppage::Session : GetBreak(match);
}

bool CanDeclare(const MatchInfo& match)
{
    // The first innings can be declared at any score, the next two only when level or ahead. The
    // fourth is the chase, and can't be.
    return match.laws.isTest && match.currentInningsIndex < 3 &&
           (match.currentInningsIndex == 0 || GetLead(match, match.GetInnings().teamId_Batting) >= 0);
}

bool canAiDeclare(const MatchInfo& match, float randomiser)
{
    const Declaration* rule = FindDeclaration(match);
    // Both conditions must hold: enough of the match is over, counting overs lost to rain, and the
    // lead is above a threshold that the randomiser places between the two bounds.
    return rule && match.oversFinishedPercentage() >= rule->afterPart &&
           GetLead(match, match.opponentTeam) > MathUtilities::getRandomFromRange(randomiser, rule->leastLead, rule->endOfLead);
}

bool GetIsDeclarationNear(const MatchInfo& match)
{
    constexpr float Near = 0.75f;  // of the lead with which it declares

    const Declaration* rule = FindDeclaration(match);
    // Looks at the lead alone, not at the time: for a least lead of 600 it is true from 450.
    return rule && static_cast<float>(GetLead(match, match.opponentTeam)) >= Near * static_cast<float>(rule->leastLead);
}

void Declare(MatchInfo& match)
{
    // Makes isInningsCompleted true at once. Whether declaring is allowed isn't checked here, so
    // callers have to ask CanDeclare or canAiDeclare before.
    match.GetInnings().isDeclared = true;
}

bool CanEnforceFollowOn(const MatchInfo& match)
{
    // Can be true only between the end of the second innings and the change to the third, while
    // the index is still 1. The lead is that of the side which batted first.
    return match.laws.isTest && match.currentInningsIndex == 1 && isInningsCompleted(match) &&
           GetLead(match, match.inningsData[0].teamId_Batting) >= Defines::followOnMinLeadRequired;
}
