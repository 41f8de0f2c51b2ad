#include "online/buffs/MatchBuffs.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/reflection/Reflect.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

using namespace MLEventCodes;
using Protocol::Table;

REFLECT(MatchBuffs)
{}

namespace
{
constexpr std::size_t MostBuffs = 4;
}

void MatchBuffs::OnCreate()
{
    MLManager::Instance().GetEvents().onEvent.Add(this, &MatchBuffs::OnEvent);
}

void MatchBuffs::OnDestroy()
{
    if (MLManager::IsIntanceCreated())
        MLManager::Instance().GetEvents().onEvent.RemoveAll(this);
}

void MatchBuffs::Announce() const
{
    Table buffs;
    for (std::size_t i = 0; i < m_Equipped.size(); ++i)
        buffs.Set(Params[i], static_cast<std::int32_t>(m_Equipped[i]));
    MLManager::Instance().GetEvents().RaiseEvent(kSelectedGameBuffData, std::move(buffs));
}

void MatchBuffs::ConsumeMultiplayerBuff()
{
    std::optional<MLUserData> match = LoadSession();
    if (match && match->hasPaidBuffs)
    {
        m_Equipped = match->buffs;
        return;
    }
    Consume();
    if (!match)
        return;
    match->buffs        = m_Equipped;
    match->hasPaidBuffs = true;
    SaveSession(*match);
}

void MatchBuffs::Consume()
{
    GameManager& game = *GameManager::Instance();
    if (!GetIsRankedMatch(game.GetMatchType()))
        m_Equipped.clear();  // those of the last tour
    std::erase_if(m_Equipped, [&](MultiplayerBuffItemID buff) {
        const bool isOwned = game.GetUserProfile().GetMultiplayerBuffItemAvailableQuantity(buff) > 0;
        if (isOwned)
            game.GetUserProfile().ConsumeMultiplayerBuffItem(buff);
        return !isOwned;
    });
    if (m_Equipped.empty())
        return;
    game.GetUserProfile().onlineStake.buffs = m_Equipped;
    game.SaveUserProfileData();
}

void MatchBuffs::Use(MultiplayerBuffItemID buff) const
{
    MLManager::Instance().GetEvents().RaiseEvent(kSelectedGameBuff, { { Params[0], static_cast<std::int32_t>(buff) } });
}

void MatchBuffs::SaveLeft(List buffs) const
{
    std::optional<MLUserData> match = LoadSession();
    if (!match || match->buffs == buffs)
        return;
    match->buffs = std::move(buffs);
    SaveSession(*match);
}

void MatchBuffs::OnEvent(const RoomEvent& event)
{
    const Table* data = std::get_if<Table>(&event.payload);
    if (!data || !MLManager::Instance().FindSender(event))
        return;
    const auto read = [&](std::size_t i) {
        const auto* item = GameDataReader::Instance().GetMultipleyrBuffItem(
            static_cast<MultiplayerBuffItemID>(data->Get<std::int32_t>(Params[i])));
        return item ? item->productID : MultiplayerBuffItemID::None;
    };
    if (event.code == kSelectedGameBuffData)
    {
        m_Opponents.clear();
        for (std::size_t i = 0; i < MostBuffs; ++i)
            if (const MultiplayerBuffItemID buff = read(i); buff != MultiplayerBuffItemID::None)
                m_Opponents.push_back(buff);
        onOpponentsKnown.Call();
    }
    else if (event.code == kSelectedGameBuff && read(0) != MultiplayerBuffItemID::None)
        onUsedByOpponent.Call(read(0));
}
