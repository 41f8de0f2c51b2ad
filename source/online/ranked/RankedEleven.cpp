/*
 * Chooses, checks and stores the elevens of the ranked teams, and counts the contracts their cards
 * use. A saved eleven is only a list of IDs; loading it matches them against the inventory, and
 * when a card is gone, GetSelectedSquad builds the best eleven instead. At the start of a match
 * the contracts change and each card notes by how much, so that ReturnContracts can undo it later.
 * The check of the rules is separate from the building, as a small inventory may not yield a valid
 * eleven.
 */
#include "online/ranked/RankedEleven.h"

#include "data/ranked/RankedDataUpdater.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>
#include <numeric>

REFLECT_ENUM(RankedPremierLeagues, INDIAN_LEAGUE, PAKISTANI_LEAGUE, AUSTRALIAN_LEAGUE, WEST_INDIES_LEAGUE, ENGLISH_LEAGUE,
             BANGLADESH_LEAGUE, SOUTH_AFRICA_LEAGUE, NEW_ZEALAND_LEAGUE)

using Defines::PlayerCategory;

namespace
{
// Used both for building an eleven and for checking one, so that the two agree.
constexpr int LeastBowlers = 3;

// Until another league is chosen for a season
constexpr RankedPremierLeagues CurrentLeague = RankedPremierLeagues::INDIAN_LEAGUE;

// The league's enum value is the index into the table, so the rows must keep the order of the
// enumerators, and a new league needs its row at the same position.
struct NationalLeague
{
    Defines::Nationality country;
    const char*          title;
};
// By RankedPremierLeagues
constexpr std::array<NationalLeague, 8> NationalLeagues{ {
    { Defines::Nationality::India, "RANKED INDIAN LEAGUE" },
    { Defines::Nationality::Pakistan, "RANKED PAKISTANI LEAGUE" },
    { Defines::Nationality::Australia, "RANKED AUSTRALIAN LEAGUE" },
    { Defines::Nationality::Westindies, "RANKED WEST INDIES LEAGUE" },
    { Defines::Nationality::England, "RANKED ENGLISH LEAGUE" },
    { Defines::Nationality::Bangladesh, "RANKED BANGLADESH LEAGUE" },
    { Defines::Nationality::Southafrica, "RANKED SOUTH AFRICA LEAGUE" },
    { Defines::Nationality::Newzealand, "RANKED NEW ZEALAND LEAGUE" },
} };

// Each kind of team has its own document, and the league team one for each league. A changed name
// would no longer find the eleven that was saved under the old one.
DocumentOptions GetDocument(RankedTeamType type)
{
    switch (type)
    {
    case RankedTeamType::RankedUltimateTeam: return { .customName = "XISquadDatas_UT" };
    case RankedTeamType::RankedPremierLeagueTeam: return { .customName = "XISquadDatas_PL_" + ToText(CurrentLeague) };
    case RankedTeamType::RankedProTeam: return { .customName = "XISquadDatas_PP" };
    case RankedTeamType::RankedDefaultTeam: break;
    }
    return { .customName = "XISquadData" };
}

// Batting counts slightly more. Technique 70, timing 60, skill 50 and movement 40 give 1.1 * 130 +
// 90 = 233; with batting and bowling swapped it's 1.1 * 90 + 130 = 229.
float GetAllRounderScore(const RankedPlayerDatum& card)
{
    constexpr float BatWeight = 1.1f;
    return BatWeight * static_cast<float>(card.BattingTechnique + card.BattingTiming) +
           static_cast<float>(card.BowlingSkill + card.BowlingMovement);
}

struct ChosenSquad
{
    RankedCards cards;            // those that the player still has
    bool        isWhole = false;  // he has all that he chose
};

// Keeps the saved order and drops cards that are no longer owned, repeated ones and those beyond
// eleven.
ChosenSquad LoadChosenSquad(RankedTeamType type)
{
    const auto        saved = GamePrefsManager::Instance().Load<RankedSelectedPlayers>(GetDocument(type));
    const RankedCards owned = RankedDataUpdater::Instance().GetInventory();
    ChosenSquad       squad;
    for (const int uid : saved ? saved->players : std::vector<int>())
        if (const auto card = std::ranges::find(owned, uid, &RankedPlayerDatum::ID);
            card != owned.end() && std::ranges::count(squad.cards, *card) == 0 && squad.cards.size() < PlayersInTeam)
            squad.cards.push_back(*card);
    // Compares with what was saved, not with eleven: 8 saved and 8 found is whole, 11 saved and 10
    // found isn't. Without a save it's false.
    squad.isWhole = saved && squad.cards.size() == saved->players.size();
    return squad;
}

// Batsmen and keepers, then all-rounders, then bowlers; in each group the best first.
void SortIntoBattingOrder(RankedCards& eleven)
{
    // The group decides first, then the score, which is negated because the sort is ascending: an
    // all-rounder with 233 gets (1, -233) and comes before (1, -229). Equal cards keep their
    // order.
    const auto getRank = [](const RankedPlayerDatum* card) {
        switch (card->PlayerCategory)
        {
        case PlayerCategory::kAllRounder: return std::pair(1, -GetAllRounderScore(*card));
        case PlayerCategory::kBowler: return std::pair(2, -static_cast<float>(card->GetBowlingScore()));
        default: return std::pair(0, -static_cast<float>(card->GetBattingScore()));
        }
    };
    std::ranges::stable_sort(eleven, {}, getRank);
}
}

