#pragma once

#include "data/saves/DocumentName.h"
#include "match/gameplay/MatchInfo.h"

#include <optional>

// Where the current mode keeps its match, and what is saved beside it.
DocumentOptions GetMatchDocument();

// The match of the current mode, as it is kept from ball to ball. False, with a message to the player, if the disk refuses; the
// last ball's is then still there.
bool SaveMatch(const MatchInfo& match);

// None if there is none, or if it can't be gone on with.
[[nodiscard]] std::optional<MatchInfo> LoadMatch();

// Whether play can go on from this book, which may have come from anywhere.
bool GetIsPlayable(const MatchInfo& match);
