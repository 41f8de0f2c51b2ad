/*
 * Checks how an eleven is picked from a squad, changed by hand or by the guest star, and judged by
 * FindBrokenRule. The first two tests go through the game's real teams and compare the lineup with
 * the players that GetMatchSetup fields; the others use a small made-up squad whose places and ids
 * are known, so whole elevens can be written out. A lineup's eleven holds places in its squad,
 * whereas GetElevenIds gives player ids, and the expected values follow whichever of the two is
 * compared.
 */
#include "setup/squads/Lineup.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/defines/MatchDefines.h"
#include "core/defines/PlayerDefines.h"
#include "data/tables/ElvaneStarData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/TeamInfo.h"
#include "match/gameplay/MatchSetup.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>
#include <set>

namespace
{
using Category = Defines::PlayerCategory;

// Places 0 to 4 bat, 5 keeps, 6 to 10 bowl; then a spare batsman, bowler and keeper. Place 3 is the weakest batsman.
Lineup MakeSampleLineup()
{
    constexpr Category Categories[] = { Category::kBatsman, Category::kBatsman, Category::kBatsman, Category::kBatsman,
                                        Category::kBatsman, Category::kWK,      Category::kBowler,  Category::kBowler,
                                        Category::kBowler,  Category::kBowler,  Category::kBowler,  Category::kBatsman,
                                        Category::kBowler,  Category::kWK };
    Lineup             lineup;
    for (const Category role : Categories)
    {
        // Taken before the player is added, so ids follow places: place 0 has id 100 and the spare
        // keeper at place 13 has id 113.
        const int place = static_cast<int>(lineup.squad.size());
        lineup.squad.push_back(
            { .ID               = 100 + place,
              .Nationality      = Defines::Nationality::India,
              .PlayerCategory   = role,
              .BattingTechnique = place == 3 ? 50 : 80,
              .BowlingType      = role == Category::kBowler ? Defines::BowlerType::kLegSpin : Defines::BowlerType::kNone,
              .KeepingSkill     = role == Category::kWK ? 80 : 0 });
    }
    // Yields places 0 to 10 in order, the starting point that the tests for swaps and the guest
    // star rely on.
    PickDefaultEleven(lineup, {});
    return lineup;
}
}

TEST(Lineup, EveryTeamsDefaultElevenMayPlayInEveryFormat)
{
    // Not used by name again, but kept for the length of the test while its manager is in use.
    const TestGame running;
    GameManager&   game = TestGame::GetManager();
    ASSERT_FALSE(game.GetTeams().empty());

    for (const TeamInfo& team : game.GetTeams())
        for (const std::string format : { "limited overs", "Test", "super over" })
            for (const bool hasGuest : { false, true })
            {
                if (format == "Test" && !team.isTestEligible())
                    continue;
                SCOPED_TRACE(team.m_DisplayName + ", " + format + (hasGuest ? ", with the guest star" : ""));
                // A super over has no match type of its own here; it differs from limited overs
                // only in the rules built below.
                game.SetMatchType(format == "Test" ? Defines::MatchType::TEST_MATCH : Defines::MatchType::NORMAL);
                // Type and entry come first because GetSquad is given the match terms. The team
                // plays against itself, as only the user's side is looked at.
                game.SetMatchEntry({ .userTeam = team.m_TeamID, .opponentTeam = team.m_TeamID });
                const ElevenRules rules{ .isSuperOver = format == "super over" };

                Lineup lineup{ .team = team.m_TeamID, .squad = GetSquad(game.GetMatchTerms(), team.m_TeamID, true) };
                PickDefaultEleven(lineup, rules);
                if (hasGuest)
                    AddGuestStar(lineup, GameDataReader::Instance().m_ElvaneData->m_StatsData);
                EXPECT_EQ(FindBrokenRule(lineup, rules), std::nullopt);

                // The match fields the players that the screen showed, each once.
                game.SetMatchEntry({ .userTeam             = team.m_TeamID,
                                     .opponentTeam         = team.m_TeamID,
                                     .userSelectedSquad    = GetPlayingOrder(lineup),
                                     .isElvaneAddedToSquad = hasGuest });
                std::vector<int> playing;
                for (const PlayerDetails& player : GetMatchSetup(game.GetMatchTerms()).userPlayerDetails)
                    playing.push_back(player.ID);
                // Eleven different ids are wanted in each format, so a guest star who was fielded
                // twice, or in addition to eleven others, shows up here.
                EXPECT_EQ(std::set(playing.begin(), playing.end()).size(), 11u);
                // If the lineup names fewer than eleven players, only the first ones are compared;
                // they must be the same and in the same order.
                playing.resize(lineup.eleven.size());
                EXPECT_EQ(playing, lineup.GetElevenIds());
            }
}

