/*
 * Turns tiers of short plans into playable match situations and the tables that describe them.
 * BakeChallenges reads the shared tables and goes through the tiers in order. For each plan
 * BakeChallenge checks the input, makes settings and score cards, builds the match from them,
 * describes it, and writes its four tables only if FindFault has no objection. Challenges are
 * numbered from 1 across the tiers, and that number chooses the random seed, file names, ground
 * conditions and displayed day. Inserting a plan therefore changes what follows it.
 */
#include "baker/TableFile.h"
#include "baker/challenges/ScoreCards.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/PresetFieldingMode.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "modes/challenges/ChallengeMatchData.h"

#include <fmt/format.h>
#include <optional>

// Creates the challenges, with the score cards of their matches, from a few lines for each.
namespace
{
// What one of the two batsmen at the wicket has to score. With `runs` at 0 he has no goal, and
// with `balls` at 0 the text names no limit.
struct BatsmanGoal
{
    int runs = 0, balls = 0;
    int has = 0;  // runs before the player takes over; 0: computed
};

struct ChallengePlan
{
    std::string    title, story;
    // `overs` is the length of a whole innings; how much of it is still to be played comes from
    // `balls`.
    int            userTeam = 0, opponentTeam = 0, overs = 0;
    GameDifficulty difficulty  = GameDifficulty::EASY;
    StadiumTags    stadium     = StadiumTags::KV_Stadium_Merrowind;
    // Tells whether the side now batting bats second. It holds for bowling challenges too, where
    // the opponents are then the ones who chase.
    bool           isChase     = true;
    int            start       = 0;   // runs of the side so far; 0: computed
    int            wicketsDown = -1;  // -1: computed

    // `balls` is what is left of the innings. When the player bowls a chasing side, `runs` is what
    // the opponents still need, not a goal of his.
    int         runs = 0, balls = 0, fours = 0, sixes = 0;
    int         wickets         = 0;  // more than 0: the player's side bowls
    // -1 sets no limit, while 0 is a real one: no wicket may fall.
    int         loseAtMost      = -1;
    // A stand is asked for only if its runs are above 0. Its balls may stay 0, and the text then
    // names no limit.
    int         partnershipRuns = 0, partnershipBalls = 0;
    BatsmanGoal player1, player2;
    int         milestone = 0;  // tickets for winning the first time

    // The side isn't stored on its own: a plan that asks for wickets is a bowling challenge,
    // whatever else it holds.
    bool GetIsUserBatting() const { return wickets == 0; }
};

struct TierPlan
{
    std::string                name;
    int                        starsRequired = 0;
    std::vector<ChallengePlan> challenges;
};
}

REFLECT(BatsmanGoal)
{
    FIELD(runs);
    FIELD(balls);
    FIELD(has);
}

REFLECT(ChallengePlan)
{
    // FindLine searches the plan file for the quoted words title and name, so a new name for
    // either field must be changed in those calls too.
    FIELD(title);
    FIELD(story);
    FIELD(userTeam);
    FIELD(opponentTeam);
    FIELD(overs);
    FIELD(difficulty);
    FIELD(stadium);
    FIELD(isChase);
    FIELD(start);
    FIELD(wicketsDown);
    FIELD(runs);
    FIELD(balls);
    FIELD(fours);
    FIELD(sixes);
    FIELD(wickets);
    FIELD(loseAtMost);
    FIELD(partnershipRuns);
    FIELD(partnershipBalls);
    FIELD(player1);
    FIELD(player2);
    FIELD(milestone);
}

REFLECT(TierPlan)
{
    FIELD(name);
    FIELD(starsRequired);
    FIELD(challenges);
}

namespace
{
// The usual runs per over, by the length of the match.
struct Rate
{
    int   overs;
    float runsAnOver;
};
// Must stay sorted by overs, because MakeMatchCards searches it with lower_bound. A length between
// two entries takes the longer one: 15 overs use the 8.6 of 20.
constexpr Rate Rates[]{ { 2, 12 }, { 5, 10.5f }, { 10, 9.5f }, { 20, 8.6f }, { 50, 5.9f } };

constexpr int FieldsForPlayers = 6;  // the first ones are for players, the others are the computer's attacking fields
// Short matches would otherwise need fewer: 2 overs with one for each bowler would give only 2.
constexpr int FewestBowlers    = 5;
constexpr int ReviewsLeft      = 1;
constexpr int MostInTier       = 12;  // the places on the map, ChallengeButtonsView

// Read once and shared by the challenges. BakeChallenges fills it by position, so the order of the
// members counts.
struct Tables
{
    std::vector<TeamInfo>    teams;
    std::vector<StadiumData> grounds;

