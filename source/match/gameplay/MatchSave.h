#pragma once

#include "data/saves/DocumentName.h"
#include "match/gameplay/MatchInfo.h"

#include <optional>

// The document in which the current mode saves its match, with its options.
DocumentOptions GetMatchDocument();

// Saves the match of the current mode, after each ball. False, with a message to the player, if it can't be written; the save
// of the last ball is then kept.
bool SaveMatch(const MatchInfo& match);

// None if there is no saved match, or if it can't be resumed.
[[nodiscard]] std::optional<MatchInfo> LoadMatch();

// Whether play can continue with this match. It may come from a file or from a peer.
bool GetIsPlayable(const MatchInfo& match);
