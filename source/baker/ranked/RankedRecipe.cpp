/*
 * Turns the squads into one table of cards, steered by a file of numbers. BakeCards sorts the
 * current players by rating and deals out the kinds from the top, then FillCountry changes kinds
 * where a country has too few. Players still without a kind are dropped before the legends are
 * appended, which bring their own kind and probability. TellApart and CheckCards come last because
 * they must see the complete list. The steps rely on the order of the list, best first.
 */
#include "baker/TableFile.h"
#include "data/ranked/RankedPlayerDatum.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>
#include <set>

// Creates the cards of online teams from all squads: current players in five kinds, and the best former players as legends.
namespace
{
using enum RankedCardType;
using Defines::PlayerCategory;

struct Kind
{
    RankedCardType type        = None;
    int            cards       = 0;
    float          probability = 0;
};

// What can be set without changing code. A type in leastOfCountry must be in kinds as well,
// because BakeCards looks up the probability of the finished cards there.
struct CardsFile
{
    std::vector<Kind>                 kinds;           // the best first; remaining players get no card
    int                               legends = 0;     // number per country
    std::vector<Defines::Nationality> countries;       // countries with their own packs
    std::vector<Kind>                 leastOfCountry;  // minimum numbers, so that such a pack can be filled
    int                               lastPlayer = 0;  // players with higher ids get no card
    std::vector<int>                  aheadOfEquals;   // players who come before others with the same rating
};
}

REFLECT(Kind)
{
    FIELD(type);
    FIELD(cards);
    FIELD(probability);
}

REFLECT(CardsFile)
{
    FIELD(kinds);
    FIELD(legends);
    FIELD(countries);
    FIELD(leastOfCountry);
    FIELD(lastPlayer);
    FIELD(aheadOfEquals);
}

