/*
 * Turns one row of the legend's tables into a match that is already half played, and judges how
 * that match ends. MakeScenarioSettings and MakeScenarioSetup derive the overs, laws and teams
 * before the match exists. PlaceScenario then writes the finished first innings, changes the
 * innings and lets PlaceChase write the state in which the player takes over. During play,
 * GetMissingRuns and JudgeScenario compare the running score with the same row, so the row has to
 * be the one from which the match was made; GetIsOfScenario checks that.
 */
#include "modes/legend/LegendScenario.h"

#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "engine/Random.h"
#include "engine/reflection/Type.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Scoring.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr int   PlayersInTeam = std::tuple_size_v<BattingOrder>;
// Technique, timing and aggression of every batsman in the chase, the legend's partners included.
constexpr float LegendRating  = 85;
constexpr int   RunsOfFifty   = 50;

// The fields with which the computer opens, all of them attacking.
constexpr std::array OpeningFields{ 9, 13, 23 };

// The length of the whole chase: the balls bowled before the player takes over plus those left to
// him. With 100 played and 50 to play it is 150.
int GetBallsOfInnings(const LegendaryMatchInfo& scenario)
{
    return scenario.totalBallsPlayedByTeam + scenario.ballsToPlay();
}

// All eleven are copies of the legend. Each gets an id of its own, so that the match can tell them apart.
std::vector<PlayerDetails> MakeLegendsEleven(const LegendaryTeamInfo& team, int legendsPlace)
{
    // Only the first player of the team's list is looked up. If the tables don't have him, the
    // loop below doesn't run and the eleven stays empty.
    const std::vector<PlayerDetails> found = GameDataReader::Instance().GetLegendaryPlayerDetails({ team.playerList.front() });
    std::vector<PlayerDetails>       eleven;
    for (int place = 0; place < PlayersInTeam && !found.empty(); ++place)
    {
        eleven.push_back(found.front());
        // The copy at legendsPlace keeps the id from the table, because GetIsLegendOut looks for
        // the legend by id. The others get elvaneeID * 100 + place, which differs for each place.
        if (place != legendsPlace)
            eleven.back().ID = Defines::elvaneeID * 100 + place;
    }
    return eleven;
}

// A fast bowler, if the side has one.
int ChooseBowler(const std::vector<BowlerStats>& bowlers)
{
    using enum Defines::BowlerType;
    // The index in the list of the first bowler of the fastest type present. The types are the
    // outer loop, so a kFast at the end of the list comes before a kMedium at its start. If none
    // of the four types is there, the first one who can bowl at all is taken.
    const auto canBowl = [](const BowlerStats& bowler) {
        return bowler.bowlingSkill > 0 && bowler.bowlingHand != Defines::BowlerArm::kNone;
    };
    for (const Defines::BowlerType type : { kFast, kFastMedium, kMediumFast, kMedium })
        for (const BowlerStats& bowler : bowlers)
            if (canBowl(bowler) && bowler.type == type)
                return static_cast<int>(&bowler - bowlers.data());
    return static_cast<int>(std::ranges::find_if(bowlers, canBowl) - bowlers.begin());
}

// The opponents have batted all their overs. Their runs and balls are shared evenly among their batsmen; what is left over are
// extras, so that the score adds up.
void PlaceFirstInnings(MatchInfo& match, const LegendaryMatchInfo& scenario)
{
    InningsData& innings     = match.GetInnings();
    innings.TotalRuns        = scenario.opponentScore();
    innings.TeamWickets      = scenario.opponentWickets();
    innings.TeamBallsFaced   = match.laws.overs * BallsPerOver;
    // With 250 runs and eleven batsmen, each gets 250 / 11 = 22 and the remaining 8 become extras:
    // 11 * 22 + 8 = 250.
    innings.Extras           = scenario.opponentScore() % PlayersInTeam;
    innings.isSimulationUsed = true;
    for (BatsmanStats& batsman : match.GetBatsmen(match.currentInningsIndex))
    {
        batsman.runScored = scenario.opponentScore() / PlayersInTeam;
        batsman.ballFaced = innings.TeamBallsFaced / PlayersInTeam;
    }
}

