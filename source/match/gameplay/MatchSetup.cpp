/*
 * Builds a match from the chosen terms and takes it from one innings to the next. GetMatchSetup
 * turns the terms into laws and two elevens, MakeMatch makes a MatchInfo of them, and
 * ChangeInnings and RestartInnings later work on that object. These last three share BeginInnings,
 * which writes the record of the innings, and end with ClearTheMiddle, which needs to know who
 * bats. The figures of the players are kept in two sets, one for the innings 0 and 1 and one for 2
 * and 3.
 */
#include "match/gameplay/MatchSetup.h"

#include "core/context/GameContext.h"
#include "core/defines/Constants.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/ElvaneStarData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Scoring.h"

#include <numeric>

namespace
{
constexpr int ReviewsInAnInnings = Defines::kMaxDRSCountODI;
constexpr int PlayersInATeam     = Defines::MAX_PLAYERS_SQUAD;

// Which fields an innings can begin with. Short ones begin with fields that only the computer sets, if it bowls. In longer ones it
// sets the same attacking fields as a player, and turns to its own from the second over.
struct FieldChoice
{
    int                overs;  // of the match; 0: any other
    PresetFieldingMode mode;
    int                playersTypes;
    int                firstOfComputer;
    int                endOfComputer;
};
// The first row that fits is taken, so the row with 0 overs has to stay last. It catches every
// other length, and the search in BeginInnings relies on finding a row: a match of 20 overs passes
// the first two and ends here.
constexpr FieldChoice FieldChoices[]{
    { 1, PresetFieldingMode::kFieldingDefend, 4, 5, 34 },
    { 2, PresetFieldingMode::kFieldingNormal, 4, 4, 35 },
    { 0, PresetFieldingMode::kFieldingAttacking, 6, 0, 6 },
};

struct NewBallRule
{
    int moreOversADayThan;
    int oversForNewBall;
};

// A shorter Test day has its new ball earlier.
constexpr NewBallRule NewBallRules[]{ { 84, Defines::oversForEveryNewBall }, { 54, 52 }, { 24, 25 } };

int TestNumOfOversInADay(const MatchSettings& settings)
{
    return settings.overs > 0 ? settings.overs : Defines::testNumOfOversInADay;
}

// The rules are tried from the longest day down, and the limit itself doesn't count. A day of 60
// overs is not above 84 but above 54, so the new ball is due after 52; a day of 54 gets it after
// 25, and one of 24 gets 0. In rising order, the last rule would catch the long days too.
int OversForEveryNewBall(const MatchSettings& settings)
{
    for (const NewBallRule& rule : NewBallRules)
        if (TestNumOfOversInADay(settings) > rule.moreOversADayThan)
            return rule.oversForNewBall;
    return 0;
}

MatchLaws GetLaws(const MatchTerms& terms)
{
    const MatchSettings settings = terms.entry.matchSettings.value_or(MatchSettings());
    MatchLaws           laws;
    laws.isTest              = terms.GetIsTest();
    // In a Test these are the overs of a day, otherwise those of an innings, and at least one even
    // if the settings name none.
    laws.overs               = laws.isTest ? TestNumOfOversInADay(settings) : std::max(settings.overs, 1);
    laws.oversForNewBall     = OversForEveryNewBall(settings);
    // A limit in the settings wins; otherwise it follows from laws.overs, which must be set by
    // now.
    laws.maxOversPerBowler   = settings.maxOversPerBowler > 0 ? settings.maxOversPerBowler : GetOversPerBowler(laws.overs);
    laws.isSuperOver         = terms.GetIsMode(Defines::GameMode::SUPER_OVER);
    laws.isTieBroken         = !laws.isTest && !laws.isSuperOver && !terms.GetIsOnline();
    laws.hasStrategicTimeOut = GameDataReader::Instance().GetIsDomestic(terms.kind);
    laws.isOnline            = terms.GetIsOnline();
    return laws;
}

// Squads are registered while the constants of other source files are initialised, in no fixed
// order between files. As a local static, the list exists from the first call on.
std::vector<SquadSource>& GetSquadSources()
{
    static std::vector<SquadSource> sources;
    return sources;
}

// An update may have left a squad that a mode has saved without an eleven: then the whole team may play.
std::vector<PlayerDetails> FindSquad(const MatchTerms& terms, int team, bool isUserTeam)
{
    // The sources are asked in the order in which they registered. One with too few players is
    // passed over, and the next is asked.
    for (const SquadSource& source : GetSquadSources())
        if (std::optional<std::vector<PlayerDetails>> squad = source(terms, team); squad && squad->size() >= PlayersInATeam)
            return std::move(*squad);
    return GameDataReader::Instance().LoadPlayerDetails(team, isUserTeam);
}

// A club that meets a country does without the country's players.
void ReleaseInternationals(std::vector<PlayerDetails>& squad, const TeamInfo* team, const TeamInfo* opponent)
{
    // Only the club gives up players. For the country's own squad, and if either team is unknown,
    // nothing changes.
    if (!team || !opponent || team->m_TeamType != Defines::TeamType::PremierLeague ||
        opponent->m_TeamType != Defines::TeamType::International)
        return;
    const std::vector<PlayerDetails>& country = GameDataReader::Instance().LoadPlayerDetails(*opponent, false);
    std::erase_if(squad, [&country](const PlayerDetails& player) {
        return std::ranges::count(country, player.ID, &PlayerDetails::ID) > 0;
    });
}

// Takes the chosen places first and then fills up in squad order. From a squad of 15, the places
// 0, 3 and 99 give the players 0 and 3; 99 is ignored, and 1, 2 and 4 to 10 follow.
std::vector<PlayerDetails> GetEleven(std::vector<PlayerDetails> squad, const std::vector<int>& places)
{
    std::vector<PlayerDetails> eleven;
    for (const int place : places)
        if (place >= 0 && static_cast<std::size_t>(place) < squad.size() && eleven.size() < PlayersInATeam)
            eleven.push_back(squad[static_cast<std::size_t>(place)]);

    // An old or damaged save may name too few players: the best of the others complete the eleven.
    for (const PlayerDetails& player : squad)
        if (eleven.size() < PlayersInATeam && !std::ranges::count(eleven, player.ID, &PlayerDetails::ID))
            eleven.push_back(player);
    return eleven;
}

// Keeps the order of the eleven, so a player and his figures have the same place in both lists.
template <class Stats>
std::vector<Stats> MakeStats(const std::vector<PlayerDetails>& eleven, Stats (*make)(const PlayerDetails&))
{
    std::vector<Stats> stats;
    for (const PlayerDetails& player : eleven)
        stats.push_back(make(player));
    return stats;
}

// The computer's bowlers come from either side of the wicket. The player chooses it for his own, and online both devices must agree
// on it: those begin over the wicket.
std::vector<BowlerStats> MakeComputersBowlers(const MatchInfo& match, Random& random)
{
    std::vector<BowlerStats> bowlers = MakeStats(match.opponentPlayerDetails, &MakeBowlerStats);
    if (!match.laws.isOnline)
        for (BowlerStats& bowler : bowlers)
            bowler.bowlingSide = random.Int(0, 2) == 0 ? BowlingSide::kRoundTheWicket : BowlingSide::kOverTheWicket;
    return bowlers;
}

// Empty figures for the players of both sides, for two innings.
void BeginFigures(MatchInfo& match, Random& random)
{
    // Both sides get figures for batting and bowling at once, enough for two innings. A call at
    // index 1 would wipe out what was scored in the first innings.
    const bool isFirstPair = match.currentInningsIndex < 2;
    (isFirstPair ? match.userBatsmenStats : match.userBatsmenStats2ndInnings) =
        MakeStats(match.userPlayerDetails, &MakeBatsmanStats);
    (isFirstPair ? match.userBowlerStats : match.userBowlerStats2ndInnings) =
        MakeStats(match.userPlayerDetails, &MakeBowlerStats);
    (isFirstPair ? match.opponentBatsmenStats : match.opponentBatsmenStats2ndInnings) =
        MakeStats(match.opponentPlayerDetails, &MakeBatsmanStats);
    (isFirstPair ? match.opponentBowlerStats : match.opponentBowlerStats2ndInnings) = MakeComputersBowlers(match, random);
}

// Only the animation is renewed, chosen for the bowling type in the saved figures; everything else
// he has bowled stays. In a list that is still empty nobody is found, and nothing happens.
void RefreshAction(std::vector<BowlerStats>& bowlers, const PlayerDetails& player)
{
    const auto bowler = std::ranges::find(bowlers, player.ID, &BowlerStats::ID);
    if (bowler != bowlers.end())
        bowler->bowlingAnimType = GetAvailableBowlerAnimationType(MakeBowlerStats(player).bowlingAnimType, bowler->type);
}

// Works on the innings at the current index, so the index and isSuperOverInProgress have to be up
// to date before the call.
void BeginInnings(MatchInfo& match, int team, Random& random)
{
    InningsData& innings          = match.GetInnings();
    innings                       = {};
    // Has to be written before GetIsUserBatting is asked below: in a new match nothing else says
    // who bats.
    innings.teamId_Batting        = team;
    innings.iBattingTeamDRSReview = match.isSuperOverInProgress ? 0 : ReviewsInAnInnings;
    innings.iBowllngTeamDRSReview = innings.iBattingTeamDRSReview;

    // A super over counts as a match of one over, whatever the laws say, and so gets the defensive
    // field.
    const int          overs  = match.isSuperOverInProgress ? 1 : match.laws.overs;
    const FieldChoice& choice = *std::ranges::find_if(
        FieldChoices, [&](const FieldChoice& candidate) { return candidate.overs == 0 || candidate.overs == overs; });
    innings.iFieldingMode = choice.mode;
    // While the user bats, the computer sets the field, hence its own range.
    innings.iFieldingType = match.GetIsUserBatting() ? random.Int(choice.firstOfComputer, choice.endOfComputer)
                                                     : random.Int(0, choice.playersTypes);
}

// Before the first batsmen and bowler are chosen.
void ClearTheMiddle(MatchInfo& match)
{
    match.batsmenInTheMiddle       = { -1, -1 };
    match.bowlerInTheMiddle        = -1;
    match.previousBowlerID         = -1;
    match.lastSelectedBowlerID     = -1;
    match.currentBattingOrderIndex = 0;
    match.isOpenerSelected         = false;
    match.isBatsmanSelected        = false;
    match.isBowlerSelected         = false;
    match.isFreehit                = false;
    match.currentPartnerShip       = 0;
    match.partnershipCutSceneLevel = 0;

    // The second opener is looked up only after the first has come in. The batting order index was
    // set back above, so the search starts from the top.
    if (!match.GetIsUserBatting() && !match.laws.isOnline)  // online the other player chooses them
        for (int opener = 0; opener < 2; ++opener)
            BringInBatsman(match, GetNextBatsman(match));
}
}

