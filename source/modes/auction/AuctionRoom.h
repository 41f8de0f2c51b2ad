#pragma once

#include <functional>
#include <map>
#include <span>
#include <vector>

// What the people in the auction hall are doing, and for how long: the auctioneer's calls and the teams' paddles drive the
// auction. It has no models: AuctionHall shows these acts, and tests only let the time pass.
class AuctionRoom
{
public:
    enum class Auctioneer { Idle, Intro, Announce, Sold, Unsold, Bid, Rtm, RtmAccept, RtmCancel };
    enum class Bidder { Idle, Bid, SoldWin, Unsold, Decides, Rtm, RtmReject };

    // A moment in an act at which the auction goes on.
    enum class Moment {
        PlayerDrawn,    // the auctioneer names the next player
        Announced,      // the auctioneer has introduced the player
        BiddingClosed,  // no more bids
        Sold,           // the hammer has fallen, with a bid or without
        BidPointedOut,  // the auctioneer has pointed at the first bidder
        RtmAsked,       // last season's team has to decide
        RtmAccepted,
        RtmCancelled,
        BidRaised,  // the paddle is up
        BidFinished,
        RtmCardRaised,
        RtmCardRefused,
        Celebrated,  // the buyer's celebration, or a shrug when the player isn't sold, is over
    };
    using Listener = std::function<void(Moment moment, int team)>;  // `team` is -1 for the auctioneer's moments

    struct Act
    {
        float seconds = 0;  // since the act began
        float length  = 0;
    };

    explicit AuctionRoom(Listener listener)
        : m_Listener(std::move(listener))
    {}

    void Play(Auctioneer act);
    // Stops the auctioneer, so a bid interrupts his call.
    void Play(int team, Bidder act, float length = 2);
    void Reset();
    void Step(float seconds);

    Auctioneer GetAuctioneer() const { return m_Auctioneer; }
    const Act& GetAuctioneerAct() const { return m_AuctioneerAct; }
    Bidder     GetBidder(int team) const;
    const Act& GetBidderAct() const { return m_BidderAct; }
    int        GetActingTeam() const { return m_Team; }  // -1: everybody looks at the auctioneer

private:
    struct Cue
    {
        Moment moment;
        float  seconds;
    };

    static std::span<const Cue> GetCues(Auctioneer act);

    Listener   m_Listener;
    Auctioneer m_Auctioneer = Auctioneer::Idle;
    Act        m_AuctioneerAct;
    int        m_Team   = -1;
    Bidder     m_Bidder = Bidder::Idle;
    Act        m_BidderAct;
    int        m_Plays = 0;  // counts the acts: a listener may begin a new one
};
