/*
 * Gives a user without a ranked team a sample one: cards spread over the whole list, some of them
 * double, some without contracts and one injured. The model is finished first and then moved into
 * RankedDataUpdater; gems and a league standing follow.
 */
#include "tools/ranked/RankedSample.h"

#include "core/defines/Wallet.h"
#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

REFLECT(RankedSample)
{
    FIELD(m_Cards);
    FIELD(m_Experience);
    FIELD(m_Season);
    FIELD(m_Gems);
}

void RankedSample::OnStart()
{
    constexpr std::int64_t Injury = 30 * 3600;

    RankedDataUpdater& team = RankedDataUpdater::Instance();
    // An existing team is kept, and then gems and profile stay unchanged too.
    if (team.GetModel())
        return;
    RankedUserModel model{ .name = "Samplers", .s_logo_id = 2, .s_jer_id = 3, .mp = 900, .mc = 25000, .un_lvl = { 0 } };
    model.exp       = m_Experience;
    model.curSeason = m_Season;
    // Cards of all tiers
    const std::vector<RankedPlayerDatum>& all  = team.GetPlayerList();
    // With 200 cards and m_Cards at 30 the step is 6, which takes cards 0, 6 and so on to 174. A
    // list shorter than m_Cards gives step 1. m_Cards must not be 0.
    const std::size_t                     step = std::max<std::size_t>(all.size() / static_cast<std::size_t>(m_Cards), 1);
    for (std::size_t i = 0; i < all.size() && std::ssize(model.i_players) < m_Cards; i += step)
        model.Add(all[i].ID, all[i].CardType);
    for (std::size_t i = 0; i < model.i_players.size(); i += 7)
        model.i_players[i].count = 2;
    for (std::size_t i = 0; i < model.i_players.size(); i += 3)
        model.i_players[i].contracts = 0;
    // Needs at least two cards. Card 1 is in neither loop above, so it is injured but keeps its
    // contracts.
    model.players_injured = { { model.i_players[1].uid, Utility::GetTimestampNow() + Injury } };
    model.newPlayers.clear();
    team.CreateNewRankedModel(std::move(model));
    GameManager::Instance()->GetUserWallet().Add(Wallet::Gems, m_Gems);
    UserProfile& profile       = GameManager::Instance()->GetUserProfile();
    profile.mPPlayerRank       = MPPlayerRank::Amateur2;
    profile.bucketID           = 1;
    profile.cuurentLeagueScore = 240;
}
