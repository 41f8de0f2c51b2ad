/*
 * Checks which states of a match a game accepts from outside, and how it reads them. The tests
 * start from the same small match, change a copy and hold it against the unchanged one, either
 * directly with GetIsWithinABall or by way of ToTable and ReadSnapshot. A snapshot with impossible
 * figures is refused as a whole, by an empty result. The last argument of ReadSnapshot says
 * whether the two sides are to be exchanged.
 */
#include "online/match/MatchSnapshot.h"
#include "match/bowling/BowlerCandidates.h"
#include "tests/match/gameplay/SmallMatch.h"

#include <gtest/gtest.h>

namespace
{
// After three balls. The elevens' skills are 70.
MatchInfo MakeOwnMatch()
{
    MatchInfo match    = MakeSmallMatch({ .BattingTiming = 70, .BowlingSkill = 70 });
    match.userTeam     = 1;
    match.opponentTeam = 2;
    for (int ball = 0; ball < 3; ++ball)
        ScoreBall(match, { .isHit = true, .runs = 1 });
    return match;
}
}

// A changed game could otherwise decide the match by the card that it sends.
TEST(MatchSnapshot, CorrectsNoMoreThanTheLastBall)
{
    struct Case
    {
        const char*                     what;
        std::function<void(MatchInfo&)> change;
        bool                            isWithin;
    };
    // One more ball is within reach, two are not. The other refused cards leave the number of
    // balls alone and change something that a single ball can't bring about, such as 400 runs or
    // nine batsmen out.
    const Case cases[]{
        { "a six more", [](MatchInfo& card) { ScoreBall(card, { .isHit = true, .runs = 6 }); }, true },
        { "a wicket more",
          [](MatchInfo& card) {
              // The next batsman comes in as well, as he would after a real wicket. Place 2 is the
              // third in the order, behind the two who opened.
              ScoreBall(card, { .outEvent = BattingStatus::kBowled });
              BringInBatsman(card, 2);
          },
          true },
        { "two balls more", [](MatchInfo& card) { ScoreBall(card, {}), ScoreBall(card, {}); }, false },
        { "four hundred runs", [](MatchInfo& card) { card.GetInnings().TotalRuns       = 400; }, false },
        { "the last two are in", [](MatchInfo& card) { card.batsmenInTheMiddle         = { 9, 10 }; }, false },
        { "nobody is left to bat", [](MatchInfo& card) { card.currentBattingOrderIndex = 11; }, false },
        { "the best bowler has used up his overs", [](MatchInfo& card) { card.GetBowlers(0)[5].ballsBowled = 24; }, false },
        { "the others are out",
          [](MatchInfo& card) {
              // Places 2 to 10 are nine batsmen, which leaves the two who opened.
              for (std::size_t batsman = 2; batsman < 11; ++batsman)
                  card.GetBatsmen(0)[batsman].batStatus = BattingStatus::kBowled;
          },
          false },
    };
    const MatchInfo own = MakeOwnMatch();
    for (const Case& c : cases)
    {
        // A fresh copy for each case, or the changes would add up and a later case could be
        // refused for an earlier one's sake.
        MatchInfo card = own;
        c.change(card);
        EXPECT_EQ(GetIsWithinABall(card, own), c.isWithin) << c.what;
    }
}

// A card whose skills are 0 is accepted, but the book that comes out has the 70 of the own match,
// so the zeros don't reach play.
TEST(MatchSnapshot, LeavesThePlayersTheirSkills)
{
    const MatchInfo own  = MakeOwnMatch();
    MatchInfo       card = own;
    for (int player = 0; player < 11; ++player)
        card.userBatsmenStats[player].battingTiming = card.opponentBowlerStats[player].bowlingSkill = 0;
    const auto taken = ReadSnapshot(ToTable({ .book = card }), own, false);
    ASSERT_TRUE(taken);
    EXPECT_EQ(taken->book.userBatsmenStats[4].battingTiming, 70);
    EXPECT_EQ(taken->book.opponentBowlerStats[4].bowlingSkill, 70);
}

