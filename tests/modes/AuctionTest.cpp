#include "engine/Random.h"
#include "engine/resources/Resources.h"
#include "modes/auction/AuctionFloor.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/tournaments/Tournaments.h"
#include "setup/squads/Lineup.h"
#include "tests/TestGame.h"

#include <set>

namespace
{
using namespace AuctionManager;
using Step = AuctionFloor::Stage;  // matches have a Stage too

const std::vector<int> Teams{ 12, 13, 14, 15, 16, 17, 18, 19 };
constexpr int          User = 12;

class Auction : public GameTest
{
protected:
    Auction()
        : GameTest({ .start = TestGameOptions::Start::Manager })
        , m_Tables(AuctionTables::Load().value())
    {}

    AuctionBook Begin(std::uint64_t seed = 1) const
    {
        AuctionBook book(m_Tables, Teams, User);
        Random      random(seed);
        book.retainRandomPlayersForAI(random);
        book.setAuctionState(Auction_State::Auction_InProgress);
        return book;
    }

    AuctionTables m_Tables;
};

// Where an auction stands.
auto GetPlace(const AuctionPrefs& prefs)
{
    int sold = 0;
    for (const Auction_TeamData& team : prefs.teamData)
        sold += team.totalPlayersBaught;
    return std::tuple(prefs.currentPool, prefs.currentPoolType, prefs.isUncappedPool, prefs.UnsoldPlayersList.size(), sold);
}

// Purses, counters and owners have to agree with each other, however an auction went.
void ExpectBooksAddUp(const AuctionBook& book)
{
    std::set<int> sold;
    for (const int id : Teams)
    {
        const Auction_TeamData& team     = *book.getTeamData(id);
        int                     spent    = 0;
        int                     overseas = 0;
        for (const PlayerSoldData& sale : team.playersBaught)
        {
            EXPECT_TRUE(sold.insert(sale.playerID).second) << sale.playerID << " was sold twice";
            EXPECT_EQ(book.GetPlayer(sale.playerID)->soldTo, id);
            spent += sale.soldAt;
            overseas += book.GetPlayer(sale.playerID)->GetIsOverseas() ? 1 : 0;
        }
        EXPECT_EQ(team.moneySpent, spent);
        EXPECT_EQ(team.moneyInPurse, MAX_Cash - spent);
        EXPECT_GE(team.moneyInPurse, 0);
        EXPECT_EQ(team.overseasPlayers, overseas);
        EXPECT_EQ(team.totalPlayersBaught, static_cast<int>(team.playersBaught.size()));
        EXPECT_EQ(team.batsman + team.allRounder + team.wicketKeeper + team.fastBowlers + team.spinBowlers,
                  team.totalPlayersBaught);
    }
}

// Why the league would refuse the eleven that it suggests.
std::optional<std::string> FindRefusal(const AuctionBook& book, int team)
{
    const ElevenRules rules{ .isDomestic = true };
    Lineup            lineup{ .team = team, .squad = book.getSquadFromAuction(team) };
    PickDefaultEleven(lineup, rules);
    return FindBrokenRule(lineup, rules);
}
}

TEST_F(Auction, OfComputersAlwaysEndsInSquadsThatCanPlay)
{
    for (std::uint64_t seed = 1; seed <= 1000; ++seed)
    {
        SCOPED_TRACE(seed);
        AuctionBook  book = Begin(seed);
        Random       random(seed);
        AuctionFloor floor(book, random);
        floor.FinishAtOnce();

        ExpectBooksAddUp(book);
        for (const int team : Teams)
        {
            const std::vector<PlayerDetails> squad = book.getSquadFromAuction(team);
            EXPECT_GE(squad.size(), 18u);
            EXPECT_LE(squad.size(), 25u);
            EXPECT_GE(book.canKeepCount(team), 1);
            EXPECT_LE(book.getTeamData(team)->overseasPlayers, MAX_OVERSEAS_PLAYERS);

            std::set<int> eleven;
            int           overseas = 0;
            for (const PlayerDetails& player : std::span(squad).first(11))
            {
                eleven.insert(player.ID);
                overseas += player.Nationality != Defines::Nationality::India ? 1 : 0;
            }
            EXPECT_EQ(eleven.size(), 11u);
            EXPECT_LE(overseas, 4);
        }
        if (HasFailure())
            return;
    }
}

