/*
 * Answers questions about one match from its saved state, and lists the fields of that state for
 * reflection. The index of an innings and the team that bats in it select one of the parallel
 * lists of batsmen, bowlers and players. The players in the middle are places in those lists, so a
 * change of innings gives the same places another meaning. Totals for a team or for the match are
 * added up afresh from the innings at each call. The Test sessions build on such a total, in which
 * overs lost to rain count as bowled.
 */
#include "match/gameplay/MatchInfo.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(DLSuspensionTypes, kNone, kSuspensionDuringMidFirstInning, kDelayToStartSecondInning, kSuspensionDuringTestMatch)

REFLECT(DuckLewis_Prefs)
{
    FIELD(DLSuspensionType);
    FIELD(triggerRainEffectAtOver);
    FIELD(isDLInEffect);
    FIELD(revisedOversFirstInning);
    FIELD(revisedOversSecondInning);
    FIELD(team1WicketsLostDuringSuspension);
    FIELD(team1OversDuringSuspension);
    FIELD(triggerRainInTestMatchAtSession);
    FIELD(oversToReduceInTestMatch);
}

REFLECT(MatchLaws)
{
    FIELD(isTest);
    FIELD(isSuperOver);
    FIELD(isTieBroken);
    FIELD(isFromTest);
    FIELD(ballsOfChase);
    FIELD(hasStrategicTimeOut);
    FIELD(isOnline);
    FIELD(overs);
    FIELD(maxOversPerBowler);
    FIELD(oversForNewBall);
}

REFLECT(InningsData)
{
    FIELD(teamId_Batting);
    FIELD(TotalRuns);
    FIELD(TeamWickets);
    FIELD(TeamBallsFaced);
    FIELD(ballsSimulated);
    FIELD(Extras);
    FIELD(TotalFours);
    FIELD(TotalSixes);
    FIELD(FallOfWicket);
    FIELD(RunsInAOver);
    FIELD(isSimulationUsed);
    FIELD(isDeclared);
    FIELD(iBattingTeamDRSReview);
    FIELD(iBowllngTeamDRSReview);
    FIELD(iFieldingMode);
    FIELD(iFieldingType);
    FIELD(iFieldingCategary);
    FIELD(fieldPlaces);
    FIELD(isFieldChangeDue);
    FIELD(bounceBallCount);
    FIELD(compulEdgesThisOver);
    FIELD(compellEdgeWicets);
    FIELD(compellEdgeWicets_spin);
    FIELD(ballAtNewBallTaken);
    FIELD(sillyPointOrShortLegCatches);
    FIELD(noOfBallMiss);
    FIELD(noOfLoftShots);
    FIELD(noOfPushShots);
    FIELD(noOfStrokeShots);
}

REFLECT(UnscoredBall)
{
    FIELD(values);
    FIELD(entries);
    FIELD(outcome);
}

REFLECT(InGameDataPrefs)
{
    FIELD(laws);
    FIELD(rain);
    FIELD(startTicks);
    FIELD(numOfAutoplayDone);
    FIELD(revives);
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(userPlayerDetails);
    FIELD(opponentPlayerDetails);
    FIELD(userBatsmenStats);
    FIELD(userBatsmenStats2ndInnings);
    FIELD(opponentBatsmenStats);
    FIELD(opponentBatsmenStats2ndInnings);
    FIELD(userBowlerStats);
    FIELD(userBowlerStats2ndInnings);
    FIELD(opponentBowlerStats);
    FIELD(opponentBowlerStats2ndInnings);
    FIELD(userteamBattingOrder);
    FIELD(userteamBattingOrder2ndInnings);
    FIELD(opponentteamBattingOrder);
    FIELD(inningsData);
    // Runs from 0 to 3. Outside Tests, 0 and 1 are the ordinary innings, and 2 and 3 are those of
    // the super over.
    FIELD(currentInningsIndex);
    FIELD(currentBattingOrderIndex);
    FIELD(isSuperOverInProgress);
    FIELD(isFreehit);
    FIELD(iScoreInLastBall);
    FIELD(isOpenerSelected);
    FIELD(isBatsmanSelected);
    FIELD(isBowlerSelected);
    // Places in the list that GetBatsmen returns for the current innings, not ids of players. A
    // place outside the list means that nobody is there.
    FIELD(batsmenInTheMiddle);
    FIELD(bowlerInTheMiddle);
    FIELD(previousBowlerID);
    FIELD(lastSelectedBowlerID);
    FIELD(currentPartnerShip);
    FIELD(partnershipCutSceneLevel);
    FIELD(sessionCount);
    // Balls of the whole match when the session began, with those lost to rain. The drinks break
    // of a Test is timed from here.
    FIELD(ballsAtSessionChanged);
    FIELD(unscoredBall);
}