// The first flag that matches decides. Any other match gives the default team, even one that isn't
// ranked; GetIsRankedMatch tells those apart.
RankedTeamType GetRankedTeamType(Defines::MatchType match)
{
    using enum Defines::MatchType;
    return Has(match, RANKED_ULTIMATE_TEAM)    ? RankedTeamType::RankedUltimateTeam
           : Has(match, RANKED_PREMIER_LEAGUE) ? RankedTeamType::RankedPremierLeagueTeam
           : Has(match, RANKED_PRO_TEAM)       ? RankedTeamType::RankedProTeam
                                               : RankedTeamType::RankedDefaultTeam;
}

bool GetIsRankedMatch(Defines::MatchType match)
{
    using enum Defines::MatchType;
    return Has(match, RANKED_MULTIPLAYER | RANKED_ULTIMATE_TEAM | RANKED_PREMIER_LEAGUE | RANKED_PRO_TEAM);
}

RankedCards GetSelectedSquad(RankedTeamType type)
{
    const RankedDataUpdater& team  = RankedDataUpdater::Instance();
    const ChosenSquad        squad = LoadChosenSquad(type);
    return squad.isWhole ? squad.cards : GetBestEleven(team.GetInventory(), team.FindCaptain(type));
}

RankedCards GetSquadToManage(RankedTeamType type)
{
    const ChosenSquad squad = LoadChosenSquad(type);
    return type == RankedTeamType::RankedDefaultTeam || squad.cards.empty() ? GetSelectedSquad(type) : squad.cards;
}

// Tells only that something was saved; the eleven may be incomplete or contain cards that are lost
// by now.
bool GetHasSelectedSquad(RankedTeamType type)
{
    return GamePrefsManager::Instance().isPrefsFileExists<RankedSelectedPlayers>(GetDocument(type));
}

void SaveSelectedSquad(RankedTeamType type, const RankedCards& eleven)
{
    RankedSelectedPlayers saved;
    for (const RankedPlayerDatum* card : eleven)
        saved.players.push_back(card->ID);
    GamePrefsManager::Instance().Save(saved, GetDocument(type));
}

// Fills the scarce roles first, so that good batsmen can't use up the places of the keeper and the
// bowlers. The captain has his place before all others, whatever his role. With too few cards the
// result is shorter than eleven.
RankedCards GetBestEleven(const RankedCards& cards, const RankedPlayerDatum* captain, const RankedCards& reserves)
{
    RankedCards eleven;
    if (captain)
        eleven.push_back(captain);
    // Adds the best fitting cards, by a score, until there are `count` more.
    const auto add = [&](std::size_t count, const auto& fits, const auto& getScore) {
        // The reserves are asked only for what the cards left open: if 3 bowlers are wanted and
        // the cards have 2, one comes from the reserves.
        for (const RankedCards* source : { &cards, &reserves })
        {
            RankedCards fitting;
            // Cards already in the eleven are passed over and don't count towards the number
            // wanted, so a captain who bowls is joined by up to three more bowlers.
            for (const RankedPlayerDatum* card : *source)
                if (fits(*card) && std::ranges::count(eleven, card) == 0)
                    fitting.push_back(card);
            std::ranges::stable_sort(fitting, std::greater(), getScore);
            // The limit by free places also keeps the eleven from growing past PlayersInTeam, on
            // which this unsigned subtraction depends.
            fitting.resize(std::min({ fitting.size(), count, PlayersInTeam - eleven.size() }));
            eleven.insert(eleven.end(), fitting.begin(), fitting.end());
            count -= fitting.size();
        }
    };
    const auto getBatting = [](const RankedPlayerDatum* card) { return card->GetBattingScore(); };

    add(
        1, [](const RankedPlayerDatum& card) { return card.GetCanKeep(); },
        [](const RankedPlayerDatum* card) { return card->KeepingSkill; });
    add(
        LeastBowlers, [](const RankedPlayerDatum& card) { return card.GetCanBowl(); },
        [](const RankedPlayerDatum* card) { return card->GetBowlingScore(); });
    // Half of the free places, rounded up. After a captain, a keeper and three bowlers 6 are free,
    // so (6 + 1) / 2 = 3 go to batsmen and all-rounders.
    add((PlayersInTeam - eleven.size() + 1) / 2,
        [](const RankedPlayerDatum& card) {
            return card.PlayerCategory == PlayerCategory::kBatsman || card.PlayerCategory == PlayerCategory::kAllRounder;
        },
        getBatting);
    // Anyone may take the places still free, the best batting score first. The count is just large
    // enough; add cuts it down.
    add(PlayersInTeam, [](const RankedPlayerDatum&) { return true; }, getBatting);
    // Has to come last, since until here the cards stand in the order in which they were picked.
    SortIntoBattingOrder(eleven);
    return eleven;
}

