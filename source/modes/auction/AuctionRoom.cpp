/*
 * Turns passing time into the moments that drive the auction. Play begins an act of the auctioneer
 * or of one team and ends the one before, and Step adds time to it and calls the listener for the
 * moments it passes. The auctioneer's moments come at fixed seconds, a bidder's at shares of the
 * act's length. The listener may call Play from within Step, so Step compares m_Plays to stop
 * reporting an act that has been replaced.
 */
#include "modes/auction/AuctionRoom.h"

#include <algorithm>
#include <array>

namespace
{
// Parts of a bidder's act: when the paddle is up, and when the auction goes on.
constexpr float Raised   = 0.3f;
// Both are shares of the act's length: in a bid of 2 seconds, the paddle is up at 0.6 and the bid
// is done at 1.8.
constexpr float Finished = 0.9f;

AuctionRoom::Moment GetLastMoment(AuctionRoom::Bidder act)
{
    using enum AuctionRoom::Bidder;
    switch (act)
    {
    case Bid: return AuctionRoom::Moment::BidFinished;
    case Rtm: return AuctionRoom::Moment::RtmCardRaised;
    case RtmReject: return AuctionRoom::Moment::RtmCardRefused;
    default: return AuctionRoom::Moment::Celebrated;
    }
}
}

std::span<const AuctionRoom::Cue> AuctionRoom::GetCues(Auctioneer act)
{
    // Cues must be in order of time, since Play takes the last one as the length of the act. The
    // arrays are static because the returned span only points to them.
    static constexpr std::array Announce{ Cue{ Moment::PlayerDrawn, 0.5f }, Cue{ Moment::Announced, 6 } };
    static constexpr std::array Hammer{ Cue{ Moment::BiddingClosed, 3.5f }, Cue{ Moment::Sold, 4.5f } };
    static constexpr std::array Bid{ Cue{ Moment::BidPointedOut, 1 } };
    static constexpr std::array Rtm{ Cue{ Moment::RtmAsked, 2 } };
    static constexpr std::array RtmAccept{ Cue{ Moment::RtmAccepted, 2 } };
    static constexpr std::array RtmCancel{ Cue{ Moment::RtmCancelled, 2 } };
    switch (act)
    {
    case Auctioneer::Announce: return Announce;
    case Auctioneer::Sold:
    case Auctioneer::Unsold: return Hammer;
    case Auctioneer::Bid: return Bid;
    case Auctioneer::Rtm: return Rtm;
    case Auctioneer::RtmAccept: return RtmAccept;
    case Auctioneer::RtmCancel: return RtmCancel;
    case Auctioneer::Idle:
    case Auctioneer::Intro: break;
    }
    // Idle and Intro have no moments, and Play gives them a length of 0.
    return {};
}

void AuctionRoom::Play(Auctioneer act)
{
    ++m_Plays;
    m_Auctioneer    = act;
    m_AuctioneerAct = { .length = GetCues(act).empty() ? 0 : GetCues(act).back().seconds };
    m_Team          = -1;
    m_Bidder        = Bidder::Idle;
}

void AuctionRoom::Play(int team, Bidder act, float length)
{
    ++m_Plays;
    m_Auctioneer = Auctioneer::Idle;
    m_Team       = team;
    m_Bidder     = act;
    m_BidderAct  = { .length = length };
}

void AuctionRoom::Reset()
{
    Play(Auctioneer::Idle);
}

AuctionRoom::Bidder AuctionRoom::GetBidder(int team) const
{
    return team == m_Team ? m_Bidder : Bidder::Idle;
}

void AuctionRoom::Step(float seconds)
{
    const int  plays     = m_Plays;
    const auto advance   = [seconds](Act& act) { return std::exchange(act.seconds, act.seconds + seconds); };
    // The start is excluded and the end included, so a moment is reported once however the time is
    // cut: a step from 0.4 to 0.5 passes 0.5, and the next one, from 0.5, doesn't.
    const auto hasPassed = [](float from, const Act& act, float moment) { return from < moment && act.seconds >= moment; };

    if (m_Team == -1)
    {
        const float from = advance(m_AuctioneerAct);
        for (const Cue& cue : GetCues(m_Auctioneer))
            if (plays == m_Plays && hasPassed(from, m_AuctioneerAct, cue.seconds))
                m_Listener(cue.moment, -1);
        return;
    }

    // One long step may pass both moments of a bid: the paddle must be up before the bid is done.
    const float from = advance(m_BidderAct);
    // Kept for the second call, since the listener may change m_Team in the first.
    const int   team = m_Team;
    if (m_Bidder == Bidder::Bid && hasPassed(from, m_BidderAct, m_BidderAct.length * Raised))
        m_Listener(Moment::BidRaised, team);
    // Decides has no last moment: it lasts until another act is played.
    if (plays == m_Plays && m_Bidder != Bidder::Decides && hasPassed(from, m_BidderAct, m_BidderAct.length * Finished))
        m_Listener(GetLastMoment(m_Bidder), team);
}
