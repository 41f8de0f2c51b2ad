#include "modes/auction/AuctionFloor.h"
#include "engine/Random.h"

using namespace AuctionManager;

namespace
{
constexpr float SecondsPerSkippedPlayer = 0.25f;
constexpr float SecondsAfterSkippedPool = 0.5f;
constexpr float StarPrice               = 0.6f;  // of minPrice + maxPrice
constexpr float CardWorthWhenSkipped    = 1.2f;
}

// Finishes the bidding for one player at once, without the hall. Only the computer's teams are asked for their cards here.
void AuctionFloor::SettleAtOnce()
{
    m_RetrySeconds.reset();
    m_IsBidRunning = m_IsUserBidQueued = false;
    m_IsClosed                         = true;

    const PlayerInAuction& player = *m_Book.GetPlayer(m_Player);
    if (!GetHasHammerFallen())
        while (const std::optional<int> team = FindBidder())
            setBidByTeam(*team, true);

    // A team doesn't let last season's star go for a low price.
    const int user  = m_Book.GetUserTeam();
    const int price = static_cast<int>(StarPrice * static_cast<float>(player.minPrice + player.maxPrice));
    if (m_Bidder == -1 && player.attractivity <= 1 && player.RTM_TeamID != -1 && player.RTM_TeamID != user &&
        m_Book.shouldAiBuyPlayerForSkip(m_Player, player.RTM_TeamID) && m_Book.GetMostToSpend(player.RTM_TeamID) >= price)
    {
        m_Bidder = player.RTM_TeamID;
        do
            m_Book.setBid(m_Bidder);
        while (m_Book.GetNextBid() < price);
    }
    if (m_Bidder == -1)
    {
        setCurrentPlayerUnsold();
        return;
    }

    const bool isRaisingCard = m_RtmTeam != -1 && m_Room.GetBidder(m_RtmTeam) == AuctionRoom::Bidder::Rtm;
    const bool usesCard      = isRaisingCard || (m_RtmTeam != -1 && m_RtmTeam != m_Bidder && m_RtmTeam != user &&
                                            m_Book.GetMostToSpend(m_RtmTeam) >= m_Book.GetCurrentBid() &&
                                            m_Book.shouidAiRetainPlayer(m_RtmTeam, m_Player, m_Random) &&
                                            static_cast<float>(m_HighestPrices[m_RtmTeam]) * CardWorthWhenSkipped >=
                                                static_cast<float>(m_Book.GetCurrentBid()));
    if (usesCard)
        m_Bidder = m_RtmTeam;
    setCurrentPlayerSold(usesCard ? SOLD_TYPE::RTM : SOLD_TYPE::NORMAL);
}

// Between the hammer and the sale, last season's team decides about its card.
bool AuctionFloor::GetHasHammerFallen() const
{
    return m_Stage == Stage::Sold || m_Stage == Stage::RtmQuestion;
}

// A skip doesn't take back any bids for the current player.
void AuctionFloor::SettlePlayer()
{
    if (std::ranges::find(m_Pool, m_Player) != m_Pool.end())
        SettleAtOnce();
}

void AuctionFloor::Leave()
{
    if (GetHasHammerFallen() && !m_IsUserAsked)
        SettlePlayer();
}

void AuctionFloor::SkipPlayer()
{
    if (m_Stage != Stage::Bidding)
        return;
    onSay.Call({});
    SettleAtOnce();
    m_RtmTeam = -1;
    if (m_Bidder == -1)
    {
        m_Stage                       = Stage::Unsold;
        const std::vector<int>& teams = m_Book.GetTeams();
        m_Room.Play(teams[static_cast<std::size_t>(m_Random.Int(0, static_cast<int>(teams.size())))],
                    AuctionRoom::Bidder::Unsold);
        return;
    }
    m_Stage = m_Book.GetPlayer(m_Player)->soldType == SOLD_TYPE::RTM ? Stage::RtmUsed : Stage::Sold;
    m_Room.Play(m_Bidder, AuctionRoom::Bidder::SoldWin);
}

bool AuctionFloor::GetCanSkipPool() const
{
    return !m_Pool.empty() && m_Stage != Stage::SkippingPool && m_Stage != Stage::Finishing;
}

void AuctionFloor::SkipPool()
{
    if (!GetCanSkipPool())
        return;
    onSay.Call({});
    SettlePlayer();
    m_Room.Reset();
    m_Stage       = Stage::SkippingPool;
    m_SkipSeconds = 0;
}

void AuctionFloor::skipToTournament()
{
    onSay.Call({});
    SettlePlayer();
    m_Room.Reset();
    ForgetPlayer();
    m_Stage       = Stage::Finishing;
    m_SkipSeconds = 0;
}

void AuctionFloor::autoBuy()
{
    SettlePlayer();
    m_Book.SetIsAutoBuy(true);
    m_Book.setUnsoldPool();
    m_Pool.clear();
    skipToTournament();
}

void AuctionFloor::SkipStep()
{
    m_SkipSeconds = SecondsPerSkippedPlayer;
    if (!m_Pool.empty())
    {
        ForgetPlayer();
        setNextPlayerInAuction();
        SettleAtOnce();
        return;
    }

    m_SkipSeconds = SecondsAfterSkippedPool;
    if (m_Stage == Stage::SkippingPool)
    {
        ForgetPlayer();
        m_Stage = Stage::PoolList;  // an empty list: the player can look at everything before the next pool
        return;
    }
    if (!GoToNextSet())
    {
        if (m_Book.GetPrefs().currentPool > MAX_POOL)
            return Finish();
        m_Book.setUnsoldPool();
    }
    onChanged.Call();
}

void AuctionFloor::Finish()
{
    m_Book.finaliseSquads(m_Random);
    m_Book.createAllProbableElevens();
    m_Book.setAuctionState(Auction_State::TournamentStarted);
    m_Book.SetIsAutoBuy(false);
    m_Stage = Stage::Finished;
    onChanged.Call();
}

void AuctionFloor::FinishAtOnce()
{
    skipToTournament();
    m_Book.SetIsAutoBuy(true);
    while (m_Stage != Stage::Finished)
        SkipStep();
}
