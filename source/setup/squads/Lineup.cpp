/*
 * Picks, repairs and checks the eleven of one side, working on a Lineup whose eleven holds indices
 * into its squad. PickDefaultEleven tries the last eleven first, then the top of the squad, and
 * repeats MendEleven while that lowers the number from CountFaults. PutInEleven and AddGuestStar
 * change an eleven that already exists, FindBrokenRule words the first fault as a message, and
 * GetPlayingOrder gives the places for the match. Because places are indices, whatever inserts
 * into the squad must shift the eleven too, as AddGuestStar does.
 */
#include "setup/squads/Lineup.h"

#include "core/defines/Constants.h"
#include "core/defines/PlayerDefines.h"

#include <fmt/format.h>
#include <numeric>

namespace
{
constexpr std::size_t ElevenSize        = Defines::MAX_PLAYERS_SQUAD;
constexpr std::size_t SuperOverBatsmen  = 3;
constexpr std::size_t MostReplaced      = 2;  // in the last eleven: with more new players it is no longer the player's choice
constexpr int         MinBowlerCount    = 5;
constexpr int         MaxOverseasInClub = 4;

// Goes by the category, while GetCanBowl goes by the bowling type. The super over uses this one
// and the full eleven the other, so there a batsman with a bowling type counts as one of the five.
bool GetIsBowlerOrAllRounder(const PlayerDetails& player)
{
    return player.PlayerCategory == Defines::PlayerCategory::kBowler ||
           player.PlayerCategory == Defines::PlayerCategory::kAllRounder;
}

bool GetCanBowl(const PlayerDetails& player)
{
    return player.BowlingType != Defines::BowlerType::kNone;
}

bool GetCanKeep(const PlayerDetails& player)
{
    return player.KeepingSkill != 0;
}

int CountPlayers(const Lineup& lineup, bool (*counts)(const PlayerDetails& player))
{
    return static_cast<int>(std::ranges::count_if(lineup.eleven, [&](int place) { return counts(lineup.GetPlayer(place)); }));
}

// The number of faults of an eleven: missing bowlers or keepers, and too many overseas players
int CountFaults(const Lineup& lineup, const ElevenRules& rules)
{
    // Counts per player, so that one good exchange already lowers the sum. In a domestic league, 3
    // who can bowl, 6 overseas players and no keeper give 2 + 2 + 1 = 5 faults.
    const int bowlers  = std::max(MinBowlerCount - CountPlayers(lineup, &GetCanBowl), 0);
    const int overseas = rules.isDomestic ? std::max(CountPlayers(lineup, &GetIsOverseas) - MaxOverseasInClub, 0) : 0;
    return bowlers + overseas + (CountPlayers(lineup, &GetCanKeep) == 0 ? 1 : 0);
}

// Replaces one player with a reserve, if that reduces the faults; the last in the order who fits. False if no change helps.
bool MendEleven(Lineup& lineup, const ElevenRules& rules)
{
    // A result of true means that this number went down, so a caller that repeats the call comes
    // to an end.
    const int faults = CountFaults(lineup, rules);
    // The comparison comes before the decrement, so 11 rows are tried from 10 down to 0. With a
    // guest star it ends at row 1, which keeps him in row 0.
    for (std::size_t row = lineup.eleven.size(); faults > 0 && row-- > (lineup.hasGuestStar ? 1u : 0u);)
        for (int place = 0; place < std::ssize(lineup.squad); ++place)
        {
            if (std::ranges::count(lineup.eleven, place) > 0)
                continue;
            const int dropped = std::exchange(lineup.eleven[row], place);
            if (CountFaults(lineup, rules) < faults)
                return true;
            // No gain, so the former player returns before the next reserve is tried. A failed
            // call leaves the eleven as it was.
            lineup.eleven[row] = dropped;
        }
    return false;
}

std::vector<int> ListPlaces(std::size_t first, std::size_t end)
{
    // `end` is not included: 0 and 4 give 0, 1, 2, 3. It must not be below `first`, or the
    // unsigned difference wraps to a huge size.
    std::vector<int> places(end - first);
    std::iota(places.begin(), places.end(), static_cast<int>(first));
    return places;
}

// The last of equal ones. `end` if there is no specialist batsman.
std::vector<int>::iterator FindWeakestBatsman(const Lineup& lineup, std::vector<int>& places)
{
    auto weakest = places.end();
    for (auto place = places.begin(); place != places.end(); ++place)
        if (const PlayerDetails& player = lineup.GetPlayer(*place); player.PlayerCategory == Defines::PlayerCategory::kBatsman)
            if (weakest == places.end() || player.BattingTechnique <= lineup.GetPlayer(*weakest).BattingTechnique)
                weakest = place;
    return weakest;
}

// The three best batsmen, and the best bowler among the others.
std::vector<int> PickSuperOverFour(const Lineup& lineup)
{
    std::vector<int> places = ListPlaces(0, lineup.squad.size());
    // The pair compares the guest star's flag before the rating, so he leads the list however low
    // his rating is. Equal ratings keep the order of the squad.
    std::ranges::stable_sort(places, std::greater(), [&](int place) {
        return std::pair(lineup.hasGuestStar && place == 0, GetBattingRating(lineup.GetPlayer(place)));
    });
    const auto others = places.begin() + SuperOverBatsmen;
    // Here too the flag outranks the rating: a bowler with 40 beats a batsman with 90. The winner
    // is swapped into the fourth place before the list is cut to four. The caller makes sure that
    // the squad has more than three players.
    std::iter_swap(others, std::ranges::max_element(others, places.end(), {}, [&](int place) {
                       const PlayerDetails& player = lineup.GetPlayer(place);
                       return std::pair(GetIsBowlerOrAllRounder(player), GetBowlingRating(player));
                   }));
    places.resize(SuperOverBatsmen + 1);
    return places;
}

std::vector<int> FindPlaces(const Lineup& lineup, const std::vector<int>& ids)
{
    // Keeps the order of `ids` and skips those who are not in the squad, so a shorter result tells
    // the caller that somebody is missing.
    std::vector<int> places;
    for (const int id : ids)
        if (const auto player = std::ranges::find(lineup.squad, id, &PlayerDetails::ID); player != lineup.squad.end())
            places.push_back(static_cast<int>(player - lineup.squad.begin()));
    return places;
}

// The first reserve who leaves the fewest faults takes the place of a player who is no longer in the squad. False if the eleven
// can't play even so.
bool ReplaceMissing(Lineup& lineup, const ElevenRules& rules, const std::vector<int>& lastEleven)
{
    // The gaps must be filled from the front. If rows 4 and 7 are missing, the nine players left
    // become ten and then eleven, and those behind a gap move back to their old rows.
    for (std::size_t row = 0; row < lastEleven.size(); ++row)
    {
        if (!FindPlaces(lineup, { lastEleven[row] }).empty())
            continue;
        std::vector<int> reserves = ListPlaces(0, lineup.squad.size());
        std::erase_if(reserves, [&lineup](int place) { return std::ranges::count(lineup.eleven, place) > 0; });
        if (reserves.empty())
            return false;
        int& newcomer = *lineup.eleven.insert(lineup.eleven.begin() + static_cast<std::ptrdiff_t>(row), reserves.front());
        // The search writes a candidate into the row to count the faults with him there, so the
        // assignment at the end has to put the winner back. Equal counts favour the earlier
        // reserve.
        newcomer      = *std::ranges::min_element(reserves, {}, [&](int place) {
            newcomer = place;
            return CountFaults(lineup, rules);
        });
    }
    return CountFaults(lineup, rules) == 0;
}
}