    ChallengePointsCalcReference points;
};

// Of a challenge's title or a tier's name, by its number: two may have the same by mistake.
int FindLine(Baking& baking, std::string_view key, int number)
{
    const std::string text = baking.ReadText(), mark = fmt::format("\"{}\"", key);
    std::size_t       at = text.find(mark);
    while (--number > 0 && at != text.npos)
        at = text.find(mark, at + 1);
    return static_cast<int>(1 + std::count(text.begin(), text.begin() + std::min(at, text.size()), '\n'));
}

// Sorts the squad so that an index is also a place in the batting order; players with equal
// positions keep their order from the file. An unknown team gives an empty squad, which
// BakeChallenge turns down by its size.
std::vector<PlayerDetails> ReadSquad(Baking& baking, const Tables& tables, int team)
{
    const auto info = std::ranges::find(tables.teams, team, &TeamInfo::m_TeamID);
    if (info == tables.teams.end())
        return {};
    auto squad = ReadRecord<std::vector<PlayerDetails>>(baking, "Data/Squad_new/" + info->m_SquadFileName + ".json");
    std::ranges::stable_sort(squad, {}, &PlayerDetails::ODIBattingPosition);
    return squad;
}

std::vector<PlayerDetails> GetEleven(std::vector<PlayerDetails> squad)
{
    // The minimum keeps resize from filling up a short squad with blank players.
    squad.resize(std::min<std::size_t>(squad.size(), Defines::MAX_PLAYERS_SQUAD));
    return squad;
}

std::string Count(int count, std::string_view one, std::string_view many)
{
    return fmt::format("{} {}", count, count == 1 ? one : many);
}

// Gives texts such as "3 wickets in 12 balls, before they reach the target" or "40 runs off 24
// balls with 3 fours and 1 six". Boundaries aren't mentioned for a bowling side.
std::string DescribeTeamGoal(const ChallengePlan& plan)
{
    if (!plan.GetIsUserBatting())
        return Count(plan.wickets, "wicket", "wickets") + " in " + Count(plan.balls, "ball", "balls") +
               (plan.isChase ? ", before they reach the target" : "");
    std::string words = fmt::format("{} runs off {} balls", plan.runs, plan.balls);
    if (plan.fours > 0)
        words += " with " + Count(plan.fours, "four", "fours");
    if (plan.sixes > 0)
        words += (plan.fours > 0 ? " and " : " with ") + Count(plan.sixes, "six", "sixes");
    return words;
}

// The batsman may have runs already. With two goals, the first wicket of the two ends the challenge while one is open.
std::string DescribeGoal(const std::string& who, const BatsmanGoal& goal, const BatsmanGoal& partners)
{
    // An empty text stands for no goal.
    if (goal.runs == 0)
        return "";
    return fmt::format("{}: {} more runs", who, goal.runs) + (goal.balls > 0 ? fmt::format(" off {} balls", goal.balls) : "") +
           (partners.runs > 0 ? ", before either is out" : "");
}

// Winning with the last ball gives one star, with a tenth of the balls left two, with a third left three. Boundaries and
// wickets in hand make up for balls.
void SetStarPoints(ChallengeData& challenge, const ChallengePointsCalcReference& points)
{
    const int runsTooMany = challenge.teamTarget > 0 ? 2 : 0;  // a winning hit may bring more than is needed

    // The runs left after the demanded boundaries. For 30 runs with 2 fours and 1 six they are 30
    // - 8 - 6 = 16; demanded boundaries worth more than the target give 0.
    const int otherRuns = std::max(challenge.teamTarget - 4 * challenge.teamFours - 6 * challenge.teamSix, 0);
    // Two thirds of the other runs divided by 4 is a sixth of them, hence the 6. The
    // multiplication comes first, so the division loses less than one point.
    const int least     = points.runsMultiplier * challenge.teamTarget + points.foursMultiplier * challenge.teamFours +
                      points.sixesMultiplier * challenge.teamSix +
                      points.foursMultiplier * otherRuns / 6;  // two thirds of the other runs come in fours
    // Half of what the needed runs and boundaries bring. In a bowling challenge without fours or
    // sixes `least` is 0, and only the balls left make a difference.
    challenge.stars_1_Points = least / 2;
    // The added 9, and the 2 below, round the share of the balls up: 24 balls give 3 for two stars
    // and 8 for three.
    challenge.stars_2_Points = least + points.ballsRemainingMultiplier * ((challenge.inBalls + 9) / 10);
    challenge.stars_3_Points =
        least + points.ballsRemainingMultiplier * ((challenge.inBalls + 2) / 3) + points.runsMultiplier * runsTooMany;
}

ChallengeData DescribeChallenge(const ChallengePlan& plan, int number, int tier, const ChallengeMatchData& match,
                                const ChallengePointsCalcReference& points)
{
    ChallengeData     challenge{ .ChallengeNo = number, .Tag = plan.title, .Description = plan.story };
    const std::string file          = fmt::format("Challenge{:02}_", number);
    challenge.matchSettingsFileName = file + "Settings";
    challenge.battingStatsFileName  = file + "Batting";
    challenge.bowlingStatsFileName  = file + "Bowling";
    challenge.inningsDataFileName   = file + "Innings";
    // The days can only be 1, 8, 15 or 22 and the months 1 to 12, so the result exists in any
    // calendar year.
    challenge.dateToDisplay = fmt::format("{:02}/{:02}/{}", 1 + number * 7 % 28, 1 + number * 5 % 12, 2012 + number % 13);

    challenge.teamObjective = DescribeTeamGoal(plan);
    challenge.teamTarget    = plan.GetIsUserBatting() ? plan.runs : 0;  // those of the opponents are no goal
    challenge.wickets       = plan.wickets;
    challenge.inBalls       = plan.balls;
    challenge.teamFours     = plan.fours;
    challenge.teamSix       = plan.sixes;

    challenge.wicketsLoseLimit = plan.loseAtMost;
    if (plan.loseAtMost >= 0)
        challenge.wickets_objective =
            plan.loseAtMost == 0 ? "Lose no wicket" : "Lose " + Count(plan.loseAtMost, "wicket", "wickets") + " at most";

    // MakeMatchCards puts asterisks behind the names of the two batsmen at the wicket. They are
    // marks for the match and must not show up in the goals.
    const auto getName = [&match](std::size_t slot) {
        std::string name = match.FindBatsman(match.currPlayingBatsmenIDs[slot])->Name;
        std::erase(name, '*');
        return name;
    };
    challenge.player1_ID        = match.currPlayingBatsmenIDs[0];
    challenge.player1_Runs      = plan.player1.runs;
    challenge.player1_Balls     = plan.player1.balls;
    // The partner's goal is passed as well, because it decides whether the text warns that neither
    // may get out. The second call swaps the two.
    challenge.player1_objective = DescribeGoal(getName(0), plan.player1, plan.player2);
    challenge.player2_ID        = match.currPlayingBatsmenIDs[1];
    challenge.player2_Runs      = plan.player2.runs;
    challenge.player2_Balls     = plan.player2.balls;
    challenge.player2_objective = DescribeGoal(getName(1), plan.player2, plan.player1);

    challenge.partnershipRuns  = plan.partnershipRuns;
    challenge.partnershipBalls = plan.partnershipBalls;
    if (plan.partnershipRuns > 0)
        challenge.partnership_objective = plan.partnershipBalls == 0 ? fmt::format("A stand of {} runs", plan.partnershipRuns)
                                                                     : fmt::format("A stand of {} runs off {} balls",
                                                                                   plan.partnershipRuns, plan.partnershipBalls);

    // Reads the target, boundaries and balls from the challenge, not from the plan, so it has to
    // come after they are set.
    SetStarPoints(challenge, points);

    // Fees and rewards grow with the tier: the third costs 50 coins and pays 180, 300 or 450 for
    // one, two or three stars.
    challenge.EntryFees_Coins     = 25 * (tier - 1);  // free for new players
    challenge.EntryFees_Energy    = 1;
    challenge.Star_1_Reward_Coins = 60 * tier;
    challenge.Star_2_Reward_Coins = 100 * tier;
    challenge.Star_3_Reward_Coins = 150 * tier;
    challenge.Star_1_Reward_XP    = 20 * tier;
    challenge.Star_2_Reward_XP    = 35 * tier;
    challenge.Star_3_Reward_XP    = 50 * tier;
    challenge.MilestoneRewards    = plan.milestone;

    // The gear of its tier, then the next better one, by the numbers in StoreTransactionHandler.
    constexpr int FirstKit = 200, Kits = 5;
    // Tier 1 gets 200 and then 201. From tier 5 on nothing better is left, so 204 comes first and
    // the one below it, 203, second.
    const int     kit                 = std::min(tier, Kits) - 1;
    challenge.primaryRecommendation   = FirstKit + kit;
    challenge.secondaryRecommendation = FirstKit + (kit + 1 < Kits ? kit + 1 : kit - 1);
    return challenge;
}

// The rows of both sides in one list for each table. Only the first row of a side carries its mark
// in Team, so the rows of a side must stay together and in order.
struct Cards
{
    std::vector<Match_Batsman_Stats> batting;
    std::vector<Match_Bowler_Stats>  bowling;
    std::vector<Match_Innings_Data>  innings;

