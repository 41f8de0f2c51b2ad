#include "modes/auction/AuctionFloor.h"

#include "engine/Random.h"

#include <cmath>

using namespace AuctionManager;

namespace
{
// The intro: the auctioneer, then each table and the auctioneer again.
constexpr float IntroStartSeconds = 3;
constexpr float IntroTableSeconds = 1.5f;
constexpr float IntroTeamSeconds  = 3.5f;
constexpr float IntroSeconds      = 33;

constexpr float TransitionSeconds = 1.5f;
constexpr float RtmSeconds        = 10;

constexpr float KeepsBidding      = 0.8f;  // the chance that a team bids again at once; otherwise all think for a moment
constexpr int   BidsBetweenOthers = 10;    // after so many bids, the computer's teams only go on if the user bids too
constexpr int   BidsWithUser      = 5;
constexpr float CardWorth         = 1.2f;  // times a team's highest price: up to this it uses a card to keep its own player

int RoundUp(float amount)
{
    return static_cast<int>(std::ceil(amount));
}

bool Contains(const std::vector<int>& ids, int id)
{
    return std::ranges::find(ids, id) != ids.end();
}
}

AuctionFloor::AuctionFloor(AuctionBook& book, Random& random)
    : m_Book(book)
    , m_Random(random)
    , m_Room([this](AuctionRoom::Moment moment, int team) { OnMoment(moment, team); })
{}

void AuctionFloor::StartAuction()
{
    // The player has paid for this with a video, so it goes on if the game was closed meanwhile.
    if (m_Book.GetPrefs().isAutoBuy)
        return skipToTournament();

    m_Room.Reset();
    if (m_Book.GetPrefs().gameState != Auction_State::Auction_Intro)
    {
        ShowNextPool();
        return;
    }
    m_Stage        = Stage::Intro;
    m_StageSeconds = 0;
    m_IsFirstBid   = true;
    m_Room.Play(AuctionRoom::Auctioneer::Intro);
}

void AuctionFloor::skipIntro()
{
    if (m_Stage != Stage::Intro)
        return;
    m_Book.setAuctionState(Auction_State::Auction_InProgress);
    onChanged.Call();
    onSay.Call({});
    StartAuction();
}

int AuctionFloor::GetIntroTeam() const
{
    const float seconds = m_StageSeconds - IntroStartSeconds;
    const auto  team    = static_cast<std::size_t>(std::max(seconds, 0.0f) / IntroTeamSeconds);
    const bool  isTable = seconds >= 0 && std::fmod(seconds, IntroTeamSeconds) < IntroTableSeconds;
    return m_Stage == Stage::Intro && isTable && team < m_Book.GetTeams().size() ? m_Book.GetTeams()[team] : -1;
}

void AuctionFloor::Step(float gameSeconds, float realSeconds)
{
    if (m_Stage == Stage::SkippingPool || m_Stage == Stage::Finishing)
    {
        m_SkipSeconds -= realSeconds;
        if (m_SkipSeconds <= 0)
            SkipStep();
        return;
    }

    m_StageSeconds += gameSeconds;
    if (m_Stage == Stage::Intro)
        StepIntro();
    else if (m_Stage == Stage::Transition && m_StageSeconds >= TransitionSeconds)
        announcePlayer();

    if (m_RetrySeconds && (*m_RetrySeconds -= gameSeconds) <= 0)
        setBidByAi();
    if (m_IsUserAsked && (m_RtmSeconds -= gameSeconds) <= 0)
        RtmRejectByUser();
    m_Room.Step(gameSeconds);
}

// Once all tables have been shown, the intro isn't repeated after a restart.
void AuctionFloor::StepIntro()
{
    const float tableSeconds = IntroStartSeconds + IntroTeamSeconds * static_cast<float>(m_Book.GetTeams().size());
    if (m_StageSeconds >= IntroSeconds)
        skipIntro();
    else if (m_StageSeconds >= tableSeconds && m_Book.GetPrefs().gameState == Auction_State::Auction_Intro)
    {
        m_Book.setAuctionState(Auction_State::Auction_InProgress);
        onChanged.Call();
    }
}

