#include "server/services/Api.h"

#include "engine/Log.h"
#include "server/accounts/Accounts.h"

Api::Api(std::filesystem::path publicFolder, std::filesystem::path analyticsFolder)
{
    m_State.publicFolder    = std::move(publicFolder);
    m_State.analyticsFolder = std::move(analyticsFolder);
    // The public routes are last, because one of them accepts every path.
    for (const Routes& routes : { GetAccountRoutes(), GetAnalyticsRoutes(), GetBoardRoutes(), GetCloudSaveRoutes(),
                                  GetKitRoutes(), GetProgressRoutes(), GetSocialRoutes(), GetPublicRoutes() })
        m_Routes.insert(m_Routes.end(), routes.begin(), routes.end());
}

HttpResponse Api::Serve(const HttpRequest& request, Database& database, const Config& config, std::int64_t now)
{
    try
    {
        const Route& route = FindRoute(request);
        Call         call{ request, database, config, m_State, now };
        if (route.access == Route::Access::Player)
        {
            call.account = Accounts::FindByToken(database, request.token);
            if (call.account.empty())
                throw Accounts::GetIsBlocked(database, request.token) ? Refusal{ 403, "this account is blocked" }
                                                                      : Refusal{ 401, "invalid authentication" };
            CountRequest(call);
        }
        return route.serve(call);
    }
    catch (const Refusal& refusal)
    {
        return Refuse(refusal);
    }
    catch (const DatabaseError&)
    {
        throw;
    }
    catch (const std::exception& error)
    {
        Log::Error("A request to " + std::string(FindRoute(request).path) + " failed: " + error.what() + ".");
        return Refuse({ 500, "the server has failed here" });
    }
}

HttpResponse Api::Refuse(const Refusal& refusal)
{
    HttpResponse response = Reply({ { "error", refusal.reason }, { "code", refusal.code } });
    response.status       = refusal.status;
    return response;
}

const Route& Api::FindRoute(const HttpRequest& request) const
{
    for (const Route& route : m_Routes)
        if (route.method == request.method &&
            (route.path.ends_with('/') ? request.path.starts_with(route.path) : request.path == route.path))
            return route;
    throw Refusal{ 404, "there is no such address" };
}