std::vector<int> Lineup::GetElevenIds() const
{
    std::vector<int> ids;
    for (const int place : eleven)
        ids.push_back(GetPlayer(place).ID);
    return ids;
}

bool GetIsOverseas(const PlayerDetails& player)
{
    return player.Nationality != Defines::Nationality::India;
}

int GetBattingRating(const PlayerDetails& player)
{
    return (player.BattingTechnique + player.BattingTiming) / 2;
}

int GetBowlingRating(const PlayerDetails& player)
{
    return (player.BowlingSkill + player.BowlingMovement) / 2;
}

void PickDefaultEleven(Lineup& lineup, const ElevenRules& rules, const std::vector<int>& lastEleven)
{
    if (rules.isSuperOver && lineup.squad.size() > SuperOverBatsmen)
    {
        lineup.eleven = PickSuperOverFour(lineup);
        return;
    }
    // If the whole last eleven is still in the squad, it is kept as it is, without a check of the
    // rules.
    lineup.eleven = FindPlaces(lineup, lastEleven);
    if (lineup.eleven.size() == ElevenSize)
        return;
    // With two missing, 9 + 2 reaches 11 and the gaps are filled; with three, 8 + 2 does not. If
    // ReplaceMissing fails, the eleven it has changed is overwritten below.
    if (lastEleven.size() == ElevenSize && lineup.eleven.size() + MostReplaced >= ElevenSize &&
        ReplaceMissing(lineup, rules, lastEleven))
        return;

    lineup.eleven = ListPlaces(0, std::min(ElevenSize, lineup.squad.size()));
    // The guest star replaces the weakest batsman, not the last bowler.
    if (lineup.hasGuestStar && lineup.squad.size() > ElevenSize)
        if (const auto weakest = FindWeakestBatsman(lineup, lineup.eleven); weakest != lineup.eleven.end() && *weakest != 0)
        {
            // Place 11 is the twelfth of the squad, who would be the eleventh without the star in
            // front of him. The test for place 0 above keeps the star from being dropped himself.
            lineup.eleven.erase(weakest);
            lineup.eleven.push_back(ElevenSize);
        }
    // In a squad that was picked by hand, the first eleven may lack a keeper or bowlers.
    while (MendEleven(lineup, rules))
        std::ranges::sort(lineup.eleven);
}