namespace
{
constexpr float LeastRating = 60, MostRating = 95;
constexpr float LegendProbability = 1;
constexpr float RatingPerPoint    = 5;  // the best rating, 85, gives 15 points
constexpr int   FreePoints        = 2;

// Takes the best of batting, bowling and, for all-rounders, a mix of both. With 70 in each, the
// mix gives 140 * 0.57 = 79.8 and wins; with 80 and 40 it gives 68.4, so the batting counts.
float GetRating(const PlayerDetails& player)
{
    const float batting = static_cast<float>(player.BattingTechnique + player.BattingTiming) / 2;
    const float bowling = static_cast<float>(player.BowlingSkill + player.BowlingMovement) / 2;
    const float both    = player.PlayerCategory == PlayerCategory::kAllRounder ? (batting + bowling) * 0.57f : 0;
    return std::clamp(std::max({ batting, bowling, both }), LeastRating, MostRating);
}

// Reads either the squads with "Legends" in their path or all the others. The result is sorted by
// rating, best first, and equal players stay in the order in which they were read. ChooseLegends
// and FillCountry depend on that.
std::vector<RankedPlayerDatum> ReadPlayers(Baking& baking, bool areLegends)
{
    std::vector<RankedPlayerDatum> cards;
    std::set<int>                  ids;
    for (const std::string& squad : baking.Find("Data/Squad_new/*.json"))
    {
        if ((squad.find("Legends") != std::string::npos) != areLegends)
            continue;
        for (const PlayerDetails& player : ReadRecord<std::vector<PlayerDetails>>(baking, squad))
        {
            // A player can be in several squads. The first one read gives him his card, and later
            // entries are ignored even if their skills differ.
            if (!ids.insert(player.ID).second)
                continue;
            RankedPlayerDatum& card           = cards.emplace_back();
            static_cast<PlayerDetails&>(card) = player;
            card.CardRating                   = GetRating(player);
            // The cast drops the fraction: 84 / 5 = 16.8 becomes 16, and so 14 points. As ratings
            // are limited to 60 to 95, points range from 10 to 17.
            card.PlayerPoints                 = static_cast<int>(card.CardRating / RatingPerPoint) - FreePoints;
        }
    }
    std::ranges::stable_sort(cards, std::greater(), &RankedPlayerDatum::CardRating);
    return cards;
}

// If a country has too few cards of a kind, its next best players move up or down into it.
void FillCountry(std::vector<RankedPlayerDatum>& cards, const CardsFile& file, Defines::Nationality country)
{
    // Filling one kind can take cards from another, and only entries further down this list count
    // them again. So the order of leastOfCountry matters.
    for (const Kind& least : file.leastOfCountry)
    {
        const auto isThere = [&](const RankedPlayerDatum& card) {
            return card.Nationality == country && card.CardType == least.type;
        };
        // The difference is signed, so a surplus gives a negative number and no rounds. With 3
        // wanted and 1 there, two rounds change one card each. If no card qualifies, the rounds
        // end without a change, and the country stays short.
        for (auto missing = least.cards - std::ranges::count_if(cards, isThere); missing > 0; --missing)
        {
            // The first match is the best one, because the cards are sorted. Players without a
            // kind count as candidates too, so this can create more cards than kinds asks for.
            const auto next = std::ranges::find_if(cards, [&](const RankedPlayerDatum& card) {
                return card.Nationality == country && (card.CardType > least.type || card.CardType == None) &&
                       card.CardType != Legends && card.CardType != Pro;
            });
            if (next != cards.end())
            {
                next->CardType = least.type;
                continue;
            }
            // If there are none below, the weakest of the better ones moves down.
            const auto last = std::find_if(cards.rbegin(), cards.rend(), [&](const RankedPlayerDatum& card) {
                return card.Nationality == country && card.CardType == Silver && least.type == Bronze;
            });
            if (last != cards.rend())
                last->CardType = least.type;
        }
    }
}

std::vector<RankedPlayerDatum> ChooseLegends(Baking& baking, const CardsFile& file)
{
    std::vector<RankedPlayerDatum>      legends = ReadPlayers(baking, true);
    std::map<Defines::Nationality, int> counts;
    // Counts while it erases, which works because the list is visited from best to worst. With 2
    // legends per country, the third one of a country raises its count to 3 and goes. The counts
    // are captured by reference, so they survive copies of the lambda.
    std::erase_if(legends, [&](const RankedPlayerDatum& card) { return ++counts[card.Nationality] > file.legends; });
    for (RankedPlayerDatum& card : legends)
    {
        card.CardType    = Legends;
        card.Probability = LegendProbability;
    }
    return legends;
}

// Checks that there are enough cards of each kind for packs, the first team and hired players.
void CheckCards(Baking& baking, const std::vector<RankedPlayerDatum>& cards)
{
    // A keeper must be able to keep and a bowler to bowl. Legends are checked as well.
    for (const RankedPlayerDatum& card : cards)
        if ((card.PlayerCategory == PlayerCategory::kWK && !card.GetCanKeep()) ||
            (card.PlayerCategory == PlayerCategory::kBowler && !card.GetCanBowl()))
            baking.Fail(fmt::format("{} (player {}) lacks the skill of his own role, so no eleven could count on him.",
                                    card.Name, card.ID));
    struct Need
    {
        RankedCardType type;
        PlayerCategory role;
        int            count;
    };
    // Minimum numbers over all countries together. Each shortage gets its own message, so that all
    // can be corrected at once.
    constexpr Need Needs[]{
        { Bronze, PlayerCategory::kBatsman, 3 },     { Bronze, PlayerCategory::kBowler, 4 },
        { Bronze, PlayerCategory::kWK, 2 },          { Bronze, PlayerCategory::kAllRounder, 4 },
        { Silver, PlayerCategory::kBatsman, 1 },     { Silver, PlayerCategory::kBowler, 1 },
        { Silver, PlayerCategory::kAllRounder, 1 },  { Gold, PlayerCategory::kBatsman, 1 },
        { Hero, PlayerCategory::kBatsman, 1 },       { Hero, PlayerCategory::kBowler, 1 },
        { Platinum, PlayerCategory::kBatsman, 1 },   { Platinum, PlayerCategory::kBowler, 1 },
        { Legends, PlayerCategory::kBatsman, 1 },    { Legends, PlayerCategory::kBowler, 1 },
        { Legends, PlayerCategory::kAllRounder, 1 }, { Platinum, PlayerCategory::kAllRounder, 1 },
    };
    for (const Need& need : Needs)
    {
        const auto count = std::ranges::count_if(cards, [&need](const RankedPlayerDatum& card) {
            return card.CardType == need.type && card.PlayerCategory == need.role;
        });
        if (count < need.count)
            baking.Fail(fmt::format("{} has {} cards of the role {}, and needs {}. Change the kinds.", ToText(need.type), count,
                                    ToText(need.role), need.count));
    }
}

// Players recognise cards by their faces, so no two may look the same. This changes the later one's hair, then his beard.
void TellApart(std::vector<RankedPlayerDatum>& cards)
{
    constexpr int HairStyles = 22, BeardStyles = 23;

    std::set<std::tuple<int, int, int, int>> looks;
    for (RankedPlayerDatum& card : cards)
        for (int tries = 1; !looks.emplace(card.FaceMap, card.FaceBlendIndex, card.HairType, card.BeardType).second; ++tries)
        {
            // The remainder plus 1 stays within 1 to 22, so style 22 is followed by 1. After 22
            // tries all hair styles have been used with this beard, and the beard moves on by one.
            // That gives 22 * 23 = 506 looks for one face.
            card.HairType = card.HairType % HairStyles + 1;
            if (tries % HairStyles == 0)
                card.BeardType = card.BeardType % BeardStyles + 1;
        }
}

void BakeCards(Baking& baking)
{
    const CardsFile                file  = ReadRecord<CardsFile>(baking);
    std::vector<RankedPlayerDatum> cards = ReadPlayers(baking, false);
    // Must come before the kinds are dealt out, or these players would use up cards. Legends are
    // read later and aren't affected by this limit.
    std::erase_if(cards, [&file](const RankedPlayerDatum& card) { return card.ID > file.lastPlayer; });
    // Pairs compare the rating first and then whether the player is listed, 1 before 0. So the
    // list decides between equals but can't lift anyone above a better rating.
    std::ranges::stable_sort(cards, std::greater(), [&file](const RankedPlayerDatum& card) {
        return std::pair(card.CardRating, std::ranges::count(file.aheadOfEquals, card.ID));
    });
    // Runs on through all kinds: with 10 cards of the first and 20 of the second, they get the
    // players 0 to 9 and 10 to 29. It stops early if there are too few players.
    std::size_t next = 0;
    for (const Kind& kind : file.kinds)
        for (int i = 0; i < kind.cards && next < cards.size(); ++i)
            cards[next++].CardType = kind.type;
    for (const Defines::Nationality country : file.countries)
        FillCountry(cards, file, country);
    std::erase_if(cards, [](const RankedPlayerDatum& card) { return card.CardType == None; });
    // Has to follow FillCountry, because a card's probability belongs to its final kind.
    for (RankedPlayerDatum& card : cards)
        card.Probability = std::ranges::find(file.kinds, card.CardType, &Kind::type)->probability;

    std::ranges::move(ChooseLegends(baking, file), std::back_inserter(cards));
    TellApart(cards);
    CheckCards(baking, cards);
    WriteTable(baking, "Data/RankedPlayers", cards);
}

const Recipe s_Cards({ .files = "Data/Multiplayer/RankedCards.json", .bake = &BakeCards });
}
