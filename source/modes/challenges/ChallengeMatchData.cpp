/*
 * Turns the table rows of a challenge into a match that is already under way. MakeChallengeMatch
 * deals the rows to the two sides and finds the players in the middle by the stars in their names.
 * FindFault says in words why a challenge can't be played, or returns an empty text.
 * MakeMatchSettings and MakeMatchSetup describe the match, and PlaceChallenge then writes the
 * scores into it. Players are linked by their ID throughout, so squads, cards and goals have to
 * use the same ones.
 */
#include "modes/challenges/ChallengeMatchData.h"

#include "data/tables/GameDataReader.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Scoring.h"

#include <fmt/format.h>

namespace
{
using Side = ChallengeMatchData::Side;

constexpr const char* UsersMark     = "U";
constexpr std::size_t PlayersInTeam = std::tuple_size_v<BattingOrder>;
// Celebrations are counted in steps of this: a batsman who starts with 120 runs has 120 / 50 = 2
// of them behind him.
constexpr int         RunsOfFifty   = 50;
constexpr int         MostRunsABall = 3;  // that a side can keep up for some overs
// The lengths for which GetOversPerBowler is asked. In a match of another length, such as 8 overs,
// a bowler gets one over.
constexpr int         UsualLengths[]{ 2, 5, 10, 20, 50 };

int CountStars(const std::string& name)
{
    return static_cast<int>(std::ranges::count(name, '*'));
}

// A row without a mark belongs to the same side as the row above.
template <class Row>
void DealToSides(const std::vector<Row>& rows, std::vector<Row>& user, std::vector<Row>& opponent)
{
    // Rows above the first mark go to the opponent, and so does a mark other than the user's. With
    // the marks "U", "", "X", "" the first two rows are the user's and the last two the
    // opponent's.
    std::vector<Row>* side = &opponent;
    for (const Row& row : rows)
    {
        if (!row.Team.empty())
            side = row.Team == UsersMark ? &user : &opponent;
        side->push_back(row);
    }
}

// Whoever is neither waiting nor at the crease counts as out, so a new status would count as a
// wicket too unless it is excluded here.
bool GetIsOut(const Match_Batsman_Stats& row)
{
    const auto status = static_cast<BattingStatus>(row.batStatus);
    return status != BattingStatus::kYetToBat && !GetIsAtCrease(status);
}

// Compares the totals of an innings with the sums of its cards: 140 runs by the batsmen and 8
// extras need a total of 148. The sides are meant as they were in this innings, so the caller has
// to swap them for the first innings of a chase.
std::string FindFaultInCards(const Match_Innings_Data& innings, const Side& batting, const Side& bowling)
{
    if (Sum(batting.batsmen, &Match_Batsman_Stats::runsScored) + innings.Extras != innings.TotalRuns)
        return "the runs of its batsmen and the extras don't make its total.";
    if (std::ranges::count_if(batting.batsmen, &GetIsOut) != innings.TeamWickets)
        return "its wickets are not as many as its batsmen who are out.";
    if (Sum(bowling.bowlers, &Match_Bowler_Stats::ballsBowled) != innings.TeamBallsFaced)
        return "its balls are not those that its bowlers have bowled.";
    return "";
}

// The batting card also serves as the list of the eleven, so those who haven't batted need a row
// as well. It may have more than eleven rows, but each ID must be in the squad and occur once.
std::string FindFaultInEleven(const Side& side, const Squad& squad)
{
    if (side.batsmen.size() < PlayersInTeam)
        return "a side has fewer than eleven batsmen.";
    const auto isKnown = [&squad](int id) { return std::ranges::count(squad, id, &PlayerDetails::ID) > 0; };
    for (const Match_Batsman_Stats& row : side.batsmen)
        if (!isKnown(row.ID) || std::ranges::count(side.batsmen, row.ID, &Match_Batsman_Stats::ID) > 1)
            return fmt::format("batsman {} is missing in his squad, or bats twice.", row.ID);
    for (const Match_Bowler_Stats& row : side.bowlers)
        if (std::ranges::count(side.batsmen, row.ID, &Match_Batsman_Stats::ID) != 1)
            return fmt::format("bowler {} is not in the eleven.", row.ID);
    return "";
}

// The player brings on the next bowler when this one's over ends, which his own balls tell.
std::string FindFaultInOver(const ChallengeMatchData& match)
{
    // The current bowler has to be on this card. MakeChallengeMatch takes his ID from there, and
    // FindFault refuses an ID of 0 before it gets here.
    const std::vector<Match_Bowler_Stats>& bowlers = match.GetBowlingSide().bowlers;
    const auto                             bowler  = std::ranges::find(bowlers, match.currBowlerID, &Match_Bowler_Stats::ID);
    // With six balls an over, an innings of 27 balls is 3 balls into its over. A bowler with 9
    // balls fits, as 9 % 6 is 3 too, but one with 12 doesn't.
    if (bowler->ballsBowled % BallsPerOver != match.GetCurrentInnings().TeamBallsFaced % BallsPerOver)
        return "the current bowler's over is not as old as that of the innings.";
    if (bowler->ballsBowled >= ChallengeMatchData::GetMaxOversPerBowler(match.settings.overs) * BallsPerOver)
        return "the current bowler has no overs left.";
    return "";
}

std::string FindFaultInBowlingGoals(const ChallengeData& challenge, const ChallengeMatchData& match)
{
    const int wicketsLeft = Defines::MAX_FALL_OF_WICKETS - match.GetCurrentInnings().TeamWickets;
    if (challenge.wickets <= 0)
        return "the player's side bowls, so it needs wickets.";
    // The largest of these is above zero as soon as one of them is set. The limit of lost wickets
    // works differently: 0 is already a goal there, so only a negative number means none.
    if (std::max({ challenge.teamTarget, challenge.teamFours, challenge.teamSix, challenge.partnershipRuns,
                   challenge.partnershipBalls, challenge.player1_Runs, challenge.player1_Balls, challenge.player1_Fours,
                   challenge.player1_Sixes, challenge.player2_Runs, challenge.player2_Balls, challenge.player2_Fours,
                   challenge.player2_Sixes }) > 0 ||
        challenge.wicketsLoseLimit >= 0)
        return "the player's side bowls, so its only goal can be wickets.";
    if (challenge.wickets > wicketsLeft)
        return fmt::format("it needs {} wickets, and the opponents have {} left.", challenge.wickets, wicketsLeft);
    // Counts on one wicket a ball at most: 3 wickets in 3 balls are accepted, 3 in 2 are not.
    if (challenge.wickets > challenge.inBalls)
        return fmt::format("nobody takes {} wickets with {} balls.", challenge.wickets, challenge.inBalls);
    if (match.GetIsChase() && match.GetRunsToWin() <= 0)
        return "the opponents have already won.";
    return FindFaultInOver(match);
}

// Checks that the goals can be reached before the innings or the match ends. In a chase the
// boundaries may exceed the target by 3 runs, since a four can still be hit when one run is
// needed. For a target of 10, a four and a six (10 runs) are accepted, while two fours and a six
// (14) are more than 13 and refused.
std::string FindFaultInBattingGoals(const ChallengeData& challenge, const ChallengeMatchData& match)
{
    if (challenge.teamTarget <= 0 || challenge.wickets > 0)
        return "the player's side bats, so it needs runs and can take no wickets.";
    if (match.GetIsChase() && challenge.teamTarget > match.GetRunsToWin())
        return "the match is won before the target is reached.";
    // With 12 balls, a target of 36 is the highest that passes.
    if (challenge.teamTarget > MostRunsABall * challenge.inBalls)
        return fmt::format("nobody scores {} runs off {} balls.", challenge.teamTarget, challenge.inBalls);
    // A chase ends with the winning run, so the required boundaries must fit into the target.
    if (match.GetIsChase() && 4 * challenge.teamFours + 6 * challenge.teamSix > challenge.teamTarget + 3)
        return "the match is won before so many boundaries are hit.";
    // A partnership needs both batsmen, so both IDs have to be found even if neither has runs of
    // his own to make.
    const bool hasPlayer1 = challenge.player1_Runs > 0, hasPlayer2 = challenge.player2_Runs > 0,
               hasPair = challenge.partnershipRuns > 0;
    if (((hasPlayer1 || hasPair) && !match.FindBatsman(challenge.player1_ID)) ||
        ((hasPlayer2 || hasPair) && !match.FindBatsman(challenge.player2_ID)))
        return "a batsman with a goal of his own is not in the eleven.";
    // Goals of 30 and 25 runs don't fit into a target of 50, because the winning run ends the
    // match at 50.
    if (match.GetIsChase() && challenge.player1_Runs + challenge.player2_Runs > challenge.teamTarget)
        return "the match is won before its two batsmen have their runs.";
    return "";
}

std::string FindFaultInGoals(const ChallengeData& challenge, const ChallengeMatchData& match)
{
    // A challenge may end before the innings does, but not after it. In a match of 10 overs with
    // 42 balls bowled, it can last up to 18.
    if (challenge.inBalls <= 0 || challenge.inBalls > match.GetBallsLeft())
        return fmt::format("it lasts {} balls, and the innings has {} left.", challenge.inBalls, match.GetBallsLeft());
    return match.settings.isUserBatting ? FindFaultInBattingGoals(challenge, match) : FindFaultInBowlingGoals(challenge, match);
}

// Writes into the innings that is current in the match, so the caller has to be in the right one.
// Players are found by ID, because cards and teams needn't have the same order; a player without a
// card keeps the values he has.
void PlaceInnings(MatchInfo& match, const Match_Innings_Data& row, const Side& batting, const Side& bowling)
{
    InningsData& innings     = match.GetInnings();
    innings.TotalRuns        = row.TotalRuns;
    innings.TeamWickets      = row.TeamWickets;
    innings.TeamBallsFaced   = row.TeamBallsFaced;
    innings.Extras           = row.Extras;
    innings.TotalFours       = row.TotalFours;
    innings.TotalSixes       = row.TotalSixes;
    innings.isSimulationUsed = true;
    for (std::size_t i = 0; i < std::min(row.FallOfWicket.size(), innings.FallOfWicket.size()); ++i)
        innings.FallOfWicket[i] = row.FallOfWicket[i];

    for (BatsmanStats& batsman : match.GetBatsmen(match.currentInningsIndex))
    {
        const auto card = std::ranges::find(batting.batsmen, batsman.ID, &Match_Batsman_Stats::ID);
        if (card == batting.batsmen.end())
            continue;
        batsman.runScored    = card->runsScored;
        batsman.ballFaced    = card->ballsFaced;
        batsman.fours        = card->fours;
        batsman.sixes        = card->sixes;
        batsman.batStatus    = static_cast<BattingStatus>(card->batStatus);
        batsman.bowledBy     = card->bowledBy;
        // Here bowler and catcher are the same man, so the bowler's ID is entered for both,
        // whatever the card has as catcher.
        batsman.caughtBy     = batsman.batStatus == BattingStatus::kCaughtAndBowled ? card->bowledBy : card->caughtBy;
        batsman.stumpedBy    = card->stumpedBy;
        batsman.battingOrder = card->battingOrder;
        // At exactly fifty runs, the celebration is still to come.
        batsman.celebrationCutScenePlayed = card->runsScored > RunsOfFifty ? card->runsScored / RunsOfFifty : 0;
    }
    for (BowlerStats& bowler : match.GetBowlers(match.currentInningsIndex))
    {
        const auto card = std::ranges::find(bowling.bowlers, bowler.ID, &Match_Bowler_Stats::ID);
        if (card == bowling.bowlers.end())
            continue;
        bowler.ballsBowled    = card->ballsBowled;
        bowler.runsGiven      = card->runsGiven;
        bowler.wicketTaken    = card->wicketsTaken;
        bowler.maidenOver     = card->maidenOvers;
        bowler.lastOverBowled = card->lastOverBowled;
    }
}

// If nobody has this ID, the result is the number of players, which is no valid index. Callers
// that use it as one need an ID that is in the list.
template <class Stats>
int FindPlace(const std::vector<Stats>& players, int id)
{
    return static_cast<int>(std::ranges::find(players, id, &Stats::ID) - players.begin());
}
}