void AuctionFloor::OnMoment(AuctionRoom::Moment moment, int team)
{
    using enum AuctionRoom::Moment;
    switch (moment)
    {
    case PlayerDrawn: setNextPlayerInAuction(); break;
    case Announced:
        m_Stage    = Stage::Bidding;
        m_IsClosed = false;
        setBidByAi();
        break;
    case BiddingClosed: m_IsClosed = true; break;
    case Sold: Settle(); break;
    case BidPointedOut: setBidByAi(); break;
    case RtmAsked: OnRtmAsked(); break;
    case RtmAccepted: m_Room.Play(m_Bidder, AuctionRoom::Bidder::SoldWin); break;
    case RtmCancelled:
        setCurrentPlayerSold(SOLD_TYPE::NORMAL);
        m_RtmTeam = -1;
        m_Stage   = Stage::Sold;
        m_Room.Play(m_Bidder, AuctionRoom::Bidder::SoldWin);
        break;
    case BidRaised: setBidByTeam(team, false); break;
    case BidFinished: this->BidFinished(); break;
    case RtmCardRaised:
        m_Bidder = team;
        setCurrentPlayerSold(SOLD_TYPE::RTM);
        m_Stage = Stage::RtmUsed;
        m_Room.Play(AuctionRoom::Auctioneer::RtmAccept);
        break;
    case RtmCardRefused: m_Room.Play(AuctionRoom::Auctioneer::RtmCancel); break;
    case Celebrated: OnCelebrated(); break;
    }
}

void AuctionFloor::ForgetPlayer()
{
    m_Player       = -1;
    m_Bidder       = -1;
    m_RtmTeam      = -1;
    m_IsBidRunning = m_IsPaddleUp = m_IsUserBidQueued = m_IsUserAsked = false;
    m_IsClosed                                                        = true;
    m_RetrySeconds.reset();
}

// False at the end of a round, when all players have been under the hammer.
bool AuctionFloor::GoToNextSet()
{
    ForgetPlayer();
    while (true)
    {
        m_Pool = m_Book.getPlayersUnsoldInCurrentPool();
        if (!m_Pool.empty())
            return true;
        if (m_Book.GetIsLastSet())
            return false;
        m_Book.changePool();
    }
}

void AuctionFloor::ShowNextPool()
{
    m_Stage = GoToNextSet() ? Stage::PoolList : Stage::CycleEnd;
    onChanged.Call();
}

void AuctionFloor::loadUnsoldPlayers()
{
    m_Book.setUnsoldPool();
    ShowNextPool();
}

void AuctionFloor::announcePlayer()
{
    constexpr int AlmostFull = 15, FewestBowlers = 5, FewestHomeBowlers = 3;

    const int  user         = m_Book.GetUserTeam();
    const int  count        = m_Book.getPlayerBaughtCount(user);
    const bool hasBought    = m_Player != -1 && m_Bidder == user;
    const bool isFull       = m_Book.isSquadFull(user);  // perhaps since before the game was closed
    const bool isUnbalanced = m_Book.canBowlCount(user, false) < FewestBowlers ||
                              m_Book.canBowlCountIndian(user) < FewestHomeBowlers || m_Book.canKeepCount(user) == 0;
    ForgetPlayer();
    if (hasBought && count == AlmostFull && isUnbalanced)
        m_Stage = Stage::SquadWarning;
    // Only after a purchase: while there are places left, the user may wait for the right player.
    else if ((hasBought || isFull) && count >= MIN_PLAYER_IN_TEAM && !m_Book.hasTeamMetMinimumRequirements(user))
        m_Stage = Stage::SquadWrong;
    else if (isFull)
        m_Stage = Stage::SquadComplete;
    else if (m_Pool.empty())
        ShowNextPool();
    else
    {
        m_Stage = Stage::Announcing;
        m_Room.Play(AuctionRoom::Auctioneer::Announce);
    }
}