// A player who comes back before the first ball, and a spectator, read on the outfield who has won it.
TEST(MatchSnapshot, TellsEachSideWhoHasWonTheToss)
{
    using enum Defines::TossResult;
    const MatchInfo       own  = MakeOwnMatch();
    // The same table is read twice. Without an exchange the toss stays as it was sent; with it,
    // the user's toss becomes the opponent's, while the decision to bowl remains.
    const Protocol::Table data = ToTable({ .book = own, .toss = kUserWonTheTossAndDecidedToBowl });
    EXPECT_EQ(ReadSnapshot(data, own, false).value().toss, kUserWonTheTossAndDecidedToBowl);
    EXPECT_EQ(ReadSnapshot(data, own, true).value().toss, kOpponentWonTheTossAndDecidedToBowl);
}

// They go into the career of the player who comes back.
TEST(MatchSnapshot, BringsNoFiguresThatNobodyCouldReach)
{
    const MatchInfo own = MakeOwnMatch();
    // One figure far too high, though it still fits into an int, and one below zero. Both must
    // lead to a refusal, not to a figure that is cut to size.
    for (const int runs : { 2'000'000'000, -50 })
    {
        MatchInfo card                         = own;
        card.opponentBatsmenStats[4].runScored = runs;
        EXPECT_FALSE(ReadSnapshot(ToTable({ .book = card }), own, true)) << runs;
    }
    // The unchanged card is read, so the refusals above were due to the runs.
    EXPECT_TRUE(ReadSnapshot(ToTable({ .book = own }), own, true));
}

// An opponent's changed game ended that of a player who came back, or let it stand still, and won.
TEST(MatchSnapshot, BringsNothingOverWhichPlayStumbles)
{
    // Plain function pointers can be compared, which lets the failure message find the place of
    // the forgery in the array.
    constexpr void (*Forgeries[])(MatchInfo&) = {
        [](MatchInfo& card) { card.GetInnings().TeamBallsFaced             = -7; },
        [](MatchInfo& card) { card.GetInnings().TeamBallsFaced = 2'000'000'000; },
        [](MatchInfo& card) { card.opponentBowlerStats[10].bowlingAnimType = static_cast<Defines::BowlingAnimType>(99); },
    };
    const MatchInfo own = MakeOwnMatch();
    for (const auto forge : Forgeries)
    {
        MatchInfo card = own;
        forge(card);
        EXPECT_FALSE(ReadSnapshot(ToTable({ .book = card }), own, true)) << std::ranges::find(Forgeries, forge) - Forgeries;
    }
}

// A side of few bowlers needs more than one helper.
TEST(MatchSnapshot, KeepsTheChoiceOfTheNextHelperTheSameForWhoComesBack)
{
    const MatchInfo own    = MakeOwnMatch();
    MatchInfo       stayed = own;
    // Brings on the first candidate whom nothing speaks against and returns his place, or -1 if
    // there is none. EnsureBowlerToChoose has to run before the candidates are listed.
    const auto      bowl   = [](MatchInfo& match) {
        EnsureBowlerToChoose(match);
        const auto candidates = GetBowlerCandidates(match);
        const auto helper     = std::ranges::find(candidates, BowlerCandidate::Refusal::None, &BowlerCandidate::refusal);
        if (helper == candidates.end())
            return -1;
        BringOnBowler(match, helper->place);
        // His overs are used up at once, so the next call has to choose somebody else.
        match.GetCurrentBowler()->ballsBowled = match.laws.maxOversPerBowler * BallsPerOver;
        return helper->place;
    };
    const int first = bowl(stayed);
    // Taken between the two choices: both games then choose their second helper from the same
    // state, and must agree.
    auto      back  = ReadSnapshot(ToTable({ .book = stayed }), own, false);
    ASSERT_TRUE(back);

    const int second = bowl(stayed);
    EXPECT_NE(second, first);
    EXPECT_EQ(bowl(back->book), second);
}