int ChallengeMatchData::GetMaxOversPerBowler(int totalOvers)
{
    return std::ranges::count(UsualLengths, totalOvers) > 0 ? GetOversPerBowler(totalOvers) : 1;
}

int ChallengeMatchData::GetBallsLeft() const
{
    return settings.overs * BallsPerOver - GetCurrentInnings().TeamBallsFaced;
}

// Makes sense only in a chase. One run more than the first total wins: against 150, a side with
// 120 needs 31. At 0 or less the match is already won.
int ChallengeMatchData::GetRunsToWin() const
{
    return innings.front().TotalRuns + 1 - GetCurrentInnings().TotalRuns;
}

// Looks only at the side that bats now and gives null for others. The pointer leads into that
// side's card, so it holds only while the card isn't changed.
const Match_Batsman_Stats* ChallengeMatchData::FindBatsman(int id) const
{
    const std::vector<Match_Batsman_Stats>& batsmen = GetBattingSide().batsmen;
    const auto                              found   = std::ranges::find(batsmen, id, &Match_Batsman_Stats::ID);
    return found == batsmen.end() ? nullptr : &*found;
}

ChallengeMatchData MakeChallengeMatch(const Match_Settings& settings, const std::vector<Match_Batsman_Stats>& batting,
                                      const std::vector<Match_Bowler_Stats>& bowling, std::vector<Match_Innings_Data> innings)
{
    ChallengeMatchData data{ .settings = settings, .innings = std::move(innings) };
    DealToSides(batting, data.user.batsmen, data.opponent.batsmen);
    DealToSides(bowling, data.user.bowlers, data.opponent.bowlers);
    // One star stands for slot 0 and two stars for slot 1, wherever they are in the name. Rows
    // with none or with more than two are passed over, and so are the stars of the side that
    // bowls.
    for (const Match_Batsman_Stats& row : data.GetBattingSide().batsmen)
        if (const int stars = CountStars(row.Name); stars == 1 || stars == 2)
            data.currPlayingBatsmenIDs[static_cast<std::size_t>(stars - 1)] = row.ID;
    // If several names end with a star, the last one counts.
    for (const Match_Bowler_Stats& row : data.GetBowlingSide().bowlers)
        if (row.Name.ends_with('*'))
            data.currBowlerID = row.ID;
    return data;
}