void AuctionFloor::setNextPlayerInAuction()
{
    const bool isFinishing = m_Stage == Stage::Finishing;
    m_Player =
        isFinishing ? m_Pool.front() : m_Pool[static_cast<std::size_t>(m_Random.Int(0, static_cast<int>(m_Pool.size())))];
    m_Book.setPlayerInAuction(m_Player);
    m_Bids.clear();
    m_HasRaised = m_HasAsked = false;

    m_RtmTeam = m_Book.getTeamIdCanRetain(m_Player);
    if (m_RtmTeam != -1 && m_Book.getWalletBalance(m_RtmTeam) < m_Book.GetNextBid())
        m_RtmTeam = -1;

    m_HighestPrices.clear();
    for (const int team : m_Book.GetTeams())
        m_HighestPrices[team] = DrawHighestPrice(team);
    if (m_Stage == Stage::Announcing)
        SayPlayer();
}

int AuctionFloor::DrawHighestPrice(int team) const
{
    const PlayerInAuction&   player = *m_Book.GetPlayer(m_Player);
    const Attractivity_Data* plan   = m_Book.getTeamAttractivityData(team, player.attractivity);
    if (!plan)
        return 0;

    const float share = m_Random.Float(0, player.attractivity == 0 ? 0.1f : player.attractivity == 1 ? 0.3f : 0.4f);
    int         price = 0;
    if (m_Stage == Stage::SkippingPool || m_Stage == Stage::Finishing)
        price = std::max(player.basePrice, RoundUp((1 + share) * static_cast<float>(player.minPrice + player.maxPrice) * 0.5f));
    else
    {
        // Sets aside money and places for the players whom the team hopes to win back.
        int budget = plan->budget_allocated, places = plan->players_toBuy;
        for (const int id : m_Book.teamWaitingForPlayers(team))
            if (m_Book.GetPlayer(id)->attractivity == plan->attractivity)
            {
                --places;
                budget -= m_Book.GetPlayer(id)->maxPrice;
            }
        if (places >= 1)
            price = RoundUp((1 + share) * static_cast<float>(budget / places));
        if (price > plan->maxPrice)
            price = RoundUp((1 - share) * static_cast<float>(plan->maxPrice));
    }
    return team == m_Book.GetUserTeam() ? price / 2 : price;
}

std::optional<int> AuctionFloor::FindBidder()
{
    const int  user   = m_Book.GetUserTeam();
    const auto recent = m_Bids.end() - std::min<std::ptrdiff_t>(BidsWithUser, std::ssize(m_Bids));
    const bool isStillWorth =
        m_RtmTeam == user || std::ssize(m_Bids) < BidsBetweenOthers || std::find(recent, m_Bids.end(), user) != m_Bids.end();
    if (!isStillWorth || !m_Book.GetPlayer(m_Player))
        return {};

    std::vector<int> teams = m_Book.GetTeams();
    m_Random.Shuffle(std::span(teams));
    const auto team = std::ranges::find_if(teams, [&](int candidate) {
        return (candidate != user || m_Book.GetPrefs().isAutoBuy) && candidate != m_Bidder &&
               m_HighestPrices[candidate] >= m_Book.GetNextBid() &&
               m_Book.canAiPlyerBid(m_Player, candidate, m_Stage == Stage::Finishing) &&
               (candidate != m_RtmTeam || !Contains(m_Book.teamWaitingForPlayers(candidate), m_Player));
    });
    return team == teams.end() ? std::nullopt : std::optional(*team);
}