// The result is there so that a constant can be initialised with the call.
bool RegisterSquads(SquadSource source)
{
    GetSquadSources().push_back(std::move(source));
    return true;
}

std::vector<PlayerDetails> GetSquad(const MatchTerms& terms, int team, bool isUserTeam, int opponent)
{
    // The order of the steps decides the places that the menus save: players are released, the
    // rest is sorted, and the guest comes last of all to the front. A change here would make saved
    // places point to other players.
    std::vector<PlayerDetails> squad = FindSquad(terms, team, isUserTeam);
    if (!terms.GetIsOnline())
        ReleaseInternationals(squad, GameContext::Get().GetTeamInfo(team), GameContext::Get().GetTeamInfo(opponent));
    // Stable, so players with the same position keep their order and their places don't change
    // from one call to the next.
    std::ranges::stable_sort(squad, {},
                             terms.GetIsTest() ? &PlayerDetails::TestBattingPosition : &PlayerDetails::ODIBattingPosition);
    // Inserted after sorting, so he is at place 0 whatever his position, and everybody else moves
    // down by one.
    if (isUserTeam && terms.GetIsElvaneAddedToSquad() && GameDataReader::Instance().m_ElvaneData)
        squad.insert(squad.begin(), GameDataReader::Instance().m_ElvaneData->m_StatsData);
    return squad;
}

