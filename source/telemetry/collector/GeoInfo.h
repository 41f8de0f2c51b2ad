#pragma once

#include "core/singletons/Manager.h"

#include <optional>
#include <string>

struct Collector;

// Where the player's public address is, as far as the server says.
struct GeoData
{
    std::optional<std::string> country_name;
    std::optional<std::string> ip;
    std::optional<std::string> org;  // the network's provider
    std::optional<std::string> city;
    std::optional<double>      latitude;
    std::optional<double>      longitude;
};

// Asked of the game's own server once a run, for the reports of failed requests. Nothing of it is kept.
class GeoInfo : public Manager<GeoInfo>
{
    REFLECTED(GeoInfo);

public:
    void Init(const Collector& collector);

    const GeoData& GetData() const { return m_Data; }
    bool           GetIsKnown() const;

private:
    GeoData m_Data;
};