void PutInEleven(Lineup& lineup, int row, int place)
{
    // With { 4, 7, 9 }, row 0 and place 9 the result is { 9, 7, 4 }. If the player already stands
    // in that row, nothing changes.
    int& taken = lineup.eleven[static_cast<std::size_t>(row)];
    if (const auto current = std::ranges::find(lineup.eleven, place); current != lineup.eleven.end())
        *current = taken;
    taken = place;
}

void AddGuestStar(Lineup& lineup, const PlayerDetails& star)
{
    if (std::exchange(lineup.hasGuestStar, true))
        return;
    lineup.squad.insert(lineup.squad.begin(), star);
    // The insertion has moved the whole squad up by one; without this step the places would point
    // to the wrong players.
    for (int& place : lineup.eleven)
        ++place;
    // After the shift, { 1, 2, 3 } with the weakest batsman at place 3 becomes { 1, 2, 1 } and
    // then { 0, 2, 1 }. If the opener is the weakest himself, or there is no specialist batsman,
    // the opener drops out.
    if (const auto weakest = FindWeakestBatsman(lineup, lineup.eleven); weakest != lineup.eleven.end())
        *weakest = lineup.eleven.front();
    lineup.eleven.front() = 0;
}

std::optional<std::string> FindBrokenRule(const Lineup& lineup, const ElevenRules& rules)
{
    if (rules.isSuperOver)
    {
        if (CountPlayers(lineup, &GetIsBowlerOrAllRounder) == 0)
            return "SELECT AT LEAST ONE BOWLER OR AN ALL-ROUNDER.";
        return std::nullopt;
    }
    if (CountPlayers(lineup, &GetCanBowl) < MinBowlerCount)
        return rules.isUser ? "SELECT AT LEAST 5 PLAYERS WHO CAN BOWL" : "SELECT AT LEAST 5 BOWLERS";
    if (CountPlayers(lineup, &GetCanKeep) == 0)
        return "SELECT AT LEAST ONE WICKET-KEEPER";
    if (rules.isDomestic && CountPlayers(lineup, &GetIsOverseas) > MaxOverseasInClub)
        return fmt::format("YOU CANNOT HAVE MORE THAN {} OVERSEAS PLAYERS IN YOUR SQUAD.", MaxOverseasInClub);
    return std::nullopt;
}

std::vector<int> GetPlayingOrder(const Lineup& lineup)
{
    std::vector<int>  order  = lineup.eleven;
    const std::size_t chosen = order.size();
    if (chosen == ElevenSize)
        return order;

    for (const int place : ListPlaces(chosen, lineup.squad.size()))
        if (order.size() < ElevenSize && !std::ranges::count(lineup.eleven, place))
            order.push_back(place);

    const auto             keeps    = [&](int place) { return lineup.GetPlayer(place).WicketkeeperPriority != 0; };
    const std::vector<int> everyone = ListPlaces(0, lineup.squad.size());
    const auto             keeper   = std::ranges::find_if(everyone, keeps);
    // The keeper takes the first row after the chosen ones, row 4 in a super over, so none of them
    // is lost. He can't be in the order twice, because this happens only if nobody in it keeps.
    if (keeper != everyone.end() && order.size() > chosen && std::ranges::none_of(order, keeps))
        order[chosen] = *keeper;
    return order;
}
