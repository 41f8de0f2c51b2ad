#include "online/kit/VyreXSetting.h"

#include "core/logging/LoggerUtil.h"
#include "core/settings/ServerAddress.h"
#include "engine/Words.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

REFLECT_ENUM(VyreX::Environment, Staging, Production, Development)
REFLECT_ENUM(VyreX::AppType, Main, Secondary)
REFLECT(VyreX::VyreXSetting)
{
    FIELD(EnableVyreLog);
    FIELD(stagingBaseUrl);
    FIELD(productionBaseUrl);
    FIELD(developmentBaseUrl);
    FIELD(stagingHost);
    FIELD(productionHost);
    FIELD(developmentHost);
    FIELD(appIdProduction);
    FIELD(secretKeyProduction);
    FIELD(secondAppIdProduction);
    FIELD(secondSecretKeyProduction);
    FIELD(appIdStaging);
    FIELD(secretKeyStaging);
    FIELD(secondAppIdStaging);
    FIELD(secondSecretKeyStaging);
    FIELD(gameFilesRoot);
    FIELD(ignoreBuildSpaceModification);
    FIELD(isDebugBuild);
    FIELD(TimeOut);
    FIELD(RetryCount);
    FIELD(RetryDelay);
    FIELD(ApiTimeThreshHold);
    FIELD(MaxConcurrentApiCount);
    FIELD(ConcurrentApiCount);
    FIELD(PingIpAddress);
    FIELD(PingInterval);
    FIELD(PingLatency);
}

namespace VyreX
{
namespace
{
constexpr const char *EnvironmentKey = "cheatProductionKey", *AppTypeKey = "cheatStagingKey";

std::string FillTemplate(std::string text, const std::string& host, const std::string& app)
{
    for (const auto& [mark, value] : { std::pair("{0}", &host), std::pair("{1}", &app) })
        if (const std::size_t at = text.find(mark); at != std::string::npos)
            text.replace(at, 3, *value);
    return text;
}

template <class Kind>
bool Change(Kind& current, Kind wanted)
{
    return std::exchange(current, wanted) != wanted;
}
}

VyreXSetting VyreXSetting::Load()
{
    VyreXSetting setting;
    ReadJsonResource("Settings/BackendKit.json", setting);
    const std::string own = ServerAddress::Load().address;
    for (std::string* host : { &setting.stagingHost, &setting.productionHost, &setting.developmentHost })
        if (host->empty())
            *host = own;
    if (setting.gameFilesRoot.empty())
        setting.gameFilesRoot = own;
    LoggerUtil::Log(std::string("Server Environment: ") + ToText(setting.environment));
    return setting;
}

const std::string& VyreXSetting::GetAppId() const
{
    const bool isMain = appType == AppType::Main;
    if (environment == Environment::Production)
        return isMain ? appIdProduction : secondAppIdProduction;
    return isMain ? appIdStaging : secondAppIdStaging;
}

const std::string& VyreXSetting::GetSecretKey() const
{
    const bool isMain = appType == AppType::Main;
    if (environment == Environment::Production)
        return isMain ? secretKeyProduction : secondSecretKeyProduction;
    return isMain ? secretKeyStaging : secondSecretKeyStaging;
}

std::string VyreXSetting::GetServiceUrl() const
{
    switch (environment)
    {
    case Environment::Staging: return FillTemplate(stagingBaseUrl, stagingHost, GetAppId());
    case Environment::Development: return FillTemplate(developmentBaseUrl, developmentHost, GetAppId());
    default: return FillTemplate(productionBaseUrl, productionHost, GetAppId());
    }
}

bool VyreXSetting::ModifyBuildSpaceConfig(const std::string& buildSpace, const std::string& newAppType,
                                          const std::string& newGameFilesRoot, bool isDebug)
{
    if (ignoreBuildSpaceModification)
        return false;
    if (!newGameFilesRoot.empty())
        gameFilesRoot = newGameFilesRoot;
    isDebugBuild = isDebug;
    if (ServerEnvironmentCheat::IsCheatEnavironmentEnabled())
    {
        environment = ServerEnvironmentCheat::GetCheatHost();
        appType     = ServerEnvironmentCheat::GetCheatAppType();
        return false;
    }

    bool hasMoved = false;
    for (const Environment wanted : { Environment::Production, Environment::Staging, Environment::Development })
        if (GetIsSameWord(buildSpace, ToText(wanted)))
            hasMoved |= Change(environment, wanted);
    for (const AppType wanted : { AppType::Main, AppType::Secondary })
        if (GetIsSameWord(newAppType, ToText(wanted)))
            hasMoved |= Change(appType, wanted);
    return hasMoved;
}

bool ServerEnvironmentCheat::IsCheatEnavironmentEnabled()
{
    return Preferences::Get().GetHas(EnvironmentKey) && Preferences::Get().GetHas(AppTypeKey);
}

Environment ServerEnvironmentCheat::GetCheatHost()
{
    return static_cast<Environment>(std::clamp(Preferences::Get().GetInt(EnvironmentKey, 1), 0, 2));
}

AppType ServerEnvironmentCheat::GetCheatAppType()
{
    return static_cast<AppType>(std::clamp(Preferences::Get().GetInt(AppTypeKey), 0, 1));
}

void ServerEnvironmentCheat::SetCheatEnvironment(Environment environment, AppType appType)
{
    Preferences::Get().SetInt(EnvironmentKey, static_cast<int>(environment));
    Preferences::Get().SetInt(AppTypeKey, static_cast<int>(appType));
}
}