// PlaceChase puts the legend on strike at the start, so not being at the crease can only mean that
// he has been dismissed. If his id isn't among the batsmen, he counts as not out.
bool GetIsLegendOut(const MatchInfo& match)
{
    const std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);
    const auto                       legend  = std::ranges::find(batsmen, Defines::elvaneeID, &BatsmanStats::ID);
    return legend != batsmen.end() && !GetIsAtCrease(legend->batStatus);
}
}

const LegendaryMatchInfo& GetCurrentScenario()
{
    const GameDataReader& tables = GameDataReader::Instance();
    const GameManager*    game   = GameManager::Instance();
    // The ids of the innings start at 1 and the positions in the table at 0. The result refers to
    // the table's own row and isn't a copy.
    const auto*           chosen = game ? tables.GetLegendaryMatchInfo(game->GetMatchKind().legendaryMatchID - 1) : nullptr;
    return chosen ? *chosen : tables.mList_LegendaryMatchInfo.front();
}

MatchSettings MakeScenarioSettings(const LegendaryMatchInfo& scenario)
{
    MatchSettings settings;
    settings.skipIntro          = true;
    settings.overs              = GetBallsOfInnings(scenario) / BallsPerOver;
    settings.maxOversPerBowler  = GetOversPerBowler(settings.overs);
    settings.location           = "NA";
    settings.stadium            = static_cast<int>(scenario.stadiumID);
    settings.difficulty         = ToText(scenario.matchDifficulty);
    settings.difficulty_batting = settings.difficulty_bowling = settings.difficulty;
    return settings;
}

MatchSetup MakeScenarioSetup(const LegendaryMatchInfo& scenario)
{
    const GameDataReader&    tables   = GameDataReader::Instance();
    const LegendaryTeamInfo* own      = tables.GetLegendaryTeamInfo(scenario.playerTeamId);
    const LegendaryTeamInfo* opponent = tables.GetLegendaryTeamInfo(scenario.opponentTeamId);
    const int                balls    = GetBallsOfInnings(scenario);
    MatchSetup setup{ .userTeam = scenario.playerTeamId, .opponentTeam = scenario.opponentTeamId, .isUserBatting = false };
    setup.laws.isTieBroken       = false;
    // Rounded up, so that a started over counts as an over: 45 balls give (45 + 5) / 6 = 8 overs.
    // The exact number of balls is kept in ballsOfChase.
    setup.laws.overs             = (balls + BallsPerOver - 1) / BallsPerOver;
    setup.laws.maxOversPerBowler = GetOversPerBowler(setup.laws.overs);
    setup.laws.isFromTest        = scenario.GetIsTest();
    setup.laws.ballsOfChase      = balls;
    if (own && opponent)
    {
        // The wickets gone are also the legend's place, counted from 0. After three wickets the
        // places 0 to 2 are out and he is at place 3.
        setup.userPlayerDetails     = MakeLegendsEleven(*own, scenario.wicketGone());
        setup.opponentPlayerDetails = tables.GetLegendaryPlayerDetails(opponent->playerList);
    }
    return setup;
}

void PlaceScenario(MatchInfo& match, const LegendaryMatchInfo& scenario, Random& random)
{
    // PlaceFirstInnings and PlaceChase both write to the current innings, so the change has to
    // come between them. In another order the chase would overwrite the score of the opponents.
    PlaceFirstInnings(match, scenario);
    ChangeInnings(match, false, random);
    PlaceChase(match, scenario, random);
}

