/*
 * Counts what has happened since the player took over and decides whether the objectives are
 * reached, still open or lost. Begin resets the progress, and OnBallScored then compares the match
 * with the start and writes counts and flags into the ChallengeProgress that the owner passed in.
 * GetObjectives reads them back as groups for isCurrentObjectivesAchieved, and GetIsDecided joins
 * that check with the ways to fail. When the user bats, CountPlayers has to run before CountTeam,
 * because it needs the ball count of the previous call.
 */
#include "modes/challenges/ChallengeObjectiveTracker.h"

#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

using PlayerStatus = ChallengeProgress::PlayerStatus;
using TeamStatus   = ChallengeProgress::TeamStatus;
using Kind         = ObjectivesProgressData::Kind;

namespace
{
// Sets or clears one flag and leaves the others as they are. The goals that can't be lost again
// are joined with | instead, so they never pass through here.
template <class Flags>
void Set(Flags& flags, Flags flag, bool isSet)
{
    flags = isSet ? flags | flag : flags & ~flag;
}

// Whether the runs were made, or the wickets taken, within the allowed balls.
bool GetIsInTime(int count, int needed, int balls, int ballsAllowed)
{
    // A limit of 0 or less means any number of balls. With 30 needed in 18 balls, 31 from 18
    // passes and 31 from 19 doesn't. Nothing needed counts as made.
    return count >= needed && (ballsAllowed <= 0 || balls <= ballsAllowed);
}
}

// One of the two batsmen with objectives of their own: the values of the table, and the player's progress.
struct ChallengeObjectiveTracker::Player
{
    // The counts and the status are references into the progress, so writing to them changes it
    // even through a const Player. A Player must not outlive the challenge and progress it was
    // made from.
    ObjectiveTypes     type;
    const std::string& description;
    int                id;
    int                neededRuns, allowedBalls, neededFours, neededSixes;
    int&               runs;
    int&               balls;
    int&               fours;
    int&               sixes;
    PlayerStatus&      status;

    bool GetHasGoals() const { return neededRuns > 0 || allowedBalls > 0 || neededFours > 0 || neededSixes > 0; }
    // A goal of 0 or less isn't set and counts as reached. The balls aren't asked for, because
    // kAchievedRuns is only given within the allowed balls.
    bool GetHasAchieved() const
    {
        return (neededRuns <= 0 || Has(status, PlayerStatus::kAchievedRuns)) &&
               (neededFours <= 0 || Has(status, PlayerStatus::kAchievedFours)) &&
               (neededSixes <= 0 || Has(status, PlayerStatus::kAchievedSixes));
    }
};

bool ObjectiveGroup::GetIsAchieved() const
{
    // True for a group without objectives, but GetObjectives removes those.
    return std::ranges::all_of(objectives, &ObjectivesProgressData::achieved);
}

ChallengeObjectiveTracker::ChallengeObjectiveTracker(const ChallengeData& challenge, const ChallengeMatchData& start,
                                                     ChallengeProgress& progress)
    : m_Challenge(challenge)
    , m_Start(start)
    , m_Progress(progress)
{}

// Builds both entries anew on each call, so they are cheap views and hold no state of their own.
// This pairs each column of the table with its counter, and the loops elsewhere needn't tell the
// two players apart.
std::vector<ChallengeObjectiveTracker::Player> ChallengeObjectiveTracker::GetPlayers() const
{
    return {
        { ObjectiveTypes::kP1Objectives, m_Challenge.player1_objective, m_Challenge.player1_ID, m_Challenge.player1_Runs,
          m_Challenge.player1_Balls, m_Challenge.player1_Fours, m_Challenge.player1_Sixes,
          m_Progress.player1_RunsSinceChallengeStart, m_Progress.player1_BallsSinceChallengeStart,
          m_Progress.player1_FoursSinceChallengeStart, m_Progress.player1_SixesSinceChallengeStart, m_Progress.player1Status },
        { ObjectiveTypes::kP2Objectives, m_Challenge.player2_objective, m_Challenge.player2_ID, m_Challenge.player2_Runs,
          m_Challenge.player2_Balls, m_Challenge.player2_Fours, m_Challenge.player2_Sixes,
          m_Progress.player2_RunsSinceChallengeStart, m_Progress.player2_BallsSinceChallengeStart,
          m_Progress.player2_FoursSinceChallengeStart, m_Progress.player2_SixesSinceChallengeStart, m_Progress.player2Status }
    };
}