    void Add(const char* side, std::vector<Match_Batsman_Stats> batsmen)
    {
        // Needs at least one batsman. BakeChallenge sees to that by turning down short squads.
        batsmen.front().Team = side;
        std::ranges::move(batsmen, std::back_inserter(batting));
    }
    void Add(const char* battingSide, const char* fieldingSide, ScoreCards cards)
    {
        Add(battingSide, std::move(cards.batsmen));
        cards.bowlers.front().Team = fieldingSide;
        std::ranges::move(cards.bowlers, std::back_inserter(bowling));
        innings.push_back(cards.total);
    }
};

Cards MakeMatchCards(const ChallengePlan& plan, const std::vector<PlayerDetails>& user,
                     const std::vector<PlayerDetails>& opponent, Random& random)
{
    constexpr const char* User      = "U";
    constexpr const char* Opponent  = "O";
    const bool            isBatting = plan.GetIsUserBatting();
    const char* const     batting   = isBatting ? User : Opponent;
    const char* const     fielding  = isBatting ? Opponent : User;
    const auto&           batsmen   = isBatting ? user : opponent;
    const auto&           fielders  = isBatting ? opponent : user;

    // `balls` are those already bowled: with 20 overs and 24 balls to go they are 120 - 24 = 96.
    const int   allBalls = plan.overs * BallsPerOver, balls = allBalls - plan.balls;
    const Rate* rate      = std::ranges::lower_bound(Rates, plan.overs, {}, &Rate::overs);
    // Matches longer than the last entry find none, and the end of the table can't be read, so
    // they get 8 runs an over.
    const float runsABall = (rate == std::end(Rates) ? 8 : rate->runsAnOver) / BallsPerOver;

    const int bowlers = std::clamp(plan.overs / ChallengeMatchData::GetMaxOversPerBowler(plan.overs), FewestBowlers,
                                   ChallengeMatchData::MostBowlers);

    // Values not given in the plan follow from the balls bowled. After 96 of 120 balls that is 8.6
    // / 6 * 96, cut to 137 runs, for 96 * 5 / 120 = 4 wickets.
    InningsStory now{ .runs    = plan.start > 0 ? plan.start : static_cast<int>(runsABall * static_cast<float>(balls)),
                      .wickets = plan.wicketsDown >= 0 ? plan.wicketsDown : std::max(balls * 5 / allBalls, 1),
                      .balls   = balls,
                      .bowlers = bowlers };
    // One batsman who has been in for a while, and the last one who came in.
    now.inTheMiddle = { now.wickets / 2, now.wickets + 1 };
    now.runsOfThese = { plan.player1.has, plan.player2.has };

    Cards cards;
    if (plan.isChase)
    {
        const int wickets = random.Int(5, 9);
        // The first innings lasts all its balls and ends one run short of what the chasers will
        // have after their goal. At 137 with 40 to get it is 176, so the fortieth run wins.
        cards.Add(fielding, batting,
                  MakeCards({ .runs        = now.runs + plan.runs - 1,
                              .wickets     = wickets,
                              .balls       = allBalls,
                              .inTheMiddle = { wickets, wickets + 1 },
                              .bowlers     = bowlers },
                            fielders, batsmen, random));
    }
    else
        cards.Add(fielding, MakeBlankCard(fielders));

    ScoreCards current = MakeCards(now, batsmen, fielders, random);
    // One asterisk marks the batsman on strike, two mark his partner. The marks go on before Add
    // moves the rows away.
    current.batsmen[static_cast<std::size_t>(now.inTheMiddle[0])].Name += "*";
    current.batsmen[static_cast<std::size_t>(now.inTheMiddle[1])].Name += "**";
    // The search must succeed, because its result is used at once. MakeCards keeps the row of the
    // current bowler even if he hasn't bowled a ball.
    std::ranges::find(current.bowlers, current.bowlerId, &Match_Bowler_Stats::ID)->Name += "*";
    current.total.iBattingTeamDRSReview = current.total.iBowllngTeamDRSReview = ReviewsLeft;
    current.total.iFieldingMode = static_cast<int>(PresetFieldingMode::kFieldingAttacking);
    current.total.iFieldingType = isBatting
                                      ? random.Int(FieldsForPlayers, GetFieldCount(PresetFieldingMode::kFieldingAttacking))
                                      : random.Int(0, FieldsForPlayers);
    cards.Add(batting, fielding, std::move(current));
    return cards;
}

Match_Settings MakeSettings(const ChallengePlan& plan, int number, const Tables& tables)
{
    // Used without a check, so BakeChallenge must have found the ground and at least one pitch
    // type before. The number then goes through the pitch types in turn.
    const auto ground = std::ranges::find(tables.grounds, plan.stadium, &StadiumData::stadiumName);
    return { .overs       = plan.overs,
             .stadium     = plan.stadium,
             .stadiumMode = number % 2 == 0 ? StadiumMode::Night : StadiumMode::Morning,
             .pitchType   = ground->availablePitchType[static_cast<std::size_t>(number) % ground->availablePitchType.size()],
             .battingDifficulty = ToText(plan.difficulty),
             .bowlingDifficulty = ToText(plan.difficulty),
             .UserTeam          = plan.userTeam,
             .OpponenetTeam     = plan.opponentTeam,
             .TossResult        = plan.isChase == plan.GetIsUserBatting() ? Defines::TossResult::kUserWonTheTossAndDecidedToBowl
                                                                          : Defines::TossResult::kUserWonTheTossAndDecidedToBat,
             .isUserBatting     = plan.GetIsUserBatting() };
}

// Empty if the challenge can't be played or won; the reason is reported.
std::optional<ChallengeData> BakeChallenge(Baking& baking, const ChallengePlan& plan, int number, int tier,
                                           const Tables& tables)
{
    // Reports the problem at the line of the challenge's title and gives the empty result, so that
    // a check can return it directly.
    const auto fail = [&](std::string_view problem) {
        baking.Fail(FindLine(baking, "title", number), fmt::format("challenge {}, \"{}\": {}", number, plan.title, problem));
        return std::nullopt;
    };
    // This also rules out 0 overs, by which MakeMatchCards would divide.
    if (plan.balls <= 0 || plan.balls > plan.overs * BallsPerOver)
        return fail(fmt::format("{} overs don't have {} balls left. Correct its overs or balls.", plan.overs, plan.balls));
    if (plan.userTeam == plan.opponentTeam)
        return fail(fmt::format("team {} would play itself. Correct its userTeam or opponentTeam.", plan.userTeam));
    const auto ground = std::ranges::find(tables.grounds, plan.stadium, &StadiumData::stadiumName);
    if (ground == tables.grounds.end() || ground->availablePitchType.empty())
        return fail("its ground is not in StadiumData.json.");
    const std::vector<PlayerDetails> user     = ReadSquad(baking, tables, plan.userTeam),
                                     opponent = ReadSquad(baking, tables, plan.opponentTeam);
    // An unknown team has an empty squad and ends here. With 8 wickets down the batsmen reach
    // place 9, so an eleven has one man left to come in.
    if (user.size() < Defines::MAX_PLAYERS_SQUAD || opponent.size() < Defines::MAX_PLAYERS_SQUAD || plan.wicketsDown > 8)
        return fail("its teams don't exist, or nobody is left to bat.");

    // The number is the only seed, and the draws are shared by the steps of MakeMatchCards.
    // Another draw in between would change the cards after it.
    Random                   random(static_cast<std::uint64_t>(number));
    const Match_Settings     settings  = MakeSettings(plan, number, tables);
    const Cards              cards     = MakeMatchCards(plan, GetEleven(user), GetEleven(opponent), random);
    const ChallengeMatchData match     = MakeChallengeMatch(settings, cards.batting, cards.bowling, cards.innings);
    ChallengeData            challenge = DescribeChallenge(plan, number, tier, match, tables.points);
    challenge.stadiumToDisplay         = ground->stadiumDescription;
    // Comes before the first table is written, so a challenge with a fault leaves none behind. The
    // whole squads are passed here, not just the elevens.
    if (const std::string fault = FindFault(challenge, match, user, opponent); !fault.empty())
        return fail(fault);

    const std::string folder = "Data/ChallengeMatchesData/";
    WriteTable(baking, folder + challenge.matchSettingsFileName, std::vector{ settings });
    WriteTable(baking, folder + challenge.battingStatsFileName, cards.batting);
    WriteTable(baking, folder + challenge.bowlingStatsFileName, cards.bowling);
    WriteTable(baking, folder + challenge.inningsDataFileName, cards.innings);
    return challenge;
}

void BakeChallenges(Baking& baking)
{
    const Tables tables{ ReadRecord<std::vector<TeamInfo>>(baking, "Data/TeamsInfo.json"),
                         ReadRecord<StadiumDataHolder>(baking, "Data/StadiumData.json").stadiumDatas,
                         ReadRecord<ChallengePointsCalcReference>(baking, "Data/ChallengePoints.json") };

    std::vector<ChallengeData> challenges;
    std::vector<TierData>      tiers;
    for (const TierPlan& plan : ReadRecord<std::vector<TierPlan>>(baking))
    {
        // The sizes are read before the new tier is added, hence the + 1. The reference stays
        // valid because `tiers` doesn't grow again until the next round.
        TierData& tier = tiers.emplace_back(TierData{ .tierNum          = static_cast<int>(tiers.size()) + 1,
                                                      .tierDesc         = plan.name,
                                                      .challengeStartNo = static_cast<int>(challenges.size()) + 1,
                                                      .starsRequired    = plan.starsRequired });
        // Starts at the first challenge too many and reports each one from there on.
        for (std::size_t i = MostInTier; i < plan.challenges.size(); ++i)
            baking.Fail(FindLine(baking, "title", tier.challengeStartNo + static_cast<int>(i)),
                        fmt::format("the map has no place for \"{}\": a tier has {} challenges at most. Begin another tier for "
                                    "it after \"{}\".",
                                    plan.challenges[i].title, MostInTier, plan.name));
        for (const ChallengePlan& row : plan.challenges)
        {
            const int number = static_cast<int>(challenges.size()) + 1;
            if (std::ranges::count(challenges, row.title, &ChallengeData::Tag) > 0)
                baking.Fail(
                    FindLine(baking, "title", number),
                    fmt::format("challenge {} has the title \"{}\" of an earlier one. Give it its own.", number, row.title));
            // A failed challenge leaves a blank row. Without it later numbers would slip, and
            // FindLine would point to the wrong titles.
            challenges.push_back(BakeChallenge(baking, row, number, tier.tierNum, tables).value_or(ChallengeData()));
            tier.reward_coins += challenges.back().Star_3_Reward_Coins;
            tier.reward_tickets += challenges.back().MilestoneRewards;
        }
        tier.challengeEndNo = static_cast<int>(challenges.size());
        // An earlier challenge yields three stars at most: a tier that starts with number 13 can
        // ask for 36, and the first tier for none.
        if (3 * (tier.challengeStartNo - 1) < tier.starsRequired)
            baking.Fail(FindLine(baking, "name", tier.tierNum),
                        fmt::format("\"{}\" needs more stars than all challenges before it have.", plan.name));
    }

    WriteTable(baking, "Data/ChallengesData", challenges);
    WriteTable(baking, "Data/TierData", tiers);
}

// Ties the plan file to the function that bakes it; nothing else here calls BakeChallenges.
const Recipe s_Challenges({ .files = "Data/Challenges.json", .bake = &BakeChallenges });
}
