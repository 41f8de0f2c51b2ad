/*
 * Loads the backend's start-up document and works out what it means for this version and device.
 * RequestMasterConfig stores the reply in GameData and lets ModifyBuildSpace apply the build space
 * it names to the kit's settings. If that changes them, the document is requested again, at most
 * once in a run because of isRedirected. The final document goes through JudgeConfig, whose digest
 * tells about updates and maintenance, and only then is the caller answered.
 */
#include "online/kit/MasterConfig.h"

#include "core/logging/VyreLog.h"
#include "core/settings/Release.h"
#include "engine/Words.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "online/kit/GameData.h"
#include "online/kit/VyreXManager.h"

REFLECT(VyreX::FuConfig)
{
    FIELD(current_version);
    FIELD(last_fu_version);
    FIELD(is_force_update);
    FIELD(skip_update_text);
    FIELD(force_update_text);
    FIELD(device_ids);
}
REFLECT(VyreX::SumConfig)
{
    FIELD(is_sum);
    FIELD(sum_text);
    FIELD(device_ids);
}
REFLECT(VyreX::PlatformConfig)
{
    FIELD(fu_config);
    FIELD(sum_config);
}
REFLECT(VyreX::Detail)
{
    FIELD(PointToSpace);
    FIELD(AppType);
    FIELD(IsDebugBuild);
    FIELD(GameFilesRoot);
    FIELD(DeviceIds);
}
REFLECT(VyreX::GameVersion)
{
    FIELD(DefaultGameFilesRoot);
    FIELD(Version);
    FIELD(DefaultBuildSpace);
    FIELD(DefaultAppType);
    FIELD(IsDebugBuild);
    FIELD(Details);
    FIELD(GameStatus);
    FIELD(DeviceList);
}
REFLECT(VyreX::BuildSpaceModifier)
{
    FIELD(DefaultGameFilesRoot);
    FIELD(VersionFileNameWithExtention);
    FIELD(DefaultBuildSpace);
    FIELD(DefaultAppType);
    FIELD(IsDebugBuild);
    FIELD(GameVersions);
}
REFLECT(VyreX::ServerEnvironment)
{
    FIELD(build_space_modifier);
}
REFLECT(VyreX::AdsConfig)
{
    FIELD(launchDelay);
    FIELD(delayBetweenTwoAds);
    FIELD(delayAfterRewarded);
    FIELD(isPayingUser);
    FIELD(isActive);
}
REFLECT(VyreX::ConfigData::Data)
{
    FIELD(AdsConfig);
}
REFLECT(VyreX::ConfigData)
{
    FIELD(data);
}
// game_data is a std::any, so the kit passes it on without knowing its form; GetGameSpecificData
// turns it back into JSON.
REFLECT(VyreX::MasterConfigData)
{
    FIELD(android_config);
    FIELD(ios_config);
    FIELD(server_environment);
    FIELD(vyrex_data);
    FIELD(game_data);
}

namespace VyreX
{
namespace
{
// The document lies in the "data" field of the reply, so this wrapper is read first and only its
// content is stored.
struct ConfigReply
{
    MasterConfigData data;
};

// "1.2.0" as { 1, 2, 0, 0 }. An invalid text counts as the oldest version, so nobody has to update because of it.
std::array<int, 4> ReadVersion(std::string_view text)
{
    std::array<int, 4> version{};
    // Each round takes the text up to the next dot. Once the text is used up, the remaining parts
    // become 0; a part that isn't a number also counts as 0, and a fifth part is ignored.
    for (int& part : version)
    {
        const std::size_t dot = std::min(text.find('.'), text.size());
        part                  = ReadNumber<int>(text.substr(0, dot)).value_or(0);
        text.remove_prefix(std::min(dot + 1, text.size()));
    }
    return version;
}

bool GetHas(const std::vector<std::string>& devices, const std::string& device)
{
    return std::ranges::count(devices, device) > 0;
}

// Picks the most specific entry: the row of this device within the game's version, else the
// defaults of that version, else those of the whole modifier. The first match wins. The result
// tells RequestMasterConfig whether it has to load the document again.
bool ModifyBuildSpace(const BuildSpaceModifier& modifier, const std::string& device)
{
    VyreXSetting& setting = VyreXManager::Instance().setting;
    // Versions are compared as text here, unlike in JudgeConfig: an entry "1.2" doesn't match the
    // game version "1.2.0".
    const auto    version = std::ranges::find(modifier.GameVersions, Release::Load().version, &GameVersion::Version);
    if (version == modifier.GameVersions.end())
        return setting.ModifyBuildSpaceConfig(modifier.DefaultBuildSpace, modifier.DefaultAppType,
                                              modifier.DefaultGameFilesRoot, modifier.IsDebugBuild);
    const auto detail =
        std::ranges::find_if(version->Details, [&](const Detail& one) { return GetHas(one.DeviceIds, device); });
    if (detail == version->Details.end())
        return setting.ModifyBuildSpaceConfig(version->DefaultBuildSpace, version->DefaultAppType,
                                              version->DefaultGameFilesRoot, version->IsDebugBuild);
    return setting.ModifyBuildSpaceConfig(detail->PointToSpace, detail->AppType, detail->GameFilesRoot, detail->IsDebugBuild);
}
}
}