void ChallengeObjectiveTracker::Begin()
{
    const Match_Innings_Data& innings = m_Start.GetCurrentInnings();
    // Fields that aren't named here fall back to their defaults, the counts and flags of an
    // earlier attempt among them. The old highestStarsScored is read before the assignment
    // replaces it, so the best result survives.
    m_Progress                        = { .isChallengeInProgress = true,
                                          .runsAtStart           = innings.TotalRuns,
                                          .wicketsAtStart        = innings.TeamWickets,
                                          .ballsAtStart          = innings.TeamBallsFaced,
                                          .highestStarsScored    = m_Progress.highestStarsScored };
    m_IsInningsOver                   = false;
    // The limit on wickets is kept from the outset and can only be broken later, unlike the goals,
    // which start as not reached. A negative limit means there is none.
    Set(m_Progress.teamStatus, TeamStatus::kAchievedWicketsLimit, m_Challenge.wicketsLoseLimit >= 0);
    // Only the two batsmen of the start can be playing now. CountPlayers relies on this flag for
    // the first ball of the partnership.
    for (const Player& player : GetPlayers())
        Set(player.status, PlayerStatus::kPlaying, std::ranges::count(m_Start.currPlayingBatsmenIDs, player.id) > 0);
}

void ChallengeObjectiveTracker::OnBallScored(const MatchInfo& match)
{
    const bool isUserBatting    = m_Start.settings.isUserBatting;
    const bool isInningsOfStart = match.GetIsUserBatting() == isUserBatting;
    // Once the other side bats, the counts stay as they were at the end of the innings of the
    // start, since the two scorecards couldn't be compared.
    m_IsInningsOver             = !isInningsOfStart || isInningsCompleted(match);
    if (!isInningsOfStart)
        return;
    if (!isUserBatting)
        return CountBowling(match);
    // CountPlayers first: it takes the balls of the previous call from ballsSinceChallengeStart,
    // which CountTeam overwrites. CountTeam in turn checks the partnership that CountPlayers has
    // just updated.
    CountPlayers(match);
    CountTeam(match);
}

// Only what the player's side achieves is counted, so the runs that it gives away bring no stars.
void ChallengeObjectiveTracker::CountBowling(const MatchInfo& match)
{
    const InningsData&        innings          = match.GetInnings();
    const Match_Innings_Data& before           = m_Start.GetCurrentInnings();
    // The innings includes what happened before the challenge, so the start is subtracted: 75
    // balls now and 60 at the start make 15.
    m_Progress.ballsSinceChallengeStart        = innings.TeamBallsFaced - before.TeamBallsFaced;
    m_Progress.wicketsTakenSinceChallengeStart = innings.TeamWickets - before.TeamWickets;
    // The goal of balls has no test of its own. It is reached together with the wickets, if they
    // fell in time.
    if (GetIsInTime(m_Progress.wicketsTakenSinceChallengeStart, m_Challenge.wickets, m_Progress.ballsSinceChallengeStart,
                    m_Challenge.inBalls))
        m_Progress.teamStatus = m_Progress.teamStatus | TeamStatus::kAchievedWicketsTaken | TeamStatus::kAchievedBalls;
}

void ChallengeObjectiveTracker::CountTeam(const MatchInfo& match)
{
    const InningsData&               innings = match.GetInnings();
    const Match_Innings_Data&        before  = m_Start.GetCurrentInnings();
    const std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);

    const int balls                             = innings.TeamBallsFaced - before.TeamBallsFaced;
    m_Progress.teamRunsSinceChallengeStart      = innings.TotalRuns - before.TotalRuns;
    m_Progress.ballsSinceChallengeStart         = balls;
    m_Progress.wicketsFallenSinceChallengeStart = innings.TeamWickets - before.TeamWickets;
    // Adds up the whole scorecard, so boundaries of batsmen who are out or came in later count
    // too. With 9 fours at the start and 12 now, the challenge has seen 3.
    m_Progress.foursSinceChallengeStart =
        Sum(batsmen, &BatsmanStats::fours) - Sum(m_Start.user.batsmen, &Match_Batsman_Stats::fours);
    m_Progress.sixSinceChallengeStart =
        Sum(batsmen, &BatsmanStats::sixes) - Sum(m_Start.user.batsmen, &Match_Batsman_Stats::sixes);

    // The flags below are only added, so a goal reached in time stays reached when later balls go
    // past its limit. The limit on wickets is the exception and is set afresh each time.
    TeamStatus& status = m_Progress.teamStatus;
    if (GetIsInTime(m_Progress.teamRunsSinceChallengeStart, m_Challenge.teamTarget, balls, m_Challenge.inBalls))
        status = status | TeamStatus::kAchievedRuns | TeamStatus::kAchievedBalls;
    if (m_Progress.foursSinceChallengeStart >= m_Challenge.teamFours)
        status = status | TeamStatus::kAchievedFours;
    if (m_Progress.sixSinceChallengeStart >= m_Challenge.teamSix)
        status = status | TeamStatus::kAchievedSixes;
    if (GetIsInTime(m_Progress.partnershipRunsSinceChallengeStart, m_Challenge.partnershipRuns,
                    m_Progress.partnershipBallsSinceChallengeStart, m_Challenge.partnershipBalls))
        status = status | TeamStatus::kAchievedPartnershipRuns | TeamStatus::kAchievedPartnershipBalls;
    Set(status, TeamStatus::kAchievedWicketsLimit, !GetHasLostTooMany());
}