TEST(Lineup, NobodyPlaysForHisClubAgainstHisCountry)
{
    const TestGame running;
    GameManager&   game = TestGame::GetManager();
    for (const TeamInfo& country : game.GetTeams())
        for (const TeamInfo& club : game.GetTeams())
        {
            if (country.m_TeamType != Defines::TeamType::International || club.m_TeamType != Defines::TeamType::PremierLeague)
                continue;
            SCOPED_TRACE(club.m_DisplayName + " against " + country.m_DisplayName);
            // The country is passed along as the opponent because the match entry that names it is
            // only set further down.
            Lineup lineup{ .team  = club.m_TeamID,
                           .squad = GetSquad(game.GetMatchTerms(), club.m_TeamID, true, country.m_TeamID) };
            PickDefaultEleven(lineup, {});
            EXPECT_EQ(FindBrokenRule(lineup, {}), std::nullopt);

            game.SetMatchEntry(
                { .userTeam = club.m_TeamID, .opponentTeam = country.m_TeamID, .userSelectedSquad = GetPlayingOrder(lineup) });
            const MatchSetup match = GetMatchSetup(game.GetMatchTerms());
            std::set<int>    players;
            for (const std::vector<PlayerDetails>* eleven : { &match.userPlayerDetails, &match.opponentPlayerDetails })
                for (const PlayerDetails& player : *eleven)
                    players.insert(player.ID);
            // A player who stood in both elevens would be counted once, and the set would have 21
            // ids.
            EXPECT_EQ(players.size(), 22u);
        }
}

// After the swaps a batsman stands at place 5, the spare keeper at 6, the real keeper at 11 and a
// bowler at 13. Bowlers 7 to 10 are joined by 12 as the fifth, so 13 isn't needed.
TEST(Lineup, ADefaultElevenHasAKeeperAndFiveBowlersWhereverTheyStandInTheSquad)
{
    Lineup lineup = MakeSampleLineup();
    std::swap(lineup.squad[5], lineup.squad[11]);  // the keeper, and a spare batsman
    std::swap(lineup.squad[6], lineup.squad[13]);  // a bowler, and the spare keeper
    // He is still a keeper by category but can't keep, so the pick has to go by skill and pass him
    // over.
    lineup.squad[6].KeepingSkill = 0;
    PickDefaultEleven(lineup, {});
    EXPECT_EQ(FindBrokenRule(lineup, {}), std::nullopt);
    EXPECT_EQ(lineup.eleven, (std::vector{ 0, 1, 2, 3, 4, 7, 8, 9, 10, 11, 12 }));
}

TEST(Lineup, WhoIsMissingIsReplacedAndTheRestOfTheLastElevenStays)
{
    // Places in the full squad, and so valid for erase only as long as nobody before them has been
    // removed.
    constexpr int Opener = 0, Keeper = 5;
    const struct
    {
        const char*      missing;
        std::vector<int> places;
        // The first case doubles as the last eleven for all cases. It runs backwards and leaves
        // out 101 and 103, so it can't be mistaken for a fresh default pick.
        std::vector<int> eleven;  // player ids; the keeper is 105, the spare one 113
    } cases[] = {
        { "nobody", {}, { 111, 110, 109, 108, 107, 106, 105, 104, 103, 102, 100 } },
        { "an opener", { Opener }, { 111, 110, 109, 108, 107, 106, 105, 104, 103, 102, 101 } },
        { "the keeper", { Keeper }, { 111, 110, 109, 108, 107, 106, 113, 104, 103, 102, 100 } },
        { "both", { Keeper, Opener }, { 111, 110, 109, 108, 107, 106, 113, 104, 103, 102, 101 } },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.missing);
        Lineup lineup = MakeSampleLineup();
        // The order matters when two are missing. Keeper before opener removes 105 and then 100;
        // the other way round, place 5 would hold 106 after the first removal, and a bowler would
        // go.
        for (const int place : c.places)
            lineup.squad.erase(lineup.squad.begin() + place);
        // The last eleven is given as ids, since places shift when somebody is erased. A
        // replacement takes the row of the missing player: 101 comes last for 100, and 113 stands
        // where 105 was.
        PickDefaultEleven(lineup, {}, cases[0].eleven);
        EXPECT_EQ(lineup.GetElevenIds(), c.eleven);
    }
}