namespace
{
// Characters for the score bar, which has room for nine balls. If there are more, the first marks with at least so many
// characters go.
constexpr std::size_t LongestOverText = 27, DroppedOverText = 4;

// The return type follows the records: a const vector gives a pointer to const, so both overloads
// of each getter can share this. The pointer leads into the vector, and is invalid once that
// reallocates.
template <class Records>
auto Find(Records& records, int place) -> decltype(records.data())
{
    return place >= 0 && static_cast<std::size_t>(place) < records.size() ? &records[static_cast<std::size_t>(place)] : nullptr;
}
}

const std::vector<BatsmanStats>& MatchInfo::GetBatsmen(int innings) const
{
    // The side comes from teamId_Batting and the list from the index. After a follow-on one team
    // bats in innings 1 and 2, and still gets two separate lists.
    if (GetIsUserBatting(innings))
        return innings < 2 ? userBatsmenStats : userBatsmenStats2ndInnings;
    return innings < 2 ? opponentBatsmenStats : opponentBatsmenStats2ndInnings;
}

std::vector<BatsmanStats>& MatchInfo::GetBatsmen(int innings)
{
    // Without as_const this would call itself for ever. Casting const away is allowed, because the
    // object isn't const in this overload.
    return const_cast<std::vector<BatsmanStats>&>(std::as_const(*this).GetBatsmen(innings));
}

const std::vector<BowlerStats>& MatchInfo::GetBowlers(int innings) const
{
    // The bowlers belong to the side that doesn't bat, so the choice is the reverse of the one in
    // GetBatsmen.
    if (GetIsUserBatting(innings))
        return innings < 2 ? opponentBowlerStats : opponentBowlerStats2ndInnings;
    return innings < 2 ? userBowlerStats : userBowlerStats2ndInnings;
}

std::vector<BowlerStats>& MatchInfo::GetBowlers(int innings)
{
    return const_cast<std::vector<BowlerStats>&>(std::as_const(*this).GetBowlers(innings));
}

const std::vector<PlayerDetails>& MatchInfo::GetBattingEleven(int innings) const
{
    return GetIsUserBatting(innings) ? userPlayerDetails : opponentPlayerDetails;
}

const std::vector<PlayerDetails>& MatchInfo::GetFieldingEleven(int innings) const
{
    return GetIsUserBatting(innings) ? opponentPlayerDetails : userPlayerDetails;
}

const BattingOrder& MatchInfo::GetBattingOrder(int innings) const
{
    // The opponent has a single order for all innings, so a change made to it in a later innings
    // also shows in the earlier one. Only the user's team keeps two.
    if (!GetIsUserBatting(innings))
        return opponentteamBattingOrder;
    return innings < 2 ? userteamBattingOrder : userteamBattingOrder2ndInnings;
}

BattingOrder& MatchInfo::GetBattingOrder(int innings)
{
    return const_cast<BattingOrder&>(std::as_const(*this).GetBattingOrder(innings));
}

BatsmanStats* MatchInfo::GetCurrentBatsman(int slot)
{
    // The slot isn't checked, and must be 0 or 1. Only the place that it holds may be out of
    // range, which gives null.
    return Find(GetBatsmen(currentInningsIndex), batsmenInTheMiddle[static_cast<std::size_t>(slot)]);
}

const BatsmanStats* MatchInfo::GetCurrentBatsman(int slot) const
{
    return Find(GetBatsmen(currentInningsIndex), batsmenInTheMiddle[static_cast<std::size_t>(slot)]);
}

BowlerStats* MatchInfo::GetCurrentBowler()
{
    return Find(GetBowlers(currentInningsIndex), bowlerInTheMiddle);
}

const BowlerStats* MatchInfo::GetCurrentBowler() const
{
    return Find(GetBowlers(currentInningsIndex), bowlerInTheMiddle);
}

int MatchInfo::GetOnStrikeIndex() const
{
    // Either batsman is enough to tell the ends. If the striker in slot 1 is out and his place is
    // empty, the one in slot 0 is still at the non-striker's end, and the answer stays 1. With
    // nobody in the middle it is 0.
    const BatsmanStats* first  = GetCurrentBatsman(0);
    const BatsmanStats* second = GetCurrentBatsman(1);
    return (first && first->batStatus == BattingStatus::kOnNonStrikerEnd) ||
                   (second && second->batStatus == BattingStatus::kOnStrikerEnd)
               ? 1
               : 0;
}

const PlayerDetails* MatchInfo::GetKeeper() const
{
    const PlayerDetails* keeper = nullptr;
    const BowlerStats*   bowler = GetCurrentBowler();
    for (const PlayerDetails& player : GetFieldingEleven(currentInningsIndex))
    {
        // The lowest priority above 0 keeps wicket, and the earlier player in the eleven wins a
        // tie. With priorities 0, 2 and 1 the third player keeps, but while he bowls the second
        // does.
        const bool canKeep = player.WicketkeeperPriority > 0 && !(bowler && bowler->ID == player.ID);
        if (canKeep && (!keeper || player.WicketkeeperPriority < keeper->WicketkeeperPriority))
            keeper = &player;
    }
    return keeper;
}