void ChallengeObjectiveTracker::CountPlayers(const MatchInfo& match)
{
    // Read before the loop updates kPlaying, so the ball that gets one of the two out still
    // belongs to their partnership.
    const bool wereTogether =
        Has(m_Progress.player1Status, PlayerStatus::kPlaying) && Has(m_Progress.player2Status, PlayerStatus::kPlaying);
    // Adds only the balls since the previous call. With 60 balls at the start, 11 counted so far
    // and 72 now, that is 72 - 60 - 11 = 1.
    if (wereTogether)
        m_Progress.partnershipBallsSinceChallengeStart += match.GetInnings().TeamBallsFaced -
                                                          m_Start.GetCurrentInnings().TeamBallsFaced -
                                                          m_Progress.ballsSinceChallengeStart;
    for (const Player& player : GetPlayers())
    {
        const std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);
        const auto                       now     = std::ranges::find(batsmen, player.id, &BatsmanStats::ID);
        const Match_Batsman_Stats*       before  = m_Start.FindBatsman(player.id);
        // A player missing from either scorecard keeps his progress unchanged, as there is nothing
        // to compare.
        if (now == batsmen.end() || !before)
            continue;
        const int runs = now->runScored - before->runsScored;
        // Must come before player.runs is replaced, which still holds the previous count: from 7
        // to 11 adds 4. Only runs of these two batsmen go in, so extras don't help the
        // partnership.
        if (wereTogether)
            m_Progress.partnershipRunsSinceChallengeStart += runs - player.runs;
        player.runs  = runs;
        player.balls = now->ballFaced - before->ballsFaced;
        player.fours = now->fours - before->fours;
        player.sixes = now->sixes - before->sixes;

        if (GetIsInTime(player.runs, player.neededRuns, player.balls, player.allowedBalls))
            player.status = player.status | PlayerStatus::kAchievedRuns | PlayerStatus::kAchievedBalls;
        if (player.fours >= player.neededFours)
            player.status = player.status | PlayerStatus::kAchievedFours;
        if (player.sixes >= player.neededSixes)
            player.status = player.status | PlayerStatus::kAchievedSixes;

        const bool isPlaying = GetIsAtCrease(now->batStatus);
        Set(player.status, PlayerStatus::kPlaying, isPlaying);
        // Whoever is neither at the crease nor still to bat is out. If he has missed a goal,
        // kGotOut replaces his whole status, and the flags of the goals he did reach are gone as
        // well.
        if (isPlaying || now->batStatus == BattingStatus::kYetToBat)
            continue;
        // A batsman who gets out before he has reached everything has failed.
        player.status = player.GetHasAchieved() ? player.status | PlayerStatus::kGotOut : PlayerStatus::kGotOut;
    }
}

bool ChallengeObjectiveTracker::GetHasLostTooMany() const
{
    // The limit is the number that may still fall: with 2, the third wicket is too many, and with
    // 0 the first one is.
    return m_Challenge.wicketsLoseLimit >= 0 && m_Progress.wicketsFallenSinceChallengeStart > m_Challenge.wicketsLoseLimit;
}

bool ChallengeObjectiveTracker::IsChallengeMatchCompleted() const
{
    // Uses up the balls of the challenge, which may be fewer than those left in the innings.
    // Unlike in GetIsInTime, 0 isn't read as unlimited here, so the challenge needs a positive
    // inBalls.
    return GetHasLostTooMany() || m_Progress.ballsSinceChallengeStart >= m_Challenge.inBalls;
}