void AuctionFloor::setBidByAi()
{
    m_RetrySeconds.reset();
    if (m_IsBidRunning || m_Stage != Stage::Bidding)
        return;

    if (!m_Bids.empty() && m_Random.Part() > KeepsBidding)
    {
        AskForBids();
        m_RetrySeconds = m_Random.Float(0.5f, 3);
        return;
    }
    if (const std::optional<int> team = FindBidder())
    {
        m_IsBidRunning = true;
        m_IsPaddleUp   = false;
        m_Room.Play(*team, AuctionRoom::Bidder::Bid, m_Random.Float(1.5f, 3));
        return;
    }
    AskForBids();
    if (m_Bidder == m_Book.GetUserTeam() && !m_HasRaised)
        RaiseAgainstUser();
}

// Whoever hesitates makes him wait, but he doesn't begin his sentence again.
void AuctionFloor::AskForBids()
{
    const bool hasBid = m_Bidder != -1;
    m_Room.Play(hasBid ? AuctionRoom::Auctioneer::Sold : AuctionRoom::Auctioneer::Unsold);
    if (std::exchange(m_HasAsked, true))
        return;
    onSay.Call({ hasBid ? "auc_any_sold_" + std::to_string(m_Random.Int(1, 4))
                        : "auc_any_unsold_" + std::to_string(m_Random.Int(1, 3)) });
}

// Once for each player, the team that wants him most reconsiders its limit.
void AuctionFloor::RaiseAgainstUser()
{
    m_HasRaised    = true;
    m_RetrySeconds = m_Random.Float(0.5f, 3);

    const int raise = m_Random.Int(0, 4) * GetBidStep(m_Book.GetCurrentBid());
    auto      rival = m_HighestPrices.end();
    for (auto team = m_HighestPrices.begin(); team != m_HighestPrices.end(); ++team)
        if (team->first != m_Book.GetUserTeam() && (rival == m_HighestPrices.end() || team->second > rival->second))
            rival = team;
    if (rival != m_HighestPrices.end())
        rival->second += raise;
}

void AuctionFloor::setBidByTeam(int team, bool isSkip)
{
    m_IsPaddleUp = true;
    m_IsFirstBid = false;
    m_HasAsked   = false;
    m_Bidder     = team;
    m_Book.setBid(team);
    if (m_RtmTeam != -1 && m_Book.getWalletBalance(m_RtmTeam) < m_Book.GetNextBid())
        m_RtmTeam = -1;
    if (!isSkip)
        SayBid(team);
    m_Bids.push_back(team);
}

void AuctionFloor::BidFinished()
{
    m_IsBidRunning = false;
    if (m_IsUserBidQueued)
    {
        const CannotBidReason refusal = m_Book.canUserBid(m_Player, m_Book.GetNextBid());
        if (refusal == CannotBidReason::kNone)
        {
            setBidByUser();
            return;
        }
        m_IsUserBidQueued = false;
        onRefused.Call(refusal);
    }
    // The auctioneer welcomes whoever opens the bidding.
    if (m_Bids.size() == 1)
        m_Room.Play(AuctionRoom::Auctioneer::Bid);
    else
        setBidByAi();
}

bool AuctionFloor::GetCanUserBid() const
{
    return m_Stage == Stage::Bidding && !m_IsClosed && !m_IsUserBidQueued && m_Bidder != m_Book.GetUserTeam() &&
           (!m_IsBidRunning || m_IsPaddleUp);
}

bool AuctionFloor::GetIsLastCall() const
{
    const AuctionRoom::Auctioneer act = m_Room.GetAuctioneer();
    return GetCanUserBid() && (act == AuctionRoom::Auctioneer::Sold || act == AuctionRoom::Auctioneer::Unsold);
}

void AuctionFloor::setBidByUser()
{
    if (m_Stage != Stage::Bidding || m_IsClosed)
        return;
    m_RetrySeconds.reset();
    m_IsUserBidQueued = m_IsBidRunning;
    if (m_IsBidRunning)
        return;
    m_IsBidRunning = true;
    m_IsPaddleUp   = false;
    m_Room.Play(m_Book.GetUserTeam(), AuctionRoom::Bidder::Bid, 1.5f);
}

