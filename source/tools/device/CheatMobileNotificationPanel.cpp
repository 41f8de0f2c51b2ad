#include "tools/device/CheatMobileNotificationPanel.h"

#include "core/util/Dates.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "engine/Words.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/chrono.h>

REFLECT(CheatMobileNotificationPanel)
{
    FIELD(m_Title);
    FIELD(m_Body);
    FIELD(m_DeliveryTimeinSeconds);
    FIELD(m_ResultText);
    FIELD(m_RemoteConfigDataText);
    METHOD(OnSendNotification);
}

void CheatMobileNotificationPanel::OnStart()
{
    // The tables are missing only if this scene was started directly.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();

    const MobileNotificationKeys keys   = RemoteConfigHandler::Instance().GetMobileNotificationKeys();
    const auto                   toWord = [](bool isOn) { return isOn ? "True" : "False"; };
    SetWords(m_RemoteConfigDataText,
             fmt::format("isGatcha : {}    isNoAds : {}     isFreeRewards : {}    isSuperDiscount : {}", toWord(keys.isGatcha),
                         toWord(keys.isNoAds), toWord(keys.isFreeRewards), toWord(keys.isSuperDiscount)));
}

void CheatMobileNotificationPanel::OnSendNotification()
{
    constexpr double MostSeconds = 1e7;

    const std::optional<double> seconds = ReadNumber<double>(m_DeliveryTimeinSeconds.Get()->GetText());
    if (!seconds || !(*seconds >= 0 && *seconds <= MostSeconds))
        return SetWords(m_ResultText, "Delivery Time is not in proper format");
    const auto delay = static_cast<std::int64_t>(*seconds * TicksInASecond);
    MobileNotificationManager::Instance().SendNotification({ .title         = m_Title.Get()->GetText(),
                                                             .body          = m_Body.Get()->GetText(),
                                                             .deliveryTicks = Clock::Get().GetUtcTicks() + delay });
    const std::int64_t local = Utility::ConvertDatetimeToTimestamp(Clock::Get().GetLocalTicks() + delay);
    SetWords(m_ResultText, fmt::format("Message Scheduled :: Title : {} \n Message :: {} \n Time : {:%F %T} ",
                                       m_Title.Get()->GetText(), m_Body.Get()->GetText(), fmt::gmtime(local)));
}
