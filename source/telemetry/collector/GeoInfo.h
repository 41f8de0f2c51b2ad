#pragma once

#include "core/singletons/Manager.h"

#include <optional>
#include <string>

struct Collector;

// The location of the player's public address, as far as the server knows it.
struct GeoData
{
    std::optional<std::string> country_name;
    std::optional<std::string> ip;
    std::optional<std::string> org;  // the network's provider
    std::optional<std::string> city;
    std::optional<double>      latitude;
    std::optional<double>      longitude;
};

// Requested from the game's server once in a run, for the reports of failed requests. It isn't saved.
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
