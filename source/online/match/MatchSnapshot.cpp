/*
 * Packs a running match into a message table and reads it back on a device that has to continue
 * it. ReadSnapshot refuses what it can't use, turns a match from the other side round, puts the
 * receiver's own laws, elevens and skills in place of the sent ones, and checks the figures last.
 * The session's texts have keys of their own and can travel in the same table. GetIsWithinABall is
 * separate from this path and compares two score cards.
 */
#include "online/match/MatchSnapshot.h"

#include "engine/reflection/Json.h"
#include "match/gameplay/MatchSave.h"
#include "online/wire/MLEventCodes.h"
#include "online/wire/RecordWire.h"
#include "setup/prematch/Toss.h"

using namespace MLEventCodes;
using Protocol::Table;

namespace
{
// AddSession adds to a table that may already hold a snapshot, so no two of these ten keys may
// share a parameter.
constexpr const char *BookKey = Params[0], *LuckKey = Params[1], *BallsKey = Params[2], *LastEventKey = Params[3];

constexpr const char *OwnTeamKey = Params[4], *OtherTeamKey = Params[5], *TermsKey = Params[6], *MasterKey = Params[7];

constexpr const char *LastEventsKey = Params[8], *TossKey = Params[9];

constexpr int MostBalls = 10'000;

// Both devices use the same two ids for user and opponent, so the ids stay and the figures stored
// by side change places. The elevens are left out, because ReadSnapshot overwrites them
// afterwards.
void ExchangeSides(MatchInfo& match)
{
    std::swap(match.userBatsmenStats, match.opponentBatsmenStats);
    std::swap(match.userBatsmenStats2ndInnings, match.opponentBatsmenStats2ndInnings);
    std::swap(match.userBowlerStats, match.opponentBowlerStats);
    std::swap(match.userBowlerStats2ndInnings, match.opponentBowlerStats2ndInnings);
    std::swap(match.userteamBattingOrder, match.opponentteamBattingOrder);
    // An innings of the sender's user team is one of the opponent here. A negative id names no
    // team and must stay, or it would turn into the user's.
    for (InningsData& innings : match.inningsData)
        if (innings.teamId_Batting >= 0)
            innings.teamId_Batting = innings.teamId_Batting == match.userTeam ? match.opponentTeam : match.userTeam;
}

// The players' names and skills are those of the elevens that both devices have, whatever the sender says.
void TakeSkills(std::vector<BatsmanStats>& batsmen, std::vector<BowlerStats>& bowlers, const std::vector<PlayerDetails>& eleven)
{
    for (std::size_t i = 0; i < std::min(batsmen.size(), eleven.size()); ++i)
    {
        const BatsmanStats known     = MakeBatsmanStats(eleven[i]);
        batsmen[i].name              = known.name;
        batsmen[i].battingTechnique  = known.battingTechnique;
        batsmen[i].battingTiming     = known.battingTiming;
        batsmen[i].battingAggression = known.battingAggression;
    }
    for (std::size_t i = 0; i < std::min(bowlers.size(), eleven.size()); ++i)
    {
        const BowlerStats known    = MakeBowlerStats(eleven[i]);
        bowlers[i].name            = known.name;
        bowlers[i].bowlingSkill    = known.bowlingSkill;
        bowlers[i].bowlingMovement = known.bowlingMovement;
    }
}

template <class Player>
bool GetIsWithin(const std::vector<Player>& players, std::initializer_list<int Player::*> figures, std::int64_t most)
{
    return std::ranges::all_of(figures, [&](int Player::* figure) {
        std::int64_t sum = 0;
        for (const Player& player : players)
            sum += player.*figure;
        // The sum alone isn't enough: 500 and -400 runs would add up to a plausible 100. It has 64
        // bits, so large numbers from the sender don't overflow it.
        return sum <= most && std::ranges::all_of(players, [figure](const Player& player) { return player.*figure >= 0; });
    });
}

// The figures of this player's side also count for his career, so the sender can't make up any. Real ones stay far below this, even
// with many no-balls.
bool GetArePossible(const MatchInfo& match)
{
    // With six balls in an over, a match of 5 overs allows 5 * 6 * 20 = 600 for each figure in
    // each list.
    constexpr int      MostPerBall = 20;
    const std::int64_t most        = std::int64_t{ match.laws.overs } * BallsPerOver * MostPerBall;
    const auto         areBatsmen  = [most](const std::vector<BatsmanStats>& batsmen) {
        return GetIsWithin(batsmen, { &BatsmanStats::runScored, &BatsmanStats::ballFaced }, most);
    };
    const auto areBowlers = [most](const std::vector<BowlerStats>& bowlers) {
        return GetIsWithin(bowlers, { &BowlerStats::runsGiven, &BowlerStats::ballsBowled, &BowlerStats::wicketTaken }, most);
    };
    // The user's lists belong to this device's side only after ExchangeSides, so this check must
    // come later.
    return areBatsmen(match.userBatsmenStats) && areBatsmen(match.userBatsmenStats2ndInnings) &&
           areBowlers(match.userBowlerStats) && areBowlers(match.userBowlerStats2ndInnings);
}

// One ball can get a batsman out and bring in another, and it counts for one bowler.
bool GetArePlayersNear(const MatchInfo& card, const MatchInfo& own)
{
    constexpr int MostChanges = 3;  // the batsman who is out, the new one, and the other, who may have changed ends

    const int  innings       = own.currentInningsIndex;
    int        changes       = 0;
    // The count runs on through the whole list: three batsmen with another status pass, and a
    // fourth makes it 4 and ends the comparison.
    const auto isSameBatsman = [&changes](const BatsmanStats& theirs, const BatsmanStats& ours) {
        return theirs.batStatus == ours.batStatus || ++changes <= MostChanges;
    };
    const auto isSameBowler = [](const BowlerStats& theirs, const BowlerStats& ours) {
        return std::abs(theirs.ballsBowled - ours.ballsBowled) <= 1;
    };
    // At least one batsman in the middle must be on both cards, since one ball doesn't replace
    // both. Lists of different lengths are never equal and so fail too.
    return std::abs(card.currentBattingOrderIndex - own.currentBattingOrderIndex) <= 1 &&
           std::ranges::find_first_of(card.batsmenInTheMiddle, own.batsmenInTheMiddle) != card.batsmenInTheMiddle.end() &&
           std::ranges::equal(card.GetBatsmen(innings), own.GetBatsmen(innings), isSameBatsman) &&
           std::ranges::equal(card.GetBowlers(innings), own.GetBowlers(innings), isSameBowler);
}
}