std::string_view AuctionFloor::GetRefusal(CannotBidReason reason)
{
    switch (reason)
    {
    case CannotBidReason::NoMoney: return "You Don't Have Enough Balance In Your Wallet To Bid.";
    case CannotBidReason::Overseas: return "8 Overseas Players In Your Squad. You Cannot buy Any More.";
    case CannotBidReason::SquadFull: return "Your Squad Is Full. You Can Skip To Tournament From Squads Screen.";
    case CannotBidReason::kNone: break;
    }
    return {};
}

void AuctionFloor::Settle()
{
    // From here on no team can bid.
    m_RetrySeconds.reset();
    m_IsClosed = true;
    if (m_Bidder == -1)
    {
        setCurrentPlayerUnsold();
        m_Stage                       = Stage::Unsold;
        const std::vector<int>& teams = m_Book.GetTeams();
        m_Room.Play(teams[static_cast<std::size_t>(m_Random.Int(0, static_cast<int>(teams.size())))],
                    AuctionRoom::Bidder::Unsold);
        return;
    }
    m_Stage = Stage::Sold;
    if (m_RtmTeam == -1 || m_RtmTeam == m_Bidder)
        setCurrentPlayerSold(SOLD_TYPE::NORMAL);
    m_Room.Play(m_Bidder, AuctionRoom::Bidder::SoldWin);
}

void AuctionFloor::setCurrentPlayerSold(SOLD_TYPE type)
{
    m_Book.setPlayerSold(m_Player, m_Bidder, m_Book.GetCurrentBid(), type);
    std::erase(m_Pool, m_Player);
    onChanged.Call();
}

void AuctionFloor::setCurrentPlayerUnsold()
{
    m_Book.setPlayerAsUnsold(m_Player);
    std::erase(m_Pool, m_Player);
    onChanged.Call();
}

void AuctionFloor::OnCelebrated()
{
    if (m_RtmTeam != -1 && m_Bidder != -1 && m_RtmTeam != m_Bidder)
    {
        m_Stage = Stage::RtmQuestion;
        m_Room.Play(AuctionRoom::Auctioneer::Rtm);
        return;
    }
    m_Stage        = Stage::Transition;
    m_StageSeconds = 0;
    m_Room.Reset();
}

void AuctionFloor::OnRtmAsked()
{
    if (m_RtmTeam == m_Book.GetUserTeam())
    {
        m_IsUserAsked = true;
        m_RtmSeconds  = RtmSeconds;
        m_Room.Play(m_RtmTeam, AuctionRoom::Bidder::Decides);
        return;
    }
    const int  bid     = m_Book.GetCurrentBid();
    const bool isWorth = static_cast<float>(m_HighestPrices[m_RtmTeam]) * CardWorth >= static_cast<float>(bid);
    const bool isWanted =
        Contains(m_Book.teamWaitingForPlayers(m_RtmTeam), m_Player) && bid <= m_Book.GetPlayer(m_Player)->maxPrice;
    const bool usesCard = m_Book.canAiPlyerBid(m_Player, m_RtmTeam, false) &&
                          m_Book.shouidAiRetainPlayer(m_RtmTeam, m_Player, m_Random) && (isWorth || isWanted);
    m_Room.Play(m_RtmTeam, usesCard ? AuctionRoom::Bidder::Rtm : AuctionRoom::Bidder::RtmReject);
}

void AuctionFloor::RtmByUser()
{
    if (std::exchange(m_IsUserAsked, false))
        m_Room.Play(m_RtmTeam, AuctionRoom::Bidder::Rtm);
}

void AuctionFloor::RtmRejectByUser()
{
    if (std::exchange(m_IsUserAsked, false))
        m_Room.Play(m_RtmTeam, AuctionRoom::Bidder::RtmReject);
}