REFLECT(VyreX::ConfigReply)
{
    FIELD(data);
}

namespace VyreX
{
MasterConfigDigest JudgeConfig(const PlatformConfig& config, const std::string& gameVersion, const std::string& device)
{
    const FuConfig&    update = config.fu_config;
    const SumConfig&   pause  = config.sum_config;
    // Maintenance doesn't apply to the devices listed in sum_config, so they can still play while
    // is_sum is set.
    MasterConfigDigest digest{ .forceUpdateText      = update.force_update_text,
                               .skipUpdateText       = update.skip_update_text,
                               .isMaintenanceEnabled = pause.is_sum && !GetHas(pause.device_ids, device),
                               .maintenanceText      = pause.sum_text };
    const auto         version  = ReadVersion(gameVersion);
    digest.isForceUpdateEnabled = ReadVersion(update.current_version) > version;
    // A listed device can skip any update. Others can do so only without is_force_update and from
    // last_fu_version on: with 1.3.0 available and last_fu_version 1.1.0, a game at 1.2.0 may
    // skip, but one at 1.0.0 may not.
    digest.isSkippable =
        digest.isForceUpdateEnabled &&
        (GetHas(update.device_ids, device) || (!update.is_force_update && ReadVersion(update.last_fu_version) <= version));
    return digest;
}

void RequestMasterConfig(Callback onAnswer)
{
    VyreXManager::Instance().Get(
        "common/get/config", VyreXManager::Authorization::Token, [onAnswer = std::move(onAnswer)](const Response& response) {
            VyreLog::Log("masterConfigResponse : " + response.JsonData);
            if (!response.GetIsSuccess())
            {
                VyreLog::Log(">> masterConfigResponse FAILURE <<");
                return Answer(onAnswer, response);
            }
            GameData&         data   = GameData::Instance();
            const std::string device = Machine::Get().GetInfo().id;
            // Stored before the steps below, since GetGameSpecificData and the check of the
            // environment read it from GameData.
            data.masterConfigData    = response.Read<ConfigReply>().data;
            VyreXManager& kit        = VyreXManager::Instance();
            VyreLog::Log("masterConfigResponse SUCCESS : " + WriteJson(*data.masterConfigData));
            VyreLog::Log("GameDATA " + data.GetGameSpecificData());
            VyreLog::Log(std::string("MODIFICATION IsRedirected Already : ") + (kit.isRedirected ? "True" : "False"));
            // Only once in a run, so that two environments can't send the game back and forth.
            const auto& space      = data.masterConfigData->server_environment;
            // isRedirected has to be tested before ModifyBuildSpace, which changes the settings as
            // it runs. In the second round it therefore isn't called, and the document is judged
            // as it is.
            const bool  isModified = space && !kit.isRedirected && ModifyBuildSpace(space->build_space_modifier, device);
            VyreLog::Log(std::string("MODIFICATION isModified : ") + (isModified ? "True" : "False"));
            if (isModified)
            {
                // Set before the new request, so that its reply finds the flag and ends the
                // recursion.
                kit.isRedirected = true;
                VyreLog::Log(std::string("MODIFICATION Redirect : ") + ToText(kit.setting.environment));
                // The caller isn't answered in this round; the callback is handed on, and the
                // second reply answers it. The digest isn't filled until then either.
                return RequestMasterConfig(onAnswer);
            }
            // The document has no section for this system: the versions are the same everywhere.
            const PlatformConfig& config  = data.masterConfigData->android_config;
            const std::string     version = Release::Load().version;
            VyreLog::Log(">>> RuntimePlatform : " + Machine::Get().GetInfo().system + " <<<");
            VyreLog::Log("Device Id : " + device);
            VyreLog::Log("AppVersion : " + version + " | LastForceUpdateVersion : " + config.fu_config.last_fu_version +
                         " | LatestVersion : " + config.fu_config.current_version);
            data.baseMasterConfigData = JudgeConfig(config, version, device);
            Answer(onAnswer, response);
        });
}
}