bool ChallengeObjectiveTracker::isCurrentObjectivesAchieved() const
{
    // Each group has to be complete, the limit on wickets included, so too many wickets spoil a
    // target that has been reached.
    return std::ranges::all_of(GetObjectives(), &ObjectiveGroup::GetIsAchieved);
}

bool ChallengeObjectiveTracker::isPlayer1Or2OutWithoutAchieving() const
{
    const std::vector<Player> players = GetPlayers();
    return std::ranges::any_of(
               players,
               [](const Player& player) { return player.GetHasGoals() && Has(player.status, PlayerStatus::kGotOut); }) &&
           !std::ranges::all_of(players, &Player::GetHasAchieved);
}

// Whether the chase was won before the objectives could be reached. It ends with the winning run, and only the last ball can
// bring more than that: one boundary.
bool ChallengeObjectiveTracker::GetIsWonTooEarly() const
{
    constexpr int Four = 4, Six = 6;
    if (!m_Start.GetIsChase())
        return false;
    // GetRunsToWin is meant for a chase only, hence the return above. It is fixed at the start, so
    // the runs made since come off.
    const int toWin = m_Start.GetRunsToWin() - m_Progress.teamRunsSinceChallengeStart;
    // Boundaries beyond the goal mustn't offset missing ones of the other kind, so neither number
    // goes below 0.
    const int fours = std::max(m_Challenge.teamFours - m_Progress.foursSinceChallengeStart, 0);
    const int sixes = std::max(m_Challenge.teamSix - m_Progress.sixSinceChallengeStart, 0);
    const int stand = m_Challenge.partnershipRuns - m_Progress.partnershipRunsSinceChallengeStart;
    int       owned = 0;
    for (const Player& player : GetPlayers())
        owned += std::max(player.neededRuns - player.runs, 0);
    // The runs that have to come before the last ball are compared with those that win. With 2
    // fours and a six missing, 8 + 6 - 6 = 8 come before the six: if 8 win the match, it is over
    // too soon, but if 9 do, the six can still be hit. The largest of the three counts, not their
    // sum, because the same runs can serve several goals.
    return std::max({ fours * Four + sixes * Six - (sixes > 0 ? Six : Four), stand - Six, owned - Six }) >= toWin;
}

bool ChallengeObjectiveTracker::GetIsOutOfReach() const
{
    const std::vector<Player> players = GetPlayers();
    // The balls are used up, yet the runs weren't made in time. The flag is asked for, not the
    // runs, since runs made too late don't set it.
    const auto                isLate  = [](const Player& player) {
        return player.allowedBalls > 0 && player.balls >= player.allowedBalls &&
               !Has(player.status, PlayerStatus::kAchievedRuns);
    };
    if (GetIsWonTooEarly() || std::ranges::any_of(players, isLate))
        return true;
    // A partnership that has reached its runs can't fail any more, even if one of the two gets out
    // later.
    if (m_Challenge.partnershipRuns <= 0 || Has(m_Progress.teamStatus, TeamStatus::kAchievedPartnershipRuns))
        return false;
    // The partnership is only counted while both are in, so one wicket among them ends it for
    // good.
    return std::ranges::any_of(players, [](const Player& player) { return Has(player.status, PlayerStatus::kGotOut); }) ||
           (m_Challenge.partnershipBalls > 0 && m_Progress.partnershipBallsSinceChallengeStart >= m_Challenge.partnershipBalls);
}

bool ChallengeObjectiveTracker::GetIsDecided() const
{
    // Says that the attempt is over, not how: a win and a loss both make it true. The caller tells
    // them apart with isCurrentObjectivesAchieved.
    return m_IsInningsOver || IsChallengeMatchCompleted() || isCurrentObjectivesAchieved() ||
           isPlayer1Or2OutWithoutAchieving() || GetIsOutOfReach();
}

