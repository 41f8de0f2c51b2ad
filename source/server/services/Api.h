#pragma once

#include "server/services/Call.h"

// Answers HTTP requests, on any number of threads. It sees neither sockets nor the clock.
class Api
{
public:
    Api(std::filesystem::path publicFolder, std::filesystem::path analyticsFolder);

    // Throws only DatabaseError, so that the owner of the connection can open a new one.
    HttpResponse Serve(const HttpRequest& request, Database& database, const Config& config, std::int64_t now);

    // Every few seconds: removes what nobody comes back for, and looks whether the limits of the disk are reached.
    void KeepHouse(Database& database, const Config::Limits& limits, std::int64_t now);

    static HttpResponse Refuse(const Refusal& refusal);

private:
    const Route& FindRoute(const HttpRequest& request) const;
    void         StoreVisits(Database& database, std::int64_t now);

    Routes   m_Routes;
    ApiState m_State;
};

Routes GetAccountRoutes();
Routes GetAnalyticsRoutes();
Routes GetBoardRoutes();
Routes GetCloudSaveRoutes();
Routes GetKitRoutes();
Routes GetProgressRoutes();
Routes GetPublicRoutes();
Routes GetSocialRoutes();
