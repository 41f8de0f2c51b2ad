#pragma once

#include "core/defines/TournamentType.h"

#include <string_view>

// Tournaments have a second numbering, in the players' poll and on the older menu's list: their tags, 0 to 50.
enum class TagClass { None, International, Domestic, Mode };

struct TournamentTag
{
    std::string_view name;  // as the list shows it
    TagClass         list       = TagClass::None;
    int              productId  = -1;                    // a StoreTransactionHandler::ProductID; -1: it has none
    TournamentType   tournament = TournamentType::NONE;  // that is played under this tag
};

inline constexpr int TournamentTagCount = 51;

const TournamentTag* FindTournamentTag(int tag);  // none outside 0 to 50
