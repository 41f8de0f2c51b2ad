#pragma once

#include "engine/Listeners.h"
#include "modes/auction/AuctionBook.h"
#include "modes/auction/AuctionRoom.h"

#include <optional>
#include <string>

class Random;

// Runs the live auction: announces players, lets the computer's teams bid, sells, and goes from pool to pool to the final
// squads. The scene shows it and takes the player's input; this class only needs the time. Money is counted in lakhs.
class AuctionFloor
{
public:
    enum class Stage {
        Waiting,   // until the retentions are done
        Intro,     // the cameras show one table after the other
        PoolList,  // shows the next players; waits for announcePlayer
        Announcing,
        Bidding,
        Sold,
        Unsold,
        RtmQuestion,  // last season's team decides about its card
        RtmUsed,
        Transition,
        SquadWarning,  // too few bowlers or no keeper; waits for the player
        SquadWrong,    // the squad is full, but a keeper or bowlers are missing; waits
        SquadComplete,
        CycleEnd,  // all players have had their turn; waits for loadUnsoldPlayers, skipToTournament or autoBuy
        SkippingPool,
        Finishing,  // the rest is sold at once, without the hall
        Finished,
    };

    AuctionFloor(AuctionBook& book, Random& random);

    // The auction has changed, and must be saved before it is shown.
    Listeners<>                                onChanged;
    // Clips of the auctioneer's voice, to be played one after the other. A new list replaces the last one.
    Listeners<const std::vector<std::string>&> onSay;
    // A bid of the user had to wait for another team's bid, and is now too expensive.
    Listeners<AuctionManager::CannotBidReason> onRefused;

    void StartAuction();
    void skipIntro();
    void announcePlayer();
    void setBidByUser();  // only if canUserBid allows it
    void RtmByUser();
    void RtmRejectByUser();
    void SkipPlayer();
    void SkipPool();
    void skipToTournament();
    void autoBuy();
    void loadUnsoldPlayers();
    // The auction is about to be closed. A player whom a team has won is sold now, since bids aren't saved.
    void Leave();

    // Game time, which stops while the auction is paused, and real time, which is used when pools are skipped.
    void Step(float gameSeconds, float realSeconds);
    // For tests and measurements: the computer bids for all teams, without any waiting.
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
    bool                    GetCanUserBid() const;  // whether the button is shown; the money isn't checked
    bool                    GetIsLastCall() const;  // the user may bid, and the hammer falls in a moment if nobody does
    int                     GetIntroTeam() const;   // the team whose table is shown; -1: the auctioneer
    static std::string_view GetRefusal(AuctionManager::CannotBidReason reason);

private:
    void StepIntro();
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

    bool GetHasHammerFallen() const;
    void SettlePlayer();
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

    std::vector<int>     m_Pool;  // players who are still to come
    int                  m_Player  = -1;
    int                  m_Bidder  = -1;   // the team with the highest bid
    int                  m_RtmTeam = -1;   // the team that may match the winning bid
    std::map<int, int>   m_HighestPrices;  // what each team would pay for the current player
    std::vector<int>     m_Bids;           // the teams that have bid, in that order
    std::optional<float> m_RetrySeconds;   // seconds until the computer's teams think again
    bool                 m_IsBidRunning    = false;
    bool                 m_IsPaddleUp      = false;  // the current bid is registered
    bool                 m_IsUserBidQueued = false;
    bool                 m_IsClosed        = true;   // no bids are possible now
    bool                 m_HasRaised       = false;  // a team has reconsidered, which happens once a player
    bool                 m_HasAsked        = false;  // for another bid, since the last one
    bool                 m_IsFirstBid      = false;  // of the whole auction

    float m_StageSeconds = 0;  // since the intro or the transition began
    float m_RtmSeconds   = 0;
    bool  m_IsUserAsked  = false;

    float m_SkipSeconds = 0;  // in real time
};
