#include "data/ranked/RankedUserModel.h"

#include "data/ranked/RankedPlayerDatum.h"
#include "engine/reflection/Reflect.h"

REFLECT(RankedPlayerDatum)
{
    Base<PlayerDetails>();
    FIELD(CardType);
    FIELD(CardRating);
    FIELD(Probability);
    Field("Points", &Self::PlayerPoints);
}

REFLECT(RankedPlayerID)
{
    FIELD(uid);
    FIELD(cardType);
    FIELD(level);
    FIELD(contracts);
    FIELD(count);
    FIELD(spent);
}

REFLECT(RankedAbsence)
{
    FIELD(id);
    FIELD(dt);
}

REFLECT(RankedLevelGift)
{
    FIELD(pack);
    FIELD(cards);
    FIELD(jerseys);
    FIELD(logos);
    FIELD(bats);
}

REFLECT(RankedUserModel)
{
    FIELD(userId);
    FIELD(name);
    FIELD(s_logo_id);
    FIELD(s_jer_id);
    FIELD(s_bat);
    FIELD(mp);
    FIELD(mc);
    FIELD(exp);
    FIELD(settledMatch);
    FIELD(i_players);
    FIELD(unknownPlayers);
    FIELD(i_logos);
    FIELD(i_jer);
    FIELD(i_bat);
    FIELD(un_lvl);
    FIELD(shownLevel);
    FIELD(levelGift);
    FIELD(newPlayers);
    FIELD(captains);
    FIELD(teamExp);
    FIELD(players_injured);
    FIELD(players_hired);
    FIELD(MPDailyRewardAchivedInDay);
    FIELD(MPDailyRewardStartDate);
    FIELD(next_spin_dt);
    FIELD(spin_avl);
    FIELD(prob_spin_mp);
    FIELD(prob_spin_pack10);
    FIELD(mchPlyd2p);
    FIELD(roomRewardRequest);
    FIELD(takenGoods);
    FIELD(contestId);
    FIELD(contestReward);
    FIELD(grandPrizeTaken);
    FIELD(curSeason);
    FIELD(DeMerits);
    FIELD(ban);
    FIELD(reported);
    FIELD(flag);
    FIELD(BannedTill);
}

REFLECT(RankedSelectedPlayers)
{
    FIELD(players);
}

int RankedPlayerID::GetMaxContracts(RankedCardType type)
{
    switch (type)
    {
    case RankedCardType::Silver: return 5;
    case RankedCardType::Bronze: return 7;
    default: return 3;
    }
}

void RankedUserModel::Add(int uid, RankedCardType type)
{
    if (RankedPlayerID* owned = Find(uid))
        ++owned->count;
    else
    {
        i_players.push_back({ .uid = uid, .cardType = type, .contracts = RankedPlayerID::GetMaxContracts(type) });
        newPlayers.push_back(uid);
    }
}

void RankedUserModel::AddExperience(RankedTeamType team, int experience)
{
    exp = std::max(exp + experience, 0.0);
    teamExp[static_cast<std::size_t>(team)] += experience;
}

RankedPlayerID* RankedUserModel::Find(int uid)
{
    return const_cast<RankedPlayerID*>(std::as_const(*this).Find(uid));
}

const RankedPlayerID* RankedUserModel::Find(int uid) const
{
    const auto found = std::ranges::find(i_players, uid, &RankedPlayerID::uid);
    return found == i_players.end() ? nullptr : &*found;
}