// The elevens are cleared in a copy, so the snapshot itself keeps them. ReadSnapshot fills them in
// from the receiver's own match.
Table ToTable(const MatchSnapshot& snapshot)
{
    InGameDataPrefs book = snapshot.book;
    book.userPlayerDetails.clear();
    book.opponentPlayerDetails.clear();
    return { { BookKey, WriteJson(book, JsonLayout::Values) },
             { LuckKey, WriteJson(snapshot.luck, JsonLayout::Values) },
             { BallsKey, snapshot.ballsBegun },
             { LastEventKey, snapshot.lastEvent },
             { LastEventsKey, snapshot.lastEvents },
             { TossKey, static_cast<std::int32_t>(snapshot.toss) } };
}

void AddSession(Table& data, const MLUserData& session)
{
    data.Set(OwnTeamKey, session.userDataModel);
    data.Set(OtherTeamKey, session.opponentDataModel);
    data.Set(TermsKey, session.matchSettings);
    data.Set(MasterKey, session.isMaster);
}

MLUserData ReadSession(const Table& data, bool isFromOtherSide)
{
    MLUserData session{ .userDataModel     = data.Get<std::string>(OwnTeamKey),
                        .opponentDataModel = data.Get<std::string>(OtherTeamKey),
                        .matchSettings     = data.Get<std::string>(TermsKey),
                        .isMaster          = data.Get<bool>(MasterKey) };
    // The sender's own team is the receiver's opponent, and only one of the two sides is the
    // master.
    if (isFromOtherSide)
    {
        std::swap(session.userDataModel, session.opponentDataModel);
        session.isMaster = !session.isMaster;
    }
    return session;
}