TEST_F(Auction, TheLeagueCanBePlayedWhateverTheUserBuys)
{
    struct Case
    {
        const char*     then;
        Player_Category bought;
        int             price;
    };
    const Case cases[] = {
        { "nothing is left for bowlers", Player_Category::BATSMAN, MAX_Cash / 12 },
        { "another team finds no keeper", Player_Category::WICKET_KEEPER, MAX_Cash / MAX_PLAYERS_IN_TEAM },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.then);
        AuctionBook book = Begin();
        for (const PlayerInAuction& player : m_Tables.players)
            if (player.category == c.bought && book.GetPlayer(player.ID)->soldTo == -1 &&
                book.canUserBid(player.ID, c.price) == CannotBidReason::kNone)
                book.setPlayerSold(player.ID, User, c.price, SOLD_TYPE::NORMAL);
        Random       random;
        AuctionFloor floor(book, random);
        floor.FinishAtOnce();
        EXPECT_TRUE(book.hasTeamMetMinimumRequirements(User));
        for (const int team : Teams)
            EXPECT_EQ(FindRefusal(book, team), std::nullopt) << team << " has " << book.canKeepCount(team) << " keepers";
    }
}

TEST_F(Auction, GoesOnWithoutPlayersWhoHaveLeftTheTable)
{
    AuctionBook  book = Begin();
    Random       random;
    AuctionFloor floor(book, random);
    floor.FinishAtOnce();

    AuctionTables tables = m_Tables;
    for (const int team : Teams)
        std::erase_if(tables.players, [id = book.getTeamData(team)->playersBaught.back().playerID](
                                          const PlayerInAuction& player) { return player.ID == id; });
    const AuctionBook again(tables, Teams, User, book.GetPrefs());
    ExpectBooksAddUp(again);
    for (const int team : Teams)
        EXPECT_EQ(again.getPlayerBaughtCount(team), book.getPlayerBaughtCount(team) - 1);
}

TEST_F(Auction, GoesOnAfterARestartAsIfNothingHadHappened)
{
    AuctionBook  book = Begin();
    Random       random;
    AuctionFloor floor(book, random);
    floor.StartAuction();
    floor.SkipPool();
    for (int i = 0; i < 10; ++i)
        floor.Step(0, 1);

    const AuctionBook again(m_Tables, Teams, User, book.GetPrefs());
    EXPECT_FALSE(book.GetPrefs().UnsoldPlayersList.empty() && book.getTeamData(13)->playersBaught.empty());
    for (const PlayerInAuction& player : book.GetPlayers())
    {
        EXPECT_EQ(again.GetPlayer(player.ID)->soldTo, player.soldTo);
        EXPECT_EQ(again.GetPlayer(player.ID)->soldType, player.soldType);
    }
    EXPECT_EQ(again.getPlayersUnsoldInCurrentPool(), book.getPlayersUnsoldInCurrentPool());
}

TEST_F(Auction, WithAFullSquadNobodyIsAnnouncedAfterARestartEither)
{
    AuctionBook book = Begin();
    for (const PlayerInAuction& player : book.GetPlayers())
        if (player.soldTo == -1 && !book.isSquadFull(User))
            book.setPlayerSold(player.ID, User, 0, SOLD_TYPE::NORMAL);
    Random       random;
    AuctionFloor floor(book, random);
    floor.StartAuction();
    floor.announcePlayer();
    EXPECT_EQ(floor.GetStage(), book.hasTeamMetMinimumRequirements(User) ? Step::SquadComplete : Step::SquadWrong);
}

