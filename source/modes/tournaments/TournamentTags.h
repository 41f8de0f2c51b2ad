#pragma once

#include "core/defines/TournamentType.h"

#include <string_view>

// The poll and the older menu's list number the tournaments in their own way: by tags, from 0 to 50.
enum class TagClass { None, International, Domestic, Mode };

struct TournamentTag
{
    std::string_view name;  // as in the list
    TagClass         list       = TagClass::None;
    int              productId  = -1;                    // a StoreTransactionHandler::ProductID; -1: it has none
    TournamentType   tournament = TournamentType::NONE;  // the tournament that is played under this tag
};

inline constexpr int TournamentTagCount = 51;

const TournamentTag* FindTournamentTag(int tag);  // null outside 0 to 50
