#pragma once

#include "server/services/Call.h"

// Answers HTTP requests, on any number of threads. Uses neither sockets nor the clock.
class Api
{
public:
    Api(std::filesystem::path publicFolder, std::filesystem::path analyticsFolder);

    // Only throws DatabaseError; the caller must then open a new connection.
    HttpResponse Serve(const HttpRequest& request, Database& database, const Config& config, std::int64_t now);

    // Call it whenever this node has renewed its lease in the database. If it can't for some seconds, it isn't healthy.
    void OnLeaseRenewed(std::int64_t now) { m_State.leaseRenewed = now; }
    // Call it every few seconds: deletes old data, and checks the limits of the disk.
    void KeepHouse(Database& database, const Config& config, std::int64_t now);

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
