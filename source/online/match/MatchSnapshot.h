#pragma once

#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "protocol/Value.h"

#include "online/session/MLUserData.h"

#include <optional>

// The running match, for a device that doesn't have it: its game was killed, or it begins to watch.
struct MatchSnapshot
{
    MatchInfo  book;            // without the elevens, which the reader has
    RoleValues luck;            // of the next ball
    int        ballsBegun = 0;  // before it
    int        lastEvent  = 0;  // that the sender has had from the reader
};

Protocol::Table                            ToTable(const MatchSnapshot& snapshot);
// The teams and the terms, for who hasn't them yet
void                                       AddSession(Protocol::Table& data, const MLUserData& session);
MLUserData                                 ReadSession(const Protocol::Table& data, bool isFromOtherSide);
// `own` is the reader's match before its first ball. Each device calls its own side the user's, so one from the other side is turned
// round. None for a match that can't be gone on with.
[[nodiscard]] std::optional<MatchSnapshot> ReadSnapshot(const Protocol::Table& data, const MatchInfo& own,
                                                        bool isFromOtherSide);