// Reports only the first rule that is broken, so the player mends them one at a time. With one
// bowler, 3 - 1 = 2 are missing; more than three give a negative number and pass.
std::string CheckForRankedSquadCompositionRule(const RankedCards& eleven, int captain)
{
    if (eleven.empty())
        return "Please add Players to the playing XI squad";
    if (eleven.size() < PlayersInTeam)
        return "Please add min 11 players to the playing XI squad";
    if (std::ranges::none_of(eleven, &RankedPlayerDatum::GetCanKeep))
        return "Please add a wicket keeper to the playing XI squad";
    const int missing = LeastBowlers - static_cast<int>(std::ranges::count_if(eleven, &RankedPlayerDatum::GetCanBowl));
    if (missing == 1)
        return "Please add a bowler to the playing XI squad";
    if (missing > 1)
        return fmt::format("Please add {} bowlers to the playing XI squad", missing);
    if (std::ranges::count(eleven, captain, &RankedPlayerDatum::ID) == 0)
        return "Please add captain to the playing XI squad";
    return "";
}

float GetTeamPoints(const RankedCards& eleven)
{
    // Eleven cards rated 80 give 88, and no cards give 0. The start value must be a float, or each
    // step would cut off the fraction.
    return std::accumulate(eleven.begin(), eleven.end(), 0.0f,
                           [](float sum, const RankedPlayerDatum* card) { return sum + card->CardRating; }) /
           10;
}

int CountRole(const RankedCards& cards, PlayerCategory role)
{
    return static_cast<int>(std::ranges::count(cards, role, &RankedPlayerDatum::PlayerCategory));
}

Defines::Nationality GetRankedPremierLeagueNationalityCode()
{
    return NationalLeagues[static_cast<std::size_t>(CurrentLeague)].country;
}

const char* GetRankedPremierLeagueTitle()
{
    return NationalLeagues[static_cast<std::size_t>(CurrentLeague)].title;
}

void UpdateContractsAtMatchStart(RankedTeamType type)
{
    const RankedCards eleven = GetSelectedSquad(type);
    RankedDataUpdater::Instance().Change([&eleven](RankedUserModel& model) {
        for (RankedPlayerID& card : model.i_players)
        {
            const bool isPlaying = std::ranges::count(eleven, card.uid, &RankedPlayerDatum::ID) > 0;
            // Notes the real change, not the intended one. A playing card goes from 5 to 4 with
            // spent 1, a resting one from 5 to 6 with spent -1; one that is stopped by 0 or the
            // maximum has spent 0.
            const int  after     = std::clamp(card.contracts + (isPlaying ? -1 : 1), 0, card.GetMaxContracts());
            card.spent           = card.contracts - after;
            card.contracts       = after;
        }
    });
}

// Clears what an earlier match left in spent, so that ReturnContracts has nothing to undo for this
// one.
void StartMatchWithoutContracts()
{
    RankedDataUpdater::Instance().Change([](RankedUserModel& model) {
        for (RankedPlayerID& card : model.i_players)
            card.spent = 0;
    });
}

void ReturnContracts(RankedUserModel& model)
{
    // Resets spent as it's used, so a second call changes nothing. A resting card, with spent -1,
    // loses the contract it gained.
    for (RankedPlayerID& card : model.i_players)
        card.contracts += std::exchange(card.spent, 0);
}

// False without a model. An empty squad passes, since the composition is left to
// CheckForRankedSquadCompositionRule.
bool AllTeamPlayersHaveAvailableContracts(RankedTeamType type)
{
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    return model && std::ranges::all_of(GetSelectedSquad(type), [model](const RankedPlayerDatum* card) {
               return model->Find(card->ID)->contracts > 0;
           });
}