TEST_F(Auction, KeepingPlayersCostsMoneyAndCards)
{
    const auto pick = [this](bool isUncapped) {
        std::vector<int> ids;
        for (const PlayerInAuction& player : m_Tables.players)
            if (player.GetIsUncapped() == isUncapped)
                ids.push_back(player.ID);
        return ids;
    };
    const std::vector<int> capped = pick(false), uncapped = pick(true);

    struct Case
    {
        const char*      kept;
        std::vector<int> players;
        int              price, cards;
    };
    const Case cases[] = {
        { "nobody", {}, 0, 3 },
        { "one without a cap", { uncapped[0] }, 300, 3 },
        { "two stars", { capped[0], capped[1] }, 1250 + 850, 3 },
        { "three stars", { capped[0], capped[1], capped[2] }, 1500 + 1100 + 700, 2 },
        { "two stars and one without a cap", { capped[0], uncapped[0], capped[1] }, 1500 + 300 + 1100, 2 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.kept);
        AuctionBook book(m_Tables, Teams, User);
        book.retainPlayers(c.players, User);
        EXPECT_EQ(book.getWalletBalance(User), MAX_Cash - c.price);
        EXPECT_EQ(book.getTeamData(User)->rtmsAvailable, c.cards);
    }
}

TEST_F(Auction, ASquadCanBeCompletedWhileItHasPlacesForWhoIsMissing)
{
    struct
    {
        int  keepers, bowlers, others;
        bool canComplete;
    } const Cases[]{ { 1, 0, 17, true }, { 0, 0, 18, false }, { 0, 1, 17, true }, { 1, 6, 18, false }, { 1, 7, 17, true } };
    for (const auto& [keepers, bowlers, others, canComplete] : Cases)
    {
        SCOPED_TRACE(testing::Message() << keepers << " keepers, " << bowlers << " bowlers, " << others << " others");
        AuctionBook book(m_Tables, Teams, User);
        const auto  buy = [&book](int count, auto isWanted) {
            for (const PlayerInAuction& player : book.GetPlayers())
                if (count > 0 && player.soldTo == -1 && !player.GetIsOverseas() && isWanted(player))
                {
                    book.setPlayerSold(player.ID, User, player.basePrice, AuctionBook::SaleType::NORMAL);
                    --count;
                }
            EXPECT_EQ(count, 0);
        };
        const auto bowls = [](const PlayerInAuction& player) { return player.BowlingSkill > 0; };
        const auto keeps = [](const PlayerInAuction& player) { return player.KeepingSkill > 0; };
        buy(keepers, [&](const auto& player) { return keeps(player) && !bowls(player); });
        buy(bowlers, [&](const auto& player) { return bowls(player) && !keeps(player); });
        buy(others, [&](const auto& player) { return !bowls(player) && !keeps(player); });
        EXPECT_EQ(book.GetCanComplete(User), canComplete);
    }
}