// Missing settings are replaced by default ones, so the result can still be handed to FindFault,
// which explains what is wrong.
ChallengeMatchData LoadChallengeMatch(const ChallengeData& challenge)
{
    return MakeChallengeMatch(
        GameDataReader::GetChallengeMatchSettings(challenge.matchSettingsFileName).value_or(Match_Settings()),
        GameDataReader::GetChallengeBatsmanScorecard(challenge.battingStatsFileName),
        GameDataReader::GetChallengeBowlerScorecard(challenge.bowlingStatsFileName),
        GameDataReader::GetChallengeInningsData(challenge.inningsDataFileName));
}

// Returns the first fault it meets, and the order matters: there has to be an innings before the
// totals can be compared, and players in the middle before the goals are checked, because those
// checks look up the current bowler.
std::string FindFault(const ChallengeData& challenge, const ChallengeMatchData& match, const Squad& user, const Squad& opponent)
{
    // An ID that isn't on the batting card gives false as well, so a slot that no star has filled
    // is refused below.
    const auto isIn = [](const ChallengeMatchData& data, int id) {
        const Match_Batsman_Stats* row = data.FindBatsman(id);
        return row && GetIsAtCrease(static_cast<BattingStatus>(row->batStatus));
    };
    if (match.innings.empty() || match.innings.size() > 2)
        return "it needs a match of one innings a side.";
    if (const int overs = match.settings.overs;
        overs > ChallengeMatchData::MostBowlers * ChallengeMatchData::GetMaxOversPerBowler(overs))
        return fmt::format(
            "nobody can bowl {} overs: in a match of that length each of a side's {} bowlers has only one. Give it "
            "up to {}, or 20 or 50.",
            overs, ChallengeMatchData::MostBowlers, ChallengeMatchData::MostBowlers);
    if (challenge.EntryFees_Energy < 1)
        return "it costs no energy.";
    for (const auto& [side, squad] : { std::pair(&match.user, &user), std::pair(&match.opponent, &opponent) })
        if (const std::string fault = FindFaultInEleven(*side, *squad); !fault.empty())
            return fault;
    // The side that bats now was bowling in the first innings, so the two change places here.
    if (match.GetIsChase())
        if (const std::string fault = FindFaultInCards(match.innings.front(), match.GetBowlingSide(), match.GetBattingSide());
            !fault.empty())
            return "the first innings: " + fault;
    if (const std::string fault = FindFaultInCards(match.GetCurrentInnings(), match.GetBattingSide(), match.GetBowlingSide());
        !fault.empty())
        return fault;
    if (!isIn(match, match.currPlayingBatsmenIDs[0]) || !isIn(match, match.currPlayingBatsmenIDs[1]) || match.currBowlerID == 0)
        return "two batsmen and a bowler should be in the middle, marked with stars.";
    return FindFaultInGoals(challenge, match);
}

