#include "engine/net/Network.h"

#include "engine/Attempt.h"

#include <array>
#include <fstream>
#include <net/route.h>
#include <sstream>

namespace
{
constexpr float SecondsBetweenQuestions = 1;

constexpr std::array<std::string_view, 4> MobileInterfaces = { "wwan", "rmnet", "ccmni", "ppp" };

struct Route
{
    std::string interface;
    bool        isDefault = false;  // the default route
    unsigned    flags     = 0;
};

bool GetIsZero(std::string_view digits)
{
    return digits.find_first_not_of('0') == std::string_view::npos;
}

Route ReadRoute(const std::string& line)
{
    std::istringstream words(line);
    std::string        destination;
    std::string        gateway;
    std::string        mask;
    std::string        skipped;
    Route              route;
    words >> route.interface >> destination >> gateway >> std::hex >> route.flags >> skipped >> skipped >> skipped >> mask;
    route.isDefault = words && GetIsZero(destination) && GetIsZero(mask);
    return route;
}

Route ReadRoute6(const std::string& line)
{
    std::istringstream words(line);
    std::string        destination;
    std::string        prefixLength;
    std::string        skipped;
    Route              route;
    words >> destination >> prefixLength >> skipped >> skipped >> skipped >> skipped >> skipped >> skipped >> std::hex >>
        route.flags >> route.interface;
    route.isDefault = words && GetIsZero(destination) && GetIsZero(prefixLength);
    return route;
}

Reachability ReachedBy(const Route& route)
{
    if (!route.isDefault || (route.flags & RTF_UP) == 0 || (route.flags & RTF_REJECT) != 0 || route.interface == "lo")
        return Reachability::None;
    const bool isMobile = std::any_of(MobileInterfaces.begin(), MobileInterfaces.end(),
                                      [&](std::string_view name) { return route.interface.starts_with(name); });
    return isMobile ? Reachability::Mobile : Reachability::Local;
}
}

Network::Network(std::filesystem::path routeFolder)
    : m_RouteFolder(std::move(routeFolder))
    , m_Reachability(AskSystem())
{}

Reachability Network::AskSystem() const
{
    Reachability best = Reachability::None;
    const auto   read = [&](const char* name, Route (*readRoute)(const std::string&)) {
        std::ifstream file(m_RouteFolder / name);
        for (std::string line; std::getline(file, line);)
            best = std::max(best, ReachedBy(readRoute(line)));
    };
    read("route", &ReadRoute);
    read("ipv6_route", &ReadRoute6);
    return best;
}

void Network::Pretend(std::optional<Reachability> reachability)
{
    Change(reachability, m_Reachability);
}

void Network::Update(float realSeconds)
{
    m_SecondsSinceAsked += realSeconds;
    if (m_SecondsSinceAsked < SecondsBetweenQuestions)
        return;
    m_SecondsSinceAsked = 0;
    Change(m_Pretended, AskSystem());
}

void Network::Change(std::optional<Reachability> pretended, Reachability real)
{
    const Reachability before = GetReachability();
    m_Pretended               = pretended;
    m_Reachability            = real;
    if (GetReachability() != before)
        Attempt([this] { OnChanged.Call(GetReachability()); }, "The notice that the network has changed");
}
