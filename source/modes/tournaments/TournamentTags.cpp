/*
 * Holds a fixed table that translates a tag into a name, a menu list, a product and a tournament
 * type. The tag isn't stored in the rows: it is the position, so a row that is inserted, removed
 * or moved renumbers those behind it. Tag 14, for example, is the row "WORLD CUP" with product 83
 * and WORLD_CUP_2023. A row too many doesn't compile, but a row too few leaves an entry with an
 * empty name at the end.
 */
#include "modes/tournaments/TournamentTags.h"

#include <array>

namespace
{
// In the order of the tags, which the poll's configuration uses. The products have another order.
constexpr std::array<TournamentTag, TournamentTagCount> Tags{ {
    { "ASSOCIATE", TagClass::International, 72, TournamentType::NONE },
    { "QzPL", TagClass::Domestic, 79, TournamentType::IPL_2023 },
    { "CRUSADE", TagClass::Mode, 76, TournamentType::WORLD_CUP_2015 },
    { "QzPL AUCTION", TagClass::Mode, 80, TournamentType::NONE },
    { "ENGLISH BASH", TagClass::Domestic, 91, TournamentType::NONE },
    { "UNDER 19 WC", TagClass::International, 82, TournamentType::NONE },
    { "SUPER OVER", TagClass::Mode, 81, TournamentType::NONE },
    { "TRI SERIES", TagClass::International, 90, TournamentType::NONE },
    { "BSL", TagClass::Domestic, 74, TournamentType::IPL_2022 },
    { "AUSSIE 20-20", TagClass::Domestic, 73, TournamentType::IPL_2021 },
    { "ASIA CUP", TagClass::International, 71, TournamentType::ASIA_CUP_2023 },
    { "MASTER CUP", TagClass::International, 77, TournamentType::LEGENDS_CUP },
    { "CHAMPIONS CUP", TagClass::International, 75, TournamentType::T20_WORLD_CUP_2022 },
    { "PPL", TagClass::Domestic, 78, TournamentType::PAKISTAN_PREMIER_LEAGUE },
    { "WORLD CUP", TagClass::International, 83, TournamentType::WORLD_CUP_2023 },
    { "WIPL", TagClass::Domestic, 95, TournamentType::NONE },
    { "QUIZ", TagClass::Mode, -1, TournamentType::NONE },
    { "TOUR", TagClass::Mode, 98, TournamentType::CAMPAIGN_MODE },
    { "TEST MATCH", TagClass::Mode, -1, TournamentType::NONE },
    { "NETS", TagClass::Mode, -1, TournamentType::NONE },
    { "RoadToWorldCup", TagClass::Mode, -1, TournamentType::NONE },
    { "WC75", TagClass::None, -1, TournamentType::NONE },
    { "WC79", TagClass::None, -1, TournamentType::NONE },
    { "WC83", TagClass::None, -1, TournamentType::NONE },
    { "WC87", TagClass::None, -1, TournamentType::NONE },
    { "WC92", TagClass::None, -1, TournamentType::NONE },
    { "WC96", TagClass::None, -1, TournamentType::NONE },
    { "WC99", TagClass::None, -1, TournamentType::NONE },
    { "WC03", TagClass::None, -1, TournamentType::NONE },
    { "WC07", TagClass::None, -1, TournamentType::NONE },
    { "WC11", TagClass::None, -1, TournamentType::WORLD_CUP_2011 },
    { "WC15", TagClass::None, -1, TournamentType::WORLD_CUP_2015 },
    { "WC19", TagClass::None, 102, TournamentType::WORLD_CUP_2019 },
    { "Ashes19", TagClass::None, 105, TournamentType::NONE },
    { "Test_Championship", TagClass::None, 106, TournamentType::TEST_CHAMPIONSHIP },
    { "t10_league", TagClass::None, 107, TournamentType::NONE },
    { "RoadToQzPL", TagClass::None, -1, TournamentType::NONE },
    { "QzPL08", TagClass::None, 122, TournamentType::NONE },
    { "QzPL09", TagClass::None, 123, TournamentType::NONE },
    { "QzPL10", TagClass::None, 124, TournamentType::NONE },
    { "QzPL11", TagClass::None, 125, TournamentType::NONE },
    { "QzPL12", TagClass::None, 126, TournamentType::NONE },
    { "QzPL13", TagClass::None, 127, TournamentType::IPL_2013 },
    { "QzPL14", TagClass::None, 128, TournamentType::NONE },
    { "QzPL15", TagClass::None, 129, TournamentType::NONE },
    { "QzPL16", TagClass::None, 130, TournamentType::NONE },
    { "QzPL17", TagClass::None, 116, TournamentType::NONE },
    { "QzPL18", TagClass::None, 118, TournamentType::NONE },
    { "QzPL19", TagClass::None, 120, TournamentType::NONE },
    { "CHALLENGE MODE", TagClass::None, -1, TournamentType::NONE },
    { "LPL2020", TagClass::None, -1, TournamentType::NONE },
} };
}

// A pointer that isn't null only means that the tag exists. Many rows have TournamentType::NONE or
// the product -1, as tag 16 has both, so callers must check the member they need. The way back
// from a type to a tag isn't unique either: WORLD_CUP_2015 stands at tags 2 and 31. The table is
// constant and lives as long as the program, so the pointer may be kept.
const TournamentTag* FindTournamentTag(int tag)
{
    // The range is checked before the cast, since -1 would turn into a huge index. Tag 50 gives
    // the last row, 51 gives null.
    return tag >= 0 && tag < TournamentTagCount ? &Tags[static_cast<std::size_t>(tag)] : nullptr;
}