MatchSettings MakeMatchSettings(const ChallengeMatchData& data)
{
    MatchSettings settings;
    settings.overs              = data.settings.overs;
    settings.maxOversPerBowler  = ChallengeMatchData::GetMaxOversPerBowler(data.settings.overs);
    settings.location           = "NA";
    settings.stadium            = static_cast<int>(data.settings.stadium);
    settings.stadiumMode        = static_cast<int>(data.settings.stadiumMode);
    settings.pitchType          = data.settings.pitchType;
    // The general difficulty follows that of batting; bowling has its own value below.
    settings.difficulty         = data.settings.battingDifficulty;
    settings.difficulty_batting = data.settings.battingDifficulty;
    settings.difficulty_bowling = data.settings.bowlingDifficulty;
    return settings;
}

MatchSetup MakeMatchSetup(const ChallengeMatchData& data, const Squad& user, const Squad& opponent)
{
    // The eleven get the order of the card, not that of the squad. Players whom the squad doesn't
    // have are left out, and rows after the eleventh player found are ignored.
    const auto getEleven = [](const Side& side, const Squad& squad) {
        Squad eleven;
        for (const Match_Batsman_Stats& row : side.batsmen)
            if (const auto player = std::ranges::find(squad, row.ID, &PlayerDetails::ID);
                player != squad.end() && eleven.size() < PlayersInTeam)
                eleven.push_back(*player);
        return eleven;
    };
    // The settings of the challenge tell who bats in the innings to be played, but the setup needs
    // the side that bats first. In a chase these are opposites: if the user chases, true != true
    // gives false, and the opponents bat first.
    return { .laws                  = { .isTieBroken       = false,
                                        .overs             = data.settings.overs,
                                        .maxOversPerBowler = ChallengeMatchData::GetMaxOversPerBowler(data.settings.overs) },
             .userTeam              = data.settings.UserTeam,
             .opponentTeam          = data.settings.OpponenetTeam,
             .userPlayerDetails     = getEleven(data.user, user),
             .opponentPlayerDetails = getEleven(data.opponent, opponent),
             .isUserBatting         = data.settings.isUserBatting != data.GetIsChase() };
}

