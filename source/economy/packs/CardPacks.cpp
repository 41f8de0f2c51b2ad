#include "economy/packs/CardPacks.h"

#include "data/tables/EncryptedTable.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

REFLECT(GachaData)
{
    FIELD(id);
    FIELD(name);
    FIELD(imageName);
    FIELD(coolDownTimeAfterUnlock);
    FIELD(rewardList);
}

REFLECT(GachasData)
{
    FIELD(gachas);
    FIELD(gemsPerHour);
}

namespace
{
constexpr float SecondsOfAnHour = 3600;

std::vector<Gacha>& GetSavedPacks()
{
    return GameManager::Instance()->GetUserProfile().gachasSaveData.Gachas;
}

Gacha* FindSavedPack(Gacha pack)
{
    const auto found = std::ranges::find(GetSavedPacks(), pack.tempID, &Gacha::tempID);
    return found != GetSavedPacks().end() ? &*found : nullptr;
}

TimerManager& GetPackTimers()
{
    return GameManager::Instance()->GetTimerManager();
}

int GetReminderId(Gacha pack)
{
    constexpr int FirstId = 1000;
    return FirstId + pack.tempID;
}

void RemindOf(Gacha pack)
{
    const float seconds = GetPackTimers().GetTimeRemainingInSeconds(CardPacks::GetTimerKey(pack));
    if (seconds > 0 && RemoteConfigHandler::Instance().GetMobileNotificationKeys().isGatcha)
        MobileNotificationManager::Instance().RemindLater(GetReminderId(pack), "A card pack is ready to open!", seconds,
                                                          CardPacks::GetTimerKey(pack));
}

// Shows how many new players get as far as opening a pack.
void ReportFirstPack(const char* step)
{
    if (!GameManager::Instance()->GetUserProfile().isGachaFTUECompleted)
        AnalyticsEvent::Instance().FTUEEvents(step, "Gacha_FTUE", false, "", "");
}
}

const GachaData* GachasData::GetID(int id) const
{
    const auto found = std::ranges::find(gachas, id, &GachaData::id);
    return found != gachas.end() ? &*found : nullptr;
}

CardPacks::CardPacks()
{
    if (LoadTable("Data/Economy/GachasData", m_Data))
        std::erase_if(GetSavedPacks(), [this](Gacha pack) { return !GetKind(pack); });
}

std::vector<Gacha> CardPacks::GetWaiting()
{
    return GetSavedPacks();
}

std::string CardPacks::GetTimerKey(Gacha pack)
{
    return "GachaID_" + std::to_string(pack.tempID);
}

PackState CardPacks::GetState(Gacha pack)
{
    const Gacha* saved = FindSavedPack(pack);
    if (!saved || !saved->isUnlocking)
        return PackState::Closed;
    return GetPackTimers().IsTimerRunning(GetTimerKey(pack)) ? PackState::Unlocking : PackState::Ready;
}

std::optional<Gacha> CardPacks::FindDue()
{
    const std::vector<Gacha> packs = GetWaiting();
    for (const PackState state : { PackState::Ready, PackState::Unlocking, PackState::Closed })
        if (const auto found = std::ranges::find(packs, state, &CardPacks::GetState); found != packs.end())
            return state == PackState::Unlocking ? std::nullopt : std::optional(*found);
    return {};
}

int CardPacks::GetGemsToOpen(Gacha pack) const
{
    const float hoursLeft = std::max(GetPackTimers().GetTimeRemainingInSeconds(GetTimerKey(pack)), 0.0f) / SecondsOfAnHour;
    const int   hours =
        GetState(pack) == PackState::Closed ? GetKind(pack)->coolDownTimeAfterUnlock : static_cast<int>(std::ceil(hoursLeft));
    return hours * m_Data.gemsPerHour;
}

bool CardPacks::Add(int id)
{
    if (GetSavedPacks().size() >= MostPacks || !m_Data.GetID(id))
        return false;
    const ProfileTransaction transaction;
    GetSavedPacks().push_back({ .id = id, .tempID = GameManager::Instance()->TempGachaID() });
    return true;
}

void CardPacks::StartUnlocking(Gacha pack)
{
    Gacha* saved = FindSavedPack(pack);
    if (!saved || std::exchange(saved->isUnlocking, true))
        return;
    const GachaData& kind = *GetKind(pack);
    GetPackTimers().RegisterTimeEvent(GetTimerKey(pack), {}, TimerManager::eUnitType::HOURS,
                                      static_cast<float>(kind.coolDownTimeAfterUnlock), true);
    RemindOf(pack);
    AnalyticsEvent::Instance().OnGatchUnlock(kind.name);
    if (std::ranges::count(GetSavedPacks(), true, &Gacha::isUnlocking) == 1)
        ReportFirstPack("Gacha_Step_1");
}

void CardPacks::TakeAnHourOff(Gacha pack)
{
    const ProfileTransaction transaction;
    const float              seconds = GetPackTimers().GetTimeRemainingInSeconds(GetTimerKey(pack)) - SecondsOfAnHour;
    GetPackTimers().RemoveTimerForKey(GetTimerKey(pack), false);
    GetPackTimers().RegisterTimeEvent(GetTimerKey(pack), {}, TimerManager::eUnitType::SECONDS,
                                      seconds);  // 0 or less: no time is left
    RemindOf(pack);
}

std::vector<ItemAttributes> CardPacks::Open(Gacha pack)
{
    const ProfileTransaction transaction;
    const GachaData&         kind = *GetKind(pack);
    if (!FindSavedPack(pack) ||
        !PurchaseManager::Instance().TryExchange(MakeCurrency(Wallet::Gems, GetGemsToOpen(pack)), kind.rewardList))
        return {};
    std::erase_if(GetSavedPacks(), [pack](Gacha saved) { return saved.tempID == pack.tempID; });
    GetPackTimers().RemoveTimerForKey(GetTimerKey(pack), false);
    MobileNotificationManager::Instance().CancelNotification(GetReminderId(pack));
    AnalyticsEvent::Instance().OnGatchOpen(kind.name);
    AnalyticsEvent::Instance().OnGatchReward(kind.name, kind.rewardList);
    ReportFirstPack("Gacha_Step_2");
    GameManager::Instance()->GetUserProfile().isGachaFTUECompleted = true;
    return kind.rewardList;
}
