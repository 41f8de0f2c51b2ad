#pragma once

#include "engine/Listeners.h"
#include "modes/auction/AuctionBook.h"
#include "modes/auction/AuctionRoom.h"

#include <optional>
#include <string>

class Random;

// Runs the live auction: announces players, lets the computer's teams bid, sells, and goes from pool to pool to the final squads. What
// a player sees and presses is the scene's; this class only needs the time. Money is counted in lakhs.
class AuctionFloor
{
public:
    enum class Stage {
        Waiting,   // before the retentions are done
        Intro,     // the cameras walk from table to table
        PoolList,  // who comes next; waits for announcePlayer
        Announcing,
        Bidding,
        Sold,
        Unsold,
        RtmQuestion,  // last season's team decides
        RtmUsed,
        Transition,
        SquadWarning,  // too few bowlers or no keeper; waits
        SquadWrong,    // as many players as it takes, and still not those who are needed; waits
        SquadComplete,
        CycleEnd,  // all have been under the hammer; waits for loadUnsoldPlayers, skipToTournament or autoBuy
        SkippingPool,
        Finishing,  // the rest is sold without the hall
        Finished,
    };

    AuctionFloor(AuctionBook& book, Random& random);

    // The book has changed and has to be kept, before anybody sees more of it.
    Listeners<>                                onChanged;
    // Clips of the auctioneer's voice, one after another; a new call ends the last one.
    Listeners<const std::vector<std::string>&> onSay;
    // A bid that had to wait for another team's paddle has become too dear in between.
    Listeners<AuctionManager::CannotBidReason> onRefused;

    void StartAuction();
    void skipIntro();
    void announcePlayer();
    void setBidByUser();  // the caller has asked canUserBid
    void RtmByUser();
    void RtmRejectByUser();
    void SkipPlayer();
    void SkipPool();
    void skipToTournament();
    void autoBuy();
    void loadUnsoldPlayers();

    // Game time, which stands still while the auction is paused, and real time, in which pools are skipped.
    void Step(float gameSeconds, float realSeconds);
    // For tests and measurements: the computer bids for everybody, and nobody waits.
    void FinishAtOnce();

    Stage                   GetStage() const { return m_Stage; }
    const AuctionBook&      GetBook() const { return m_Book; }
    const AuctionRoom&      GetRoom() const { return m_Room; }
    const std::vector<int>& GetPool() const { return m_Pool; }
    int                     GetPlayer() const { return m_Player; }
    int                     GetHighestBidder() const { return m_Bidder; }
    int                     GetRtmTeam() const { return m_RtmTeam; }
    float                   GetRtmSeconds() const { return m_RtmSeconds; }
    bool                    GetIsUserAsked() const { return m_IsUserAsked; }
    bool                    GetCanSkipPool() const;
    bool                    GetCanUserBid() const;  // the button is there; the purse is another matter
    int                     GetIntroTeam() const;   // whose table is shown; -1: the auctioneer
    static std::string_view GetRefusal(AuctionManager::CannotBidReason reason);

private:
    void OnMoment(AuctionRoom::Moment moment, int team);

    void ShowNextPool();
    bool GoToNextSet();
    void ForgetPlayer();
    void setNextPlayerInAuction();
    int  DrawHighestPrice(int team) const;

    std::optional<int> FindBidder();
    void               setBidByAi();
    void               AskForBids();
    void               RaiseAgainstUser();
    void               setBidByTeam(int team, bool isSkip);
    void               BidFinished();

    void Settle();
    void setCurrentPlayerSold(AuctionBook::SaleType type);
    void setCurrentPlayerUnsold();
    void OnCelebrated();
    void OnRtmAsked();

    void SettleAtOnce();
    void SkipStep();
    void Finish();

    std::string GetAmountClip(int amount);
    void        SayPlayer();
    void        SayBid(int team);

    AuctionBook& m_Book;
    Random&      m_Random;
    AuctionRoom  m_Room;
    Stage        m_Stage = Stage::Waiting;

    std::vector<int>     m_Pool;  // still to come
    int                  m_Player  = -1;
    int                  m_Bidder  = -1;   // of the highest bid
    int                  m_RtmTeam = -1;   // may match the winning bid
    std::map<int, int>   m_HighestPrices;  // what each team would pay for him
    std::vector<int>     m_Bids;           // whose, in their order
    std::optional<float> m_RetrySeconds;   // until the computer thinks again
    bool                 m_IsBidRunning    = false;
    bool                 m_IsPaddleUp      = false;  // the running bid counts
    bool                 m_IsUserBidQueued = false;
    bool                 m_IsClosed        = true;   // nobody may bid now
    bool                 m_HasRaised       = false;  // once a player, against the user
    bool                 m_IsFirstBid      = false;  // of the whole auction

    float m_StageSeconds = 0;  // since the intro or the transition began
    float m_RtmSeconds   = 0;
    bool  m_IsUserAsked  = false;

    float m_SkipSeconds = 0;  // real ones, until the next player is skipped
    bool  m_IsAutoBuy   = false;
};
