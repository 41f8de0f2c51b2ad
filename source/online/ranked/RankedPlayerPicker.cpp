#include "online/ranked/RankedPlayerPicker.h"

#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"

#include <numeric>

using enum RankedCardType;
using Defines::PlayerCategory;

namespace
{
bool GetIsNational(RankedCardType pack)
{
    return pack >= Indian && pack <= NewZealand;
}
}

std::map<RankedCardType, int> GetPackContent(RankedCardType pack)
{
    switch (pack)
    {
    case Hero: return { { Hero, 2 }, { Platinum, 2 }, { Gold, 1 } };
    case Platinum: return { { Platinum, 2 }, { Gold, 4 }, { Silver, 1 } };
    case Gold: return { { Gold, 4 }, { Silver, 3 }, { Bronze, 1 } };
    case Silver: return { { Silver, 5 }, { Bronze, 3 } };
    case Bronze: return { { Bronze, 8 } };
    case Legends: return { { Legends, 2 }, { Gold, 3 } };
    case Pro: return { { Pro, 5 } };
    default: break;
    }
    return GetIsNational(pack) ? std::map<RankedCardType, int>{ { Gold, 2 }, { Silver, 2 }, { Bronze, 3 } }
                               : std::map<RankedCardType, int>{};
}

RankedPlayerPicker::RankedPlayerPicker(const std::vector<RankedPlayerDatum>& catalogue, RankedCards owned, Random& random)
    : m_Catalogue(catalogue)
    , m_Owned(std::move(owned))
    , m_Random(random)
{
    if (const RankedUserModel* team = RankedDataUpdater::Instance().GetModel())
        for (const std::vector<RankedAbsence>* absences : { &team->players_injured, &team->players_hired })
            for (const RankedAbsence& absence : *absences)
                if (absence.dt > Utility::GetTimestampNow())
                    m_Absent.push_back(absence.id);
}

RankedCards RankedPlayerPicker::GetPlayers(RankedCardType pack, std::optional<Defines::Nationality> nationality)
{
    return GetPlayers(GetPackContent(pack), GetIsNational(pack) ? nationality : std::nullopt);
}

RankedCards RankedPlayerPicker::GetPlayers(const std::map<RankedCardType, int>& counts,
                                           std::optional<Defines::Nationality>  nationality)
{
    RankedCards picked;
    const auto  pick = [&](RankedCardType type, int count) {
        Pick(picked, count, [type, nationality](const RankedPlayerDatum& card) {
            return card.CardType == type && (!nationality || card.Nationality == *nationality);
        });
    };
    for (const RankedCardType type : DrawnCardTypes)
        if (const auto count = counts.find(type); count != counts.end())
            pick(type, count->second);

    // A country may have too few players of a kind, also because some are injured. Then the best others complete the pack.
    std::size_t promised = 0;
    for (const auto& [type, count] : counts)
        promised += static_cast<std::size_t>(count);
    for (const RankedCardType type : DrawnCardTypes)
        if (counts.contains(type) && picked.size() < promised)
            pick(type, static_cast<int>(promised - picked.size()));
    return picked;
}

void RankedPlayerPicker::Pick(RankedCards& picked, int count, const Filter& fits)
{
    RankedCards pool;
    for (const RankedPlayerDatum& card : m_Catalogue)
        if (fits(card) && std::ranges::count(picked, &card) == 0)
            pool.push_back(&card);
    std::erase_if(pool, [this](const RankedPlayerDatum* card) { return std::ranges::count(m_Absent, card->ID) > 0; });

    RankedCards ownedOnes;
    if (!allowDuplicates)
    {
        const auto isNew = [this](const RankedPlayerDatum* card) { return std::ranges::count(m_Owned, card) == 0; };
        const auto owned = std::ranges::stable_partition(pool, isNew);
        ownedOnes.assign(owned.begin(), owned.end());
        pool.erase(owned.begin(), owned.end());
    }
    for (; count > 0 && !(pool.empty() && ownedOnes.empty()); --count)
    {
        if (pool.empty())
            pool.swap(ownedOnes);
        const float all = std::accumulate(pool.begin(), pool.end(), 0.0f,
                                          [](float sum, const RankedPlayerDatum* card) { return sum + card->Probability; });
        float       at  = m_Random.Float(0, all);
        auto        one = pool.begin();
        while (one + 1 != pool.end() && at >= (*one)->Probability)
            at -= (*one++)->Probability;
        picked.push_back(*one);
        pool.erase(one);
    }
}

RankedCards RankedPlayerPicker::GetStarterPack()
{
    RankedCards picked;
    const auto  pick = [&](RankedCardType type, PlayerCategory role, int count) {
        Pick(picked, count,
              [type, role](const RankedPlayerDatum& card) { return card.CardType == type && card.PlayerCategory == role; });
    };
    pick(Gold, PlayerCategory::kBatsman, 1);
    pick(Silver, PlayerCategory::kBatsman, 1);
    pick(Silver, PlayerCategory::kAllRounder, 1);
    pick(Silver, PlayerCategory::kBowler, 1);
    // Of the five bowlers two are spinners.
    const int spinners = picked.back()->GetIsSpinner() ? 1 : 2;
    pick(Bronze, PlayerCategory::kBatsman, 3);
    Pick(picked, spinners, [](const RankedPlayerDatum& card) {
        return card.CardType == Bronze && card.PlayerCategory == PlayerCategory::kBowler && card.GetIsSpinner();
    });
    pick(Bronze, PlayerCategory::kBowler, 4 - spinners);
    pick(Bronze, PlayerCategory::kWK, 2);
    pick(Bronze, PlayerCategory::kAllRounder, 2);
    return picked;
}

RankedCards RankedPlayerPicker::GetPlayersForHiring()
{
    RankedCards picked;
    for (const PlayerCategory role : { PlayerCategory::kBatsman, PlayerCategory::kBowler, PlayerCategory::kAllRounder })
        for (const std::array kinds : { std::array{ Legends, Hero }, std::array{ Gold, Platinum } })
        {
            // One player of each kind stands for it. Otherwise, the kind with more players would be offered more often.
            RankedCards candidates;
            for (const RankedCardType kind : kinds)
                Pick(candidates, 1, [role, kind](const RankedPlayerDatum& card) {
                    return card.PlayerCategory == role && card.CardType == kind;
                });
            Pick(picked, 1, [&](const RankedPlayerDatum& card) { return std::ranges::count(candidates, &card) > 0; });
        }
    return picked;
}