float MatchInfo::getRunRateCurrentInnings() const
{
    const InningsData& innings = GetInnings();
    // Multiplies before it divides, so that balls of an unfinished over count: 45 runs off 30
    // balls are 9 an over. Before the first ball the rate is 0.
    return innings.TeamBallsFaced > 0
               ? static_cast<float>(innings.TotalRuns * BallsPerOver) / static_cast<float>(innings.TeamBallsFaced)
               : 0;
}

float MatchInfo::getInnningsPercentage() const
{
    // The lower limit of one over prevents a division by zero if the laws name no overs.
    const float part =
        static_cast<float>(GetInnings().TeamBallsFaced) / static_cast<float>(std::max(laws.overs, 1) * BallsPerOver);
    // Nobody knows when an innings of a Test will end: it goes on beyond the overs of a day.
    constexpr float MostOfTest = 0.5f;
    return laws.isTest ? std::min(part, MostOfTest) : part;
}

int MatchInfo::getOversWithCurrentBall() const
{
    // Whole overs since the new ball was taken; the division drops the rest. With 500 balls faced
    // and the new ball taken at 480, the result is 3.
    return (GetInnings().TeamBallsFaced - GetInnings().ballAtNewBallTaken) / BallsPerOver;
}

int MatchInfo::getTeamRuns(int teamId) const
{
    // Goes through all innings, so outside Tests the runs of a super over are included.
    int runs = 0;
    for (const InningsData& innings : inningsData)
        if (innings.teamId_Batting == teamId)
            runs += innings.TotalRuns;
    return runs;
}

int MatchInfo::getTeamBalls(int teamId) const
{
    int balls = 0;
    for (const InningsData& innings : inningsData)
        if (innings.teamId_Batting == teamId)
            balls += innings.TeamBallsFaced;
    return balls;
}

int MatchInfo::GetTeamWicketsTaken(int teamId) const
{
    int wickets = 0;
    for (const InningsData& innings : inningsData)
        if (innings.teamId_Batting != teamId)
            wickets += innings.TeamWickets;
    return wickets;
}

int MatchInfo::getTotalBallsBowled() const
{
    // Rain moves the match on as if the lost overs had been bowled: 300 balls and 30 lost overs
    // make 480. Sessions, the balls left in a Test and the wear of the pitch all depend on this.
    int balls = rain.isDLInEffect ? rain.oversToReduceInTestMatch * BallsPerOver : 0;
    for (const InningsData& innings : inningsData)
        balls += innings.TeamBallsFaced;
    return balls;
}

float MatchInfo::oversFinishedPercentage() const
{
    return static_cast<float>(getTotalOversBowled()) / static_cast<float>(std::max(laws.GetOversInAMatch(), 1));
}

bool MatchInfo::GetIsSessionOver(int fewestBalls) const
{
    // sessionCount starts at 0, so the current session ends after sessionCount + 1 sessions' worth
    // of balls. With 30 overs in a session and sessionCount 1, that is 360 balls: after 357 only 3
    // are left, too few for another over.
    const int ballsLeft = laws.GetOversInASession() * (sessionCount + 1) * BallsPerOver - getTotalBallsBowled();
    return ballsLeft < fewestBalls && sessionCount + 1 < Defines::testDays * Defines::testSessionsInADay;
}

void MatchInfo::changeSession()
{
    // Moves on at least once, then past each session that is already used up. With 30 overs in a
    // session, 180 balls bowled and 30 overs lost, it goes from 0 through 1 to 2. The loop ends at
    // the last session at the latest, since GetIsSessionOver is false there.
    do
        ++sessionCount;
    while (GetIsSessionOver());
    ballsAtSessionChanged = getTotalBallsBowled();
}

std::string MatchInfo::testInningsText() const
{
    constexpr std::array Names{ "FIRST", "SECOND", "THIRD", "FOURTH" };
    // The index isn't checked: there are names for 0 to 3 only.
    return std::string(Names[static_cast<std::size_t>(currentInningsIndex)]) + " INNINGS";
}

std::string MatchInfo::testDayAndSessionText(int session) const
{
    // Sessions are counted from 0 through the whole match. The limit keeps a number past the end
    // from naming a day that the match doesn't have.
    const int shown = std::min(session, Defines::testDays * Defines::testSessionsInADay - 1);
    return "DAY " + std::to_string(shown / Defines::testSessionsInADay + 1) + " SESSION " +
           std::to_string(shown % Defines::testSessionsInADay + 1);
}

void MatchInfo::SetRunsInEachOver(const std::string& ballStatus)
{
    std::string& text = GetInnings().RunsInAOver;
    text += ballStatus + " ";
    // Fourteen marks of one character take 28 with their spaces, so the first two go and 24 are
    // left. A longer mark is removed whole, because the cut is made after a space. The space added
    // above ensures that one is found; without it nothing would be erased, and the loop wouldn't
    // end.
    while (text.size() > LongestOverText)
        text.erase(0, text.find(' ', DroppedOverText - 1) + 1);
}
