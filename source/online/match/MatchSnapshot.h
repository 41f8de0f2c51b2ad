#pragma once

#include "core/defines/MatchDefines.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "protocol/Value.h"

#include "online/session/MLUserData.h"

#include <optional>

// The running match, for a device that doesn't have it: because its game was killed, or because it begins to watch.
struct MatchSnapshot
{
    MatchInfo       book;            // without the elevens, which the receiver already has
    RoleValues      luck;            // random values for the next ball
    int             ballsBegun = 0;  // before it
    int             lastEvent  = 0;  // number of the last event that the sender has received from this player
    Protocol::Table lastEvents;      // of all players, see EventChannel::GetLastIds

    Defines::TossResult toss = Defines::TossResult::kNone;  // an older game doesn't send it
};

Protocol::Table                            ToTable(const MatchSnapshot& snapshot);
// The teams and terms of the match, for devices that don't have them yet
void                                       AddSession(Protocol::Table& data, const MLUserData& session);
MLUserData                                 ReadSession(const Protocol::Table& data, bool isFromOtherSide);
// `own` is the receiver's match before its first ball. Each device calls its own side the user's, so a match from the other
// side is turned round. None if the match can't be continued.
[[nodiscard]] std::optional<MatchSnapshot> ReadSnapshot(const Protocol::Table& data, const MatchInfo& own,
                                                        bool isFromOtherSide);
// Whether two score cards differ by no more than the last ball.
bool                                       GetIsWithinABall(const MatchInfo& card, const MatchInfo& own);