MatchSetup GetMatchSetup(const MatchTerms& terms)
{
    const GameEntryPrefs& entry = terms.entry;
    const int             user = entry.userTeam, opponent = entry.opponentTeam;
    // Each squad is built with the other team as its opponent, as the chosen places count in the
    // list without the released players.
    return { .laws                  = GetLaws(terms),
             .userTeam              = user,
             .opponentTeam          = opponent,
             .userPlayerDetails     = GetEleven(GetSquad(terms, user, true, opponent), entry.userSelectedSquad),
             .opponentPlayerDetails = GetEleven(GetSquad(terms, opponent, false, user), entry.opponentSelectedSquad),
             .isUserBatting         = entry.isUserBatting };
}

void RefreshPlayers(MatchInfo& match, const MatchTerms& terms)
{
    for (const bool isUsers : { true, false })
    {
        // No opponent is passed, so places may differ from those at the start of the match. That
        // does no harm, since players are matched by ID.
        const std::vector<PlayerDetails> squad = GetSquad(terms, isUsers ? match.userTeam : match.opponentTeam, isUsers);
        for (PlayerDetails& player : isUsers ? match.userPlayerDetails : match.opponentPlayerDetails)
            if (const auto fresh = std::ranges::find(squad, player.ID, &PlayerDetails::ID); fresh != squad.end())
            {
                // The record is replaced at its place in the eleven, so the batting orders, which
                // hold places, stay valid.
                player = *fresh;
                RefreshAction(isUsers ? match.userBowlerStats : match.opponentBowlerStats, player);
                RefreshAction(isUsers ? match.userBowlerStats2ndInnings : match.opponentBowlerStats2ndInnings, player);
            }
    }
}