TEST(Lineup, ASwapKeepsElevenDifferentPlayersAndTheRulesNameWhatIsMissing)
{
    struct Case
    {
        const char*                swap;
        // The row counts within the eleven, the place within the squad.
        int                        row, place;
        std::vector<int>           eleven;
        std::optional<std::string> broken;
    };
    const Case cases[] = {
        { "within the eleven", 0, 10, { 10, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0 }, std::nullopt },
        { "with himself", 2, 2, { 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10 }, std::nullopt },
        { "keeper for keeper", 5, 13, { 0, 1, 2, 3, 4, 13, 6, 7, 8, 9, 10 }, std::nullopt },
        { "batsman for keeper", 5, 11, { 0, 1, 2, 3, 4, 11, 6, 7, 8, 9, 10 }, "SELECT AT LEAST ONE WICKET-KEEPER" },
        { "batsman for bowler", 10, 11, { 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 11 }, "SELECT AT LEAST 5 PLAYERS WHO CAN BOWL" },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.swap);
        Lineup lineup = MakeSampleLineup();
        // A player from outside simply takes the row. One who is already in changes rows with the
        // other: row 0 and place 10 leave 10 in front and 0 at the end. The swap is made even if
        // it breaks a rule, as the last two cases show.
        PutInEleven(lineup, c.row, c.place);
        EXPECT_EQ(lineup.eleven, c.eleven);
        EXPECT_EQ(FindBrokenRule(lineup, {}), c.broken);
    }
}

// Everybody in the sample is Indian at first. Four English players pass, the fifth breaks the
// rule, and the same five pass when the match isn't domestic.
TEST(Lineup, AClubMayFieldFourOverseasPlayers)
{
    Lineup lineup = MakeSampleLineup();
    for (std::size_t place = 0; place < 4; ++place)
        lineup.squad[place].Nationality = Defines::Nationality::England;
    EXPECT_FALSE(FindBrokenRule(lineup, { .isDomestic = true }));

    lineup.squad[4].Nationality = Defines::Nationality::England;
    EXPECT_TRUE(FindBrokenRule(lineup, { .isDomestic = true }));
    EXPECT_FALSE(FindBrokenRule(lineup, { .isDomestic = false }));
}

TEST(Lineup, TheGuestStarOpensOnceAndTheWeakestBatsmanMakesWay)
{
    // With 95 he is better than the sample's batsmen at 80, and than the one at 50 who has to go.
    const PlayerDetails star{ .ID = 542, .PlayerCategory = Category::kBatsman, .BattingTechnique = 95 };
    Lineup              lineup = MakeSampleLineup();
    // The star takes row 0, the displaced opener 100 moves to row 3, and 103, the weakest, drops
    // out. The second call must change nothing.
    AddGuestStar(lineup, star);
    AddGuestStar(lineup, star);
    EXPECT_EQ(lineup.GetElevenIds(), (std::vector{ 542, 101, 102, 100, 104, 105, 106, 107, 108, 109, 110 }));

    // A new default pick keeps the star in front and 103 out, but puts the rest back in squad
    // order, so 100 bats second again.
    PickDefaultEleven(lineup, {});
    EXPECT_EQ(lineup.GetElevenIds(), (std::vector{ 542, 100, 101, 102, 104, 105, 106, 107, 108, 109, 110 }));
}
