/*
 * Fetches values from the server as JSON, keeps them as texts by key and answers lookups from
 * them. TakeAnswer leads an answer through its steps: Activate replaces the values, UpdateData
 * copies some into the public fields, and JudgeVersion finds the status for the listeners. The
 * answer is also written to a file, and the address of its server to the preferences, so that
 * OnCreate can activate it in a later run before anything is fetched.
 */
#include "user/remote/RemoteConfigHandler.h"

#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "core/settings/Release.h"
#include "core/settings/ServerAddress.h"
#include "core/util/Dates.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/Words.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/net/Http.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

#include <fmt/chrono.h>
#include <nlohmann/json.hpp>

REFLECT(RemoteConfigHandler)
{}
REFLECT_ENUM(RemotConfigDataDownloadStatus, NONE, ALL_CLEAR, DOWNLOAD_FAIL, FORCE_UPDATE, SERVER_MAINTENANCE)
REFLECT(StructForceUpdate)
{
    FIELD(Versions);
}
REFLECT(LimitedTimeData)
{
    FIELD(isIgnoreDate);
    FIELD(startDateTimeStamp);
    FIELD(endDateTimeStamp);
}
REFLECT(MPOversLimitedTimeData)
{
    FIELD(fiveOverLimitedTimeData);
}

namespace
{
constexpr const char*   HasAnsweredKey       = "HasServerAnswered";
constexpr const char*   ActivatedServerKey   = "RemoteConfigServer";  // the server that has sent the active configuration
constexpr float         LongestFetchSeconds  = 5;
constexpr std::uint64_t LargestConfiguration = 4u << 20;

std::filesystem::path GetActivatedFile()
{
    return FileUtils::GetPersistentPath() / "RemoteConfig.json";
}

// Texts stay as they are, other values are written as JSON: true, 300.
std::optional<std::map<std::string, std::string>> ReadValues(std::string_view answer)
{
    // Writing is recursive, so values below this depth are left out.
    constexpr int Deepest    = 32;
    const auto    isReadable = [](int depth, nlohmann::json::parse_event_t, const nlohmann::json&) { return depth <= Deepest; };
    // The last argument turns exceptions off. Damaged text then gives a discarded value, which is
    // no object and so ends as nullopt below.
    const nlohmann::json json = nlohmann::json::parse(answer, isReadable, false);
    const auto           keys = json.is_object() ? json.find("keys") : json.end();
    if (!json.is_object() || keys == json.end() || !keys->is_object())
        return std::nullopt;
    std::map<std::string, std::string> values;
    // A JSON true and the string "true" both become the text true, so GetBooleanValue accepts
    // either. The number 300 becomes the text 300.
    for (const auto& [key, value] : keys->items())
        values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    return values;
}

// None if the text is empty or damaged.
template <class T>
std::optional<T> ReadSetting(const std::string& text, const char* key)
{
    // The value is made first because ReadJson fills an existing object. It is dropped again if
    // there are problems, so a half-read setting never gets out.
    std::optional<T> value(std::in_place);
    if (text.empty())
        return std::nullopt;
    if (const TextProblems problems = ReadJson(text, *value); !problems.empty())
    {
        Log::Warning("The server's " + std::string(key) + " can't be used: " + ToText(problems, key));
        return std::nullopt;
    }
    return value;
}
}

// The configuration of an earlier run stays active until the same server sends a new one.
void RemoteConfigHandler::OnCreate()
{
    // After a change of server, the file of the previous one is ignored, and the fields keep their
    // initial values until the new server has answered.
    if (Preferences::Get().GetText(ActivatedServerKey) != ServerAddress::Load().address)
        return;
    if (const std::optional<std::string> last = ReadTextFile(GetActivatedFile()); last && Activate(*last))
        UpdateData();
}

void RemoteConfigHandler::FetchData()
{
    LoggerUtil::Log("RemoteConfig configured and ready!");
    LoggerUtil::Log("RemoteConfig Fetching data...");
    const ServerAddress server = ServerAddress::Load();
    Http::Get().Send({ .address       = server.address + "/config",
                       .pinnedKey     = server.pinnedKey,
                       .totalSeconds  = LongestFetchSeconds,
                       .largestAnswer = LargestConfiguration },
                     WhileAlive(*this, [this](const HttpAnswer& answer) { TakeAnswer(answer); }));
}

bool RemoteConfigHandler::GetHasServerAnswered()
{
    // The default is 1, so before the first answer or failure has been noted, the server counts as
    // one that answers.
    return Preferences::Get().GetInt(HasAnsweredKey, 1) == 1;
}