MatchInfo MakeMatch(MatchSetup setup, Random& random)
{
    MatchInfo match;
    match.laws                  = setup.laws;
    match.userTeam              = setup.userTeam;
    match.opponentTeam          = setup.opponentTeam;
    match.userPlayerDetails     = std::move(setup.userPlayerDetails);
    match.opponentPlayerDetails = std::move(setup.opponentPlayerDetails);
    // Everybody bats at his place in the eleven at first: 0, 1, 2 and so on.
    for (BattingOrder* order :
         { &match.userteamBattingOrder, &match.userteamBattingOrder2ndInnings, &match.opponentteamBattingOrder })
        std::iota(order->begin(), order->end(), 0);

    // From here the order counts: BeginInnings reads the laws, BeginFigures the elevens, and
    // ClearTheMiddle may already bring in batsmen.
    BeginInnings(match, setup.isUserBatting ? match.userTeam : match.opponentTeam, random);
    BeginFigures(match, random);
    ClearTheMiddle(match);
    return match;
}

void ChangeInnings(MatchInfo& match, bool isFollowOn, Random& random)
{
    // After a tie, the side that batted last opens the super over.
    const bool isTied           = !match.laws.isTest && match.currentInningsIndex == 1;
    // Normally the sides swap: if the user bats, true == false gives the other side. After a
    // follow-on or a tie, true == true keeps him in, and false == true keeps the computer in. It
    // is worked out before the index moves, while the match still knows who batted last.
    const bool isUserNext       = match.GetIsUserBatting() == (isFollowOn || isTied);
    // Stays set for the second innings of the super over, where isTied is false again. Scores
    // aren't compared here: any limited-overs match that goes on from index 1 is taken as tied.
    match.isSuperOverInProgress = match.isSuperOverInProgress || isTied;
    if (match.laws.isTest && match.GetIsSessionOver(FewestBallsForInnings))
        match.changeSession();

    ++match.currentInningsIndex;
    BeginInnings(match, isUserNext ? match.userTeam : match.opponentTeam, random);
    // Index 1 and index 3 use the figures made for their pair, so only the third innings needs new
    // ones.
    if (match.currentInningsIndex == 2)
        BeginFigures(match, random);
    ClearTheMiddle(match);
}

void RestartInnings(MatchInfo& match, Random& random)
{
    const int     current = match.currentInningsIndex;
    BattingOrder& order   = match.GetBattingOrder(current);
    std::iota(order.begin(), order.end(), 0);
    // Only the batsmen of this side and the bowlers of the other start afresh. The remaining
    // figures of the pair belong to the other innings.
    match.GetBatsmen(current) = MakeStats(match.GetBattingEleven(current), &MakeBatsmanStats);
    match.GetBowlers(current) = match.GetIsUserBatting() ? MakeComputersBowlers(match, random)
                                                         : MakeStats(match.GetFieldingEleven(current), &MakeBowlerStats);
    // The team is copied into the parameter before BeginInnings empties the record it comes from.
    // The checks below need the emptied record, so that this innings no longer counts in them.
    BeginInnings(match, match.GetInnings().teamId_Batting, random);
    // If the rest was played by hand, the whole reward is due again.
    if (std::ranges::none_of(match.inningsData, &InningsData::isSimulationUsed))
        match.numOfAutoplayDone = 0;
    if (match.laws.isTest)  // the session gets back the overs of this innings
    {
        // The count can only go down. With 30 overs in a session and 70 bowled in the earlier
        // innings, it is at most 2, and the last change is put at 60 overs, in balls. At least 1
        // is used as divisor, against a division by zero.
        match.sessionCount =
            std::min(match.sessionCount, match.getTotalOversBowled() / std::max(match.laws.GetOversInASession(), 1));
        match.ballsAtSessionChanged = match.sessionCount * match.laws.GetOversInASession() * BallsPerOver;
    }
    // Comes last, as the computer's openers are taken from the order and figures renewed above.
    ClearTheMiddle(match);
}