std::optional<MatchSnapshot> ReadSnapshot(const Table& data, const MatchInfo& own, bool isFromOtherSide)
{
    const std::string*              text = data.Find<std::string>(BookKey);
    const std::optional<RoleValues> luck = RecordWire::ReadLuck(data, LuckKey);
    const int                       ball = data.Get<std::int32_t>(BallsKey, -1);
    InGameDataPrefs                 book;
    if (!text || !luck || ball < 0 || ball > MostBalls || !ReadJson(*text, book).empty())
        return {};

    MatchSnapshot snapshot{ MatchInfo(std::move(book)),
                            *luck,
                            ball,
                            data.Get<std::int32_t>(LastEventKey),
                            data.Get<Table>(LastEventsKey),
                            static_cast<Defines::TossResult>(data.Get<std::int32_t>(TossKey)) };
    MatchInfo&    match = snapshot.book;
    // The ids name the sides as each device sees them, so they must agree even in a match from the
    // other side. ExchangeSides relies on this when it flips the batting team.
    if (match.userTeam != own.userTeam || match.opponentTeam != own.opponentTeam || match.laws.overs != own.laws.overs)
        return {};
    if (isFromOtherSide)
    {
        ExchangeSides(match);
        snapshot.toss = ChangeTossResultForOpponent(snapshot.toss);
    }
    // This has to come before the checks, because GetArePossible takes its limit from these laws.
    match.laws                  = own.laws;
    match.userPlayerDetails     = own.userPlayerDetails;
    match.opponentPlayerDetails = own.opponentPlayerDetails;
    // The sides are already turned, so the user's figures meet the user's eleven. Before the
    // exchange they would get the other side's skills.
    TakeSkills(match.userBatsmenStats, match.userBowlerStats, own.userPlayerDetails);
    TakeSkills(match.userBatsmenStats2ndInnings, match.userBowlerStats2ndInnings, own.userPlayerDetails);
    TakeSkills(match.opponentBatsmenStats, match.opponentBowlerStats, own.opponentPlayerDetails);
    TakeSkills(match.opponentBatsmenStats2ndInnings, match.opponentBowlerStats2ndInnings, own.opponentPlayerDetails);
    // The figures are judged in their final form, and one failed check discards the whole
    // snapshot.
    return GetIsPlayable(match) && RecordWire::GetAreNamed(match) && GetArePossible(match) ? std::optional(std::move(snapshot))
                                                                                           : std::nullopt;
}

bool GetIsWithinABall(const MatchInfo& card, const MatchInfo& own)
{
    constexpr int MostRuns = 8;  // seven, and one for a wide or a no-ball

    if (card.currentInningsIndex != own.currentInningsIndex || card.isSuperOverInProgress != own.isSuperOverInProgress ||
        WriteJson(card.rain) != WriteJson(own.rain) || !GetArePlayersNear(card, own))
        return false;
    for (std::size_t innings = 0; innings < own.inningsData.size(); ++innings)
    {
        const InningsData &theirs = card.inningsData[innings], &ours = own.inningsData[innings];
        // Only the innings in play may differ. cmp_equal compares the signed and the unsigned
        // index by value, so a negative one matches no innings.
        const bool         isNow  = std::cmp_equal(innings, own.currentInningsIndex);
        // In the current innings, 120 runs against 128 are near enough and 129 aren't; in another
        // innings, 120 matches only 120. With 64 bits the difference of two counts can't overflow.
        const auto         isNear = [isNow](std::int64_t count, std::int64_t other, int most) {
            return std::abs(count - other) <= (isNow ? most : 0);
        };
        if (theirs.teamId_Batting != ours.teamId_Batting || theirs.isDeclared != ours.isDeclared ||
            !isNear(theirs.TotalRuns, ours.TotalRuns, MostRuns) || !isNear(theirs.TeamWickets, ours.TeamWickets, 1) ||
            !isNear(theirs.TeamBallsFaced, ours.TeamBallsFaced, 1))
            return false;
    }
    return true;
}