// Nobody knows the fours and sixes of the time before, so only those of the player are counted.
void PlaceChase(MatchInfo& match, const LegendaryMatchInfo& scenario, Random& random)
{
    // This is the number of batsmen who are out and at the same time the index of the legend. The
    // list of batsmen needs at least out + 2 entries, for him and his partner.
    const int    out       = scenario.wicketGone();
    InningsData& innings   = match.GetInnings();
    innings.TotalRuns      = scenario.matchStartScore();
    innings.TeamWickets    = out;
    innings.TeamBallsFaced = scenario.totalBallsPlayedByTeam;
    innings.iFieldingMode  = PresetFieldingMode::kFieldingAttacking;
    innings.iFieldingType  = OpeningFields[static_cast<std::size_t>(random.Int(0, static_cast<int>(OpeningFields.size())))];

    std::vector<BatsmanStats>& batsmen = match.GetBatsmen(match.currentInningsIndex);
    for (int place = 0; place < static_cast<int>(batsmen.size()); ++place)
    {
        BatsmanStats& batsman    = batsmen[static_cast<std::size_t>(place)];
        batsman.battingOrder     = place;
        batsman.battingTechnique = batsman.battingTiming = batsman.battingAggression = LegendRating;
        // This also keeps the divisions valid: with no wicket gone, no place is below 0 and
        // nothing is divided by zero.
        if (place < out)
        {
            batsman.batStatus = BattingStatus::kBowled;
            batsman.runScored = scenario.matchStartScore() / out;
            batsman.ballFaced = scenario.totalBallsPlayedByTeam / out;
        }
    }

    BatsmanStats& legend                                 = batsmen[static_cast<std::size_t>(out)];
    legend.batStatus                                     = BattingStatus::kOnStrikerEnd;
    legend.runScored                                     = scenario.elvaneStartScore;
    legend.ballFaced                                     = scenario.elvaneStartBall;
    // The fifties that he had already made are entered as celebrated: 134 / 50 = 2.
    legend.celebrationCutScenePlayed                     = scenario.elvaneStartScore / RunsOfFifty;
    batsmen[static_cast<std::size_t>(out + 1)].batStatus = BattingStatus::kOnNonStrikerEnd;

    match.batsmenInTheMiddle       = { out, out + 1 };
    // The places out and out + 1 are in the middle, so the next batsman to come in is at out + 2.
    match.currentBattingOrderIndex = out + 2;
    match.isOpenerSelected         = true;
    match.isBatsmanSelected        = true;

    // The bowler has to be brought on first, since GetCurrentBowler returns him below. He takes
    // over the started over: after 100 balls he has 100 % 6 = 4 behind him.
    BringOnBowler(match, ChooseBowler(match.GetBowlers(match.currentInningsIndex)));
    if (BowlerStats* bowler = match.GetCurrentBowler())
        bowler->ballsBowled = scenario.totalBallsPlayedByTeam % BallsPerOver;
}

bool GetIsOfScenario(const MatchInfo& match, const LegendaryMatchInfo& scenario)
{
    // The teams, the length of the chase and the opponents' score must be equal. The own score
    // only has to reach that of the start, because it grows during play.
    return match.userTeam == scenario.playerTeamId && match.opponentTeam == scenario.opponentTeamId &&
           match.laws.ballsOfChase == GetBallsOfInnings(scenario) &&
           match.inningsData.front().TotalRuns == scenario.opponentScore() &&
           match.GetInnings().TotalRuns >= scenario.matchStartScore();
}

int GetMissingRuns(const MatchInfo& match, const LegendaryMatchInfo& scenario)
{
    // The target counts from the moment of taking over, not from zero. Starting at 143 with a
    // target of 138, the innings needs 281; at 200 runs 81 are missing. Once the target is
    // reached, the result is zero or less.
    return scenario.matchStartScore() + scenario.targetScore() - match.GetInnings().TotalRuns;
}

FinalResult JudgeScenario(const MatchInfo& match, const LegendaryMatchInfo& scenario)
{
    const InningsData& innings = match.GetInnings();
    // The runs are judged before the wickets and balls, so a winning hit off the last ball is a
    // win although no balls are left.
    const int          missing = GetMissingRuns(match, scenario);
    if (missing <= 0)
        return { Verdict::WonByWickets, match.userTeam, GetWicketsOfInnings(match) - innings.TeamWickets };
    // If 281 are needed and the innings ends at 276, 5 are missing and the opponents, who made
    // 280, win by 4.
    if (GetIsLegendOut(match) || innings.TeamWickets >= GetWicketsOfInnings(match) || GetBallsLeft(match) <= 0)
        return { Verdict::WonByRuns, match.opponentTeam, missing - 1 };  // the last of them is the winning run
    // An empty result means that the innings goes on.
    return {};
}