// A live auction in which the user outbids everybody for a while: the hall alone must carry it from player to player, and whatever is
// seen of it has been kept.
TEST_F(Auction, OnTheFloorGoesFromPlayerToPlayerAndPoolToPool)
{
    AuctionBook  book = Begin();
    Random       random;
    AuctionFloor floor(book, random);
    floor.StartAuction();

    auto kept = GetPlace(book.GetPrefs());
    floor.onChanged.Add(this, [&] { kept = GetPlace(book.GetPrefs()); });

    std::set<std::string> silent;
    bool                  wasQuestion = false;
    floor.onSay.Add(this, [&](const std::vector<std::string>& clips) {
        const bool isQuestion = !clips.empty() && clips[0].starts_with("auc_any_");
        EXPECT_FALSE(std::exchange(wasQuestion, isQuestion) && isQuestion) << "he interrupts himself";
        std::ranges::copy_if(clips, std::inserter(silent, silent.end()),
                             [](const std::string& clip) { return !Resources::Get().GetExists("Sounds/" + clip + ".ogg"); });
    });

    std::set<Step> seen;
    int            sold = 0;
    for (int step = 0; step < 200'000 && floor.GetStage() != Step::Finished; ++step)
    {
        seen.insert(floor.GetStage());
        if (floor.GetStage() == Step::PoolList)
            floor.announcePlayer();
        else if (floor.GetStage() == Step::SquadWarning || floor.GetStage() == Step::SquadWrong ||
                 floor.GetStage() == Step::SquadComplete || floor.GetStage() == Step::CycleEnd)
            floor.skipToTournament();
        if (floor.GetCanUserBid() && book.canUserBid(floor.GetPlayer(), book.GetNextBid()) == CannotBidReason::kNone)
            floor.setBidByUser();
        // Long frames too: a bid must not be lost when its paddle goes up and down in one of them.
        floor.Step(step % 50 == 0 ? 2.9f : 0.1f, 0.3f);
        sold = std::max(sold, book.getPlayerBaughtCount(User));
        ASSERT_EQ(kept, GetPlace(book.GetPrefs())) << "in step " << step;
    }
    EXPECT_EQ(floor.GetStage(), Step::Finished);
    EXPECT_GE(sold, 11);
    EXPECT_EQ(silent, std::set<std::string>()) << "the auctioneer has no clips for these";
    EXPECT_TRUE(seen.contains(Step::Sold) && seen.contains(Step::RtmQuestion) && seen.contains(Step::Transition));
    ExpectBooksAddUp(book);
}

TEST_F(Auction, APoolSkippedHalfwayKeepsTheUsersBid)
{
    AuctionBook  book = Begin();
    Random       random;
    AuctionFloor floor(book, random);
    floor.StartAuction();
    floor.announcePlayer();
    for (int step = 0; step < 1000 && floor.GetHighestBidder() != User; ++step)
    {
        if (floor.GetCanUserBid())
            floor.setBidByUser();
        floor.Step(0.1f, 0.1f);
    }
    ASSERT_EQ(floor.GetHighestBidder(), User);

    const PlayerInAuction& player = *book.GetPlayer(floor.GetPlayer());
    const int              bid    = book.GetCurrentBid();
    floor.SkipPool();
    for (int step = 0; step < 100 && floor.GetStage() != Step::PoolList; ++step)
        floor.Step(0, 1);
    EXPECT_EQ(floor.GetStage(), Step::PoolList);
    EXPECT_TRUE(book.getPlayersUnsoldInCurrentPool().empty());
    EXPECT_TRUE(player.soldTo == User || player.soldAt > bid || player.soldType == SOLD_TYPE::RTM);
    ExpectBooksAddUp(book);
}

TEST_F(Auction, APlayerWhomTheUserHasWonIsSoldHoweverTheBiddingIsLeft)
{
    const struct
    {
        const char* way;
        void (AuctionFloor::*leave)();
    } Ways[]{ { "skip the pool", &AuctionFloor::SkipPool },
              { "skip to the league", &AuctionFloor::skipToTournament },
              { "auto buy", &AuctionFloor::autoBuy },
              { "leave the hall", &AuctionFloor::Leave } };
    for (const auto& [way, leave] : Ways)
    {
        SCOPED_TRACE(way);
        AuctionBook  book = Begin();
        Random       random;
        AuctionFloor floor(book, random);
        floor.StartAuction();
        const auto isOtherTeamAsked = [&] { return floor.GetStage() == Step::RtmQuestion && floor.GetHighestBidder() == User; };
        for (int step = 0; step < 20'000 && !isOtherTeamAsked(); ++step)
        {
            if (floor.GetStage() == Step::PoolList)
                floor.announcePlayer();
            if (floor.GetCanUserBid() && book.canUserBid(floor.GetPlayer(), book.GetNextBid()) == CannotBidReason::kNone)
                floor.setBidByUser();
            floor.Step(0.1f, 0.1f);
        }
        ASSERT_TRUE(isOtherTeamAsked());

        const PlayerInAuction& player = *book.GetPlayer(floor.GetPlayer());
        const int              bid    = book.GetCurrentBid();
        const int              owner  = floor.GetRtmTeam();
        (floor.*leave)();
        EXPECT_EQ(player.soldAt, bid) << "nobody bids after the hammer";
        EXPECT_EQ(player.soldTo, player.soldType == SOLD_TYPE::RTM ? owner : User);
        ExpectBooksAddUp(book);
    }
}

TEST_F(Auction, AnInjuredPlayerMissesExactlyHisMatches)
{
    AuctionBook  book = Begin();
    Random       random;
    AuctionFloor floor(book, random);
    floor.FinishAtOnce();
    const auto getIds = [&book] {
        std::vector<int> ids;
        std::ranges::transform(book.getSquadFromAuction(User), std::back_inserter(ids), &PlayerDetails::ID);
        return ids;
    };
    std::vector<int> eleven = getIds();
    eleven.resize(11);

    int                          played = 0;
    std::optional<InjuredPlayer> hurt;
    while (!hurt && played < 100)
        hurt = book.PassMatches(++played, eleven, random);
    ASSERT_TRUE(hurt);
    EXPECT_FALSE(book.PassMatches(played, eleven, random)) << "the same match hurts nobody twice";

    for (int missed = 0; missed < hurt->InjuredMatches; ++missed)
    {
        EXPECT_EQ(std::ranges::count(getIds(), hurt->playerId), 0) << missed;
        book.PassMatches(++played, {}, random);
    }
    EXPECT_EQ(std::ranges::count(getIds(), hurt->playerId), 1);
}

TEST_F(Auction, ACardIsRefusedWhenItsTimeIsUp)
{
    AuctionBook  book = Begin();
    Random       random(3);
    AuctionFloor floor(book, random);
    floor.StartAuction();
    for (int step = 0; step < 100'000 && !floor.GetIsUserAsked(); ++step)
    {
        if (floor.GetStage() == Step::PoolList)
            floor.announcePlayer();
        floor.Step(0.1f, 0.1f);
    }
    ASSERT_TRUE(floor.GetIsUserAsked());

    const int player = floor.GetPlayer(), bidder = floor.GetHighestBidder();
    floor.Step(9.9f, 0);
    EXPECT_TRUE(floor.GetIsUserAsked());
    for (int step = 0; step < 100; ++step)
        floor.Step(0.1f, 0.1f);
    EXPECT_FALSE(floor.GetIsUserAsked());
    EXPECT_EQ(book.GetPlayer(player)->soldTo, bidder);
}

class AuctionOfTheLeague : public GameTest
{
protected:
    static AuctionBook& Begin()
    {
        EXPECT_TRUE(AuctionLeague::Instance().Begin());
        AuctionLeague::Instance().ChooseTeam(User);
        return *AuctionLeague::Instance().GetBook();
    }
};

TEST_F(AuctionOfTheLeague, BeginsAgainWithTheMoneyThatWasBoughtForIt)
{
    constexpr int Bought = 400;
    AuctionBook&  book   = Begin();
    book.incrementWalletBalanceOfUser(Bought);
    book.setPlayerSold(book.GetPlayers().front().ID, User, 500, SOLD_TYPE::NORMAL);
    AuctionLeague::Instance().Restart();
    EXPECT_EQ(AuctionLeague::Instance().GetBook()->getWalletBalance(User), MAX_Cash + Bought);

    // Also in a new league, until a match has been played with it
    EXPECT_EQ(Begin().getWalletBalance(User), MAX_Cash + Bought);
    ASSERT_TRUE(Tournaments::Instance().startTournament());
    for (TournamentFactory::Match& fixture : Tournaments::Instance().Get(AuctionLeague::Type).tournamentPrefs->fixtures)
        fixture.winner = User;
    EXPECT_EQ(Begin().getWalletBalance(User), MAX_Cash);
}

TEST_F(AuctionOfTheLeague, FillsSavedSquadsThatCantPlay)
{
    Begin().setAuctionState(Auction_State::TournamentStarted);
    AuctionLeague::Instance().Save();
    Restart();
    for (const int team : Teams)
        EXPECT_EQ(FindRefusal(*AuctionLeague::Instance().GetBook(), team), std::nullopt);
}

TEST_F(AuctionOfTheLeague, AutoBuyGoesOnAfterARestartAndWhileTheSquadsAreShown)
{
    AuctionBook& book = Begin();
    book.setAuctionState(Auction_State::Auction_InProgress);
    AuctionFloor floor(book, Random::Other());
    floor.autoBuy();
    floor.Step(0, 1);
    AuctionLeague::Instance().Save();
    Restart();
    LoadScene("Auction");
    EXPECT_TRUE(Play("key Escape\n tap MySquadButton\n wait Next 200\n tap Next"));
}
