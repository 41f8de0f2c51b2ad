#pragma once

#include "online/kit/Response.h"

#include <any>
#include <optional>
#include <string>
#include <vector>

namespace VyreX
{
// The backend's start-up document, field by field.

struct FuConfig
{
    std::string              current_version;
    std::string              last_fu_version;  // older ones must update
    bool                     is_force_update = false;
    std::string              skip_update_text;
    std::string              force_update_text;
    std::vector<std::string> device_ids;  // not affected by this
};

struct SumConfig
{
    bool                     is_sum = false;  // maintenance
    std::string              sum_text;
    std::vector<std::string> device_ids;  // not affected by it
};

struct PlatformConfig
{
    FuConfig  fu_config;
    SumConfig sum_config;
};

struct Detail
{
    std::string              PointToSpace;
    std::string              AppType;
    bool                     IsDebugBuild = false;
    std::string              GameFilesRoot;
    std::vector<std::string> DeviceIds;
};

struct GameVersion
{
    std::string              DefaultGameFilesRoot;
    std::string              Version;
    std::string              DefaultBuildSpace;
    std::string              DefaultAppType;
    bool                     IsDebugBuild = false;
    std::vector<Detail>      Details;
    std::string              GameStatus;
    std::vector<std::string> DeviceList;
};

struct BuildSpaceModifier
{
    std::string              DefaultGameFilesRoot;
    std::string              VersionFileNameWithExtention;
    std::string              DefaultBuildSpace;
    std::string              DefaultAppType;
    bool                     IsDebugBuild = false;
    std::vector<GameVersion> GameVersions;
};

struct ServerEnvironment
{
    BuildSpaceModifier build_space_modifier;
};

struct AdsConfig
{
    int  launchDelay        = 0;
    int  delayBetweenTwoAds = 0;
    int  delayAfterRewarded = 0;
    bool isPayingUser       = false;
    bool isActive           = false;
};

struct ConfigData
{
    struct Data
    {
        VyreX::AdsConfig AdsConfig;
    };

    Data data;
};

struct MasterConfigData
{
    PlatformConfig                   android_config;
    PlatformConfig                   ios_config;
    std::optional<ServerEnvironment> server_environment;
    ConfigData                       vyrex_data;
    std::any                         game_data;  // free for the game
};

// The meaning of the configuration for this version of the game and this device.
struct MasterConfigDigest
{
    bool        isForceUpdateEnabled = false;  // an update is available ...
    bool        isSkippable          = false;  // ... and the player can skip it
    std::string forceUpdateText;
    std::string skipUpdateText;
    bool        isMaintenanceEnabled = false;
    std::string maintenanceText;
};

MasterConfigDigest JudgeConfig(const PlatformConfig& config, const std::string& gameVersion, const std::string& device);

// Loads the configuration, goes once to the environment that it names for this version, and stores it in GameData.
void RequestMasterConfig(Callback onAnswer);
}