int ChallengeObjectiveTracker::GetStarsScoredInCurrChallenge(const ChallengePointsCalcReference& points) const
{
    constexpr int Fifty = 50, Hundred = 100;

    // Unused balls and wickets bring points, so reaching the objectives quickly is worth more.
    // With 24 allowed and 18 used, 6 balls are multiplied.
    const int ballsLeft = std::max(m_Challenge.inBalls - m_Progress.ballsSinceChallengeStart, 0);
    const int wicketsLeft =
        std::max(m_Challenge.wicketsLoseLimit - m_Progress.wicketsFallenSinceChallengeStart, 0);  // 0 without a limit
    int sum = m_Progress.teamRunsSinceChallengeStart * points.runsMultiplier + ballsLeft * points.ballsRemainingMultiplier +
              wicketsLeft * points.wicketsRemainingMultiplier + m_Progress.foursSinceChallengeStart * points.foursMultiplier +
              m_Progress.sixSinceChallengeStart * points.sixesMultiplier +
              m_Progress.wicketsFallenSinceChallengeStart * points.FOWMultiplier;
    // Only runs made since the start count: a batsman taken over on 80 who adds 30 gets nothing
    // here. A hundred replaces the fifty instead of adding to it.
    for (const Player& player : GetPlayers())
        sum += player.runs >= Hundred ? points.hundredMultiplier : player.runs >= Fifty ? points.fiftyMultiplier : 0;

    // One star for each threshold reached. With 100, 200 and 300 points, a sum of 250 gives 1 + 1
    // + 0 = 2.
    return (sum >= m_Challenge.stars_1_Points ? 1 : 0) + (sum >= m_Challenge.stars_2_Points ? 1 : 0) +
           (sum >= m_Challenge.stars_3_Points ? 1 : 0);
}

std::vector<ObjectiveGroup> ChallengeObjectiveTracker::GetObjectives() const
{
    std::vector<ObjectiveGroup> groups;
    const auto                  begin = [&groups](ObjectiveTypes type, const std::string& description) {
        groups.push_back({ type, description, {} });
    };
    // Appends to the group begun last, so each begin has to come before its own goals. A target of
    // 0 or less isn't a goal and is skipped.
    const auto add = [&groups](Kind kind, int current, int target, bool isAchieved) {
        if (target > 0)
            groups.back().objectives.push_back({ kind, current, target, isAchieved });
    };
    const ChallengeProgress& progress = m_Progress;
    const auto               hasTeam  = [&progress](TeamStatus flag) { return Has(progress.teamStatus, flag); };

    begin(ObjectiveTypes::kTeamObjectives, m_Challenge.teamObjective);
    add(Kind::Runs, progress.teamRunsSinceChallengeStart, m_Challenge.teamTarget, hasTeam(TeamStatus::kAchievedRuns));
    add(Kind::Wickets, progress.wicketsTakenSinceChallengeStart, m_Challenge.wickets,
        hasTeam(TeamStatus::kAchievedWicketsTaken));
    // The count shown is of balls used, while the flag comes from making the runs or wickets
    // within them.
    add(Kind::Balls, progress.ballsSinceChallengeStart, m_Challenge.inBalls, hasTeam(TeamStatus::kAchievedBalls));
    add(Kind::Fours, progress.foursSinceChallengeStart, m_Challenge.teamFours, hasTeam(TeamStatus::kAchievedFours));
    add(Kind::Sixes, progress.sixSinceChallengeStart, m_Challenge.teamSix, hasTeam(TeamStatus::kAchievedSixes));
    for (const Player& player : GetPlayers())
    {
        begin(player.type, player.description);
        add(Kind::Runs, player.runs, player.neededRuns, Has(player.status, PlayerStatus::kAchievedRuns));
        add(Kind::Balls, player.balls, player.allowedBalls, Has(player.status, PlayerStatus::kAchievedBalls));
        add(Kind::Fours, player.fours, player.neededFours, Has(player.status, PlayerStatus::kAchievedFours));
        add(Kind::Sixes, player.sixes, player.neededSixes, Has(player.status, PlayerStatus::kAchievedSixes));
    }
    begin(ObjectiveTypes::kPartnershipObjectives, m_Challenge.partnership_objective);
    add(Kind::Runs, progress.partnershipRunsSinceChallengeStart, m_Challenge.partnershipRuns,
        hasTeam(TeamStatus::kAchievedPartnershipRuns));
    add(Kind::Balls, progress.partnershipBallsSinceChallengeStart, m_Challenge.partnershipBalls,
        hasTeam(TeamStatus::kAchievedPartnershipBalls));
    // Added without the helper, which would drop a limit of 0, although that is a real goal: to
    // lose no wicket.
    if (m_Challenge.wicketsLoseLimit >= 0)
    {
        begin(ObjectiveTypes::kWicketObjectives, m_Challenge.wickets_objective);
        groups.back().objectives.push_back({ Kind::LostWickets, progress.wicketsFallenSinceChallengeStart,
                                             m_Challenge.wicketsLoseLimit, !GetHasLostTooMany() });
    }
    // A group is begun even if the table sets no goals for it, so the empty ones go at the end.
    std::erase_if(groups, [](const ObjectiveGroup& group) { return group.objectives.empty(); });
    return groups;
}