void PlaceChallenge(MatchInfo& match, const ChallengeMatchData& data, Random& random)
{
    if (data.GetIsChase())
    {
        // The first innings has to be written before ChangeInnings, because PlaceInnings fills the
        // current one. The sides are swapped, as today's bowling side batted then.
        PlaceInnings(match, data.innings.front(), data.GetBowlingSide(), data.GetBattingSide());
        ChangeInnings(match, false, random);
    }
    PlaceCurrentInnings(match, data);
}

// Besides the scores, sets the reviews, the field and the players in the middle, which matter only
// for the innings that goes on. The share of runs at the end works like this: a bowler with 10
// runs off 8 balls is 2 balls into his over, and (10 * 2 + 7) / 8 gives 3. At the start of an over
// the share is 0.
void PlaceCurrentInnings(MatchInfo& match, const ChallengeMatchData& data)
{
    const Match_Innings_Data& row = data.GetCurrentInnings();
    PlaceInnings(match, row, data.GetBattingSide(), data.GetBowlingSide());
    InningsData& innings          = match.GetInnings();
    innings.iBattingTeamDRSReview = row.iBattingTeamDRSReview;
    innings.iBowllngTeamDRSReview = row.iBowllngTeamDRSReview;
    // Numbers out of range become the nearest valid one. The mode has to come first, because the
    // number of fields to choose from depends on it.
    innings.iFieldingMode         = static_cast<PresetFieldingMode>(std::clamp(row.iFieldingMode, 0, 2));
    innings.iFieldingType         = std::clamp(row.iFieldingType, 0, GetFieldCount(innings.iFieldingMode) - 1);

    const std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);
    // The match holds places in its list of batsmen here, not IDs.
    for (std::size_t slot = 0; slot < 2; ++slot)
        match.batsmenInTheMiddle[slot] = FindPlace(batsmen, data.currPlayingBatsmenIDs[slot]);
    // The next man in is the one after the later of the two: with places 2 and 4 it is 5. This
    // relies on the batsmen standing in the order in which they come in.
    match.currentBattingOrderIndex = std::ranges::max(match.batsmenInTheMiddle) + 1;
    match.isOpenerSelected = match.isBatsmanSelected = true;

    // The bowler of the last over may not bowl this one.
    const std::vector<BowlerStats>& bowlers = match.GetBowlers(match.currentInningsIndex);
    // The number of overs completed: 27 balls give 4, so the bowler whose lastOverBowled is 4 has
    // bowled the last one. That field therefore has to count from 1. In the first over there is no
    // such bowler, and -1 says so.
    const int                       over    = innings.TeamBallsFaced / BallsPerOver;
    const auto                      last    = std::ranges::find(bowlers, over, &BowlerStats::lastOverBowled);
    match.bowlerInTheMiddle                 = over > 0 && last != bowlers.end() ? static_cast<int>(last - bowlers.begin()) : -1;
    BringOnBowler(match, FindPlace(bowlers, data.currBowlerID));
    // His card doesn't tell when he gave his runs, so this over gets its share of them, rounded up. Without them, a few dots would
    // make it a maiden.
    if (BowlerStats* bowler = match.GetCurrentBowler(); bowler && bowler->ballsBowled > 0)
        bowler->runsGivenInAnOver =
            (bowler->runsGiven * (bowler->ballsBowled % BallsPerOver) + bowler->ballsBowled - 1) / bowler->ballsBowled;
}