void RemoteConfigHandler::TakeAnswer(const HttpAnswer& answer)
{
    // Copied before Activate replaces the values, to see below whether they have changed.
    const std::map<std::string, std::string> last       = m_Values;
    // Activate runs only if the request had no error. An answer that can't be parsed counts as a
    // failed download too, and the earlier values stay active.
    const bool                               isAnswered = answer.error.empty() && Activate(AsText(answer.body));
    Preferences::Get().SetInt(HasAnsweredKey, isAnswered ? 1 : 0);
    if (!isAnswered)
    {
        LoggerUtil::Log("RemoteConfig Fetch encountered an error. " + answer.error);
        return OnDataDownloadedFromServer.Call(RemotConfigDataDownloadStatus::DOWNLOAD_FAIL);
    }
    LoggerUtil::Log("RemoteConfig Fetch completed successfully!");
    // Writes only when the values differ from those that were active. The file gets the raw
    // answer, so that OnCreate can read it through the same Activate.
    if (m_Values != last && !WriteFile(GetActivatedFile(), answer.body))
        Log::Warning("The server's configuration is not kept for a start without it.");
    Preferences::Get().SetText(ActivatedServerKey, ServerAddress::Load().address);
    // Comes before the listeners are called, so that they find the public fields up to date.
    UpdateData();
    LoggerUtil::Log(fmt::format("RemoteConfig Remote data loaded and ready (last fetch time {:%F %T}).",
                                fmt::gmtime(Utility::GetTimestampNow())));
    LoggerUtil::Log("ForceUpdate value: " + GetStringValue("ForceUpdate"));
    OnDataDownloadedFromServer.Call(JudgeVersion());
}

// Replaces the values as a whole: a key that the new answer lacks is gone afterwards. If the
// answer can't be read, nothing changes.
bool RemoteConfigHandler::Activate(std::string_view answer)
{
    std::optional<std::map<std::string, std::string>> values = ReadValues(answer);
    if (values)
        m_Values = std::move(*values);
    return values.has_value();
}

// Must follow each successful Activate, as the public fields are copies. A key that is missing
// turns its flag back to false.
void RemoteConfigHandler::UpdateData()
{
    LoggerUtil::Log("RemoteConfig UpdateData " + std::to_string(m_Values.size()));
    isMpForceUpdate                 = GetBooleanValue("isMpForceUpdate");
    synceGuestUserData              = GetBooleanValue("synceGuestUserData");
    disableMPRankLeaderBoard        = GetBooleanValue("disableMPRankLeaderBoard");
    const auto seconds              = ReadNumber<float>(GetStringValue("timeIntervelBetweenToUpload"));
    // A missing, unreadable or negative number gives the usual 300 seconds; 0 is accepted as it
    // is.
    timeIntervelBetweenToUpload     = seconds && *seconds >= 0 ? *seconds : UsualUploadInterval;
    const LimitedTimeData fiveOvers = GetMPOversTimerData().fiveOverLimitedTimeData;
    LoggerUtil::Log(
        "GetMPOversTimerData :: fiveOverLimitedTimeData startDateTime :: " + std::to_string(fiveOvers.startDateTimeStamp) +
        "   endDateTime :: " + std::to_string(fiveOvers.endDateTimeStamp));
    LoggerUtil::Log("RemoteConfig UpdateData  at the end " + std::to_string(m_Values.size()));
}

// A forced update outranks maintenance: if both are set, the result is FORCE_UPDATE. A missing or
// damaged list of versions forces nothing.
RemotConfigDataDownloadStatus RemoteConfigHandler::JudgeVersion() const
{
    const auto update = ReadSetting<StructForceUpdate>(GetStringValue("ForceUpdate"), "ForceUpdate");
    // Versions are compared as whole texts, so an entry "1.2" doesn't match the version "1.2.1".
    if (update && std::ranges::count(update->Versions, Release::Load().version) > 0)
        return RemotConfigDataDownloadStatus::FORCE_UPDATE;
    return GetBooleanValue("ServerMaintenance") ? RemotConfigDataDownloadStatus::SERVER_MAINTENANCE
                                                : RemotConfigDataDownloadStatus::ALL_CLEAR;
}

std::string RemoteConfigHandler::GetStringValue(const std::string& key) const
{
    const auto found = m_Values.find(key);
    return found == m_Values.end() ? std::string() : found->second;
}

bool RemoteConfigHandler::GetBooleanValue(const std::string& key) const
{
    // Only this exact text counts; "True" and "1" are false.
    return GetStringValue(key) == "true";
}

MPOversLimitedTimeData RemoteConfigHandler::GetMPOversTimerData() const
{
    const std::string text = GetStringValue("MPOversTimeStamp");
    const auto        read = ReadSetting<MPOversLimitedTimeData>(text, "MPOversTimeStamp");
    // ReadSetting returns none for a missing text as well as for a damaged one. Only the damaged
    // one is an error; both end with the default times.
    if (!read && !text.empty())
        Log::Error("GetMPOversTimerData :: string parse exception occured due to incorrect format");
    return read.value_or(MPOversLimitedTimeData());
}

MobileNotificationKeys RemoteConfigHandler::GetMobileNotificationKeys() const
{
    const MobileNotificationKeys* shipped = GameDataReader::Instance().m_MobileNotificationKeys.get();
    // Tries the server's keys, then those of the game's tables, and uses empty defaults if that
    // pointer is null.
    return ReadSetting<MobileNotificationKeys>(GetStringValue("MobileNotificationKeys"), "MobileNotificationKeys")
        .value_or(shipped ? *shipped : MobileNotificationKeys());
}
