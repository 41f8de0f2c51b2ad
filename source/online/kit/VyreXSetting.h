#pragma once

#include <string>

namespace VyreX
{
enum class Environment { Staging = 0, Production = 1, Development = 2 };
enum class AppType { Main = 0, Secondary = 1 };

// content/Settings/BackendKit.json. An environment without a host uses the game's own server.
struct VyreXSetting
{
    bool        EnableVyreLog      = true;
    std::string stagingBaseUrl     = "{0}/v2/play/{1}/";  // host, application
    std::string productionBaseUrl  = "{0}/v2/play/{1}/";
    std::string developmentBaseUrl = "{0}/v2/play/{1}/";
    std::string stagingHost;
    std::string productionHost;
    std::string developmentHost;

    // Labels by which the server distinguishes applications. They are part of every installation, so they aren't secret.
    std::string appIdProduction, secretKeyProduction, secondAppIdProduction, secondSecretKeyProduction;
    std::string appIdStaging, secretKeyStaging, secondAppIdStaging, secondSecretKeyStaging;

    std::string gameFilesRoot;
    bool        ignoreBuildSpaceModification = false;
    bool        isDebugBuild                 = false;

    int   TimeOut               = 10;  // for a first attempt
    int   RetryCount            = 3;
    float RetryDelay            = 0;      // seconds
    float ApiTimeThreshHold     = 0.15f;  // a reply within this part of the time-out is a fast one
    int   MaxConcurrentApiCount = 30;
    int   ConcurrentApiCount    = 2;

    std::string PingIpAddress;      // empty: the server's own "health"
    float       PingInterval = 10;  // seconds
    float       PingLatency  = 8;

    // Not saved in the file: every run starts with this.
    Environment environment   = Environment::Production;
    AppType     appType       = AppType::Main;
    bool        IsFreshlaunch = false;  // this device has just been registered

    static VyreXSetting Load();

    const std::string& GetAppId() const;
    const std::string& GetSecretKey() const;
    std::string        GetServiceUrl() const;  // with a '/' at its end
    std::string        GetServerTimeUrl() const { return productionHost + "/v2/play/vyre-admin/currentTime"; }

    // Applies the master configuration. True if the environment or the application has changed.
    bool ModifyBuildSpaceConfig(const std::string& buildSpace, const std::string& newAppType,
                                const std::string& newGameFilesRoot, bool isDebug);
};

// Lets testers choose an environment that the kit then keeps.
struct ServerEnvironmentCheat
{
    static bool        IsCheatEnavironmentEnabled();
    static Environment GetCheatHost();
    static AppType     GetCheatAppType();
    static void        SetCheatEnvironment(Environment environment, AppType appType);
};
}
