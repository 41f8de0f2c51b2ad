/*
 * Asks the collector's server for the location of this device's address and keeps the answer in
 * m_Data. Init only sends the request; the callback fills m_Data later, and until then GetIsKnown
 * is false.
 */
#include "telemetry/collector/GeoInfo.h"

#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/collector/Collector.h"

REFLECT(GeoData)
{
    FIELD(country_name);
    FIELD(ip);
    FIELD(org);
    FIELD(city);
    FIELD(latitude);
    FIELD(longitude);
}

REFLECT(GeoInfo)
{}

void GeoInfo::Init(const Collector& collector)
{
    const auto read = [this](const HttpAnswer& answer) {
        if (!answer.error.empty())
            return LoggerUtil::Log(answer.error);
        LoggerUtil::Log("Geo Data:- " + std::string(AsText(answer.body)));
        GeoData            data;
        const TextProblems problems = ReadJson(AsText(answer.body), data);
        // Takes the data whole or not at all, so fields read before a problem was found don't stay
        // behind.
        m_Data                      = problems.empty() ? std::move(data) : GeoData();
        if (!problems.empty())
            Log::Warning("Could not get geo data: " + ToText(problems, "/json"));
    };
    Http::Get().Send({ .address = collector.server.address + "/json", .pinnedKey = collector.server.pinnedKey },
                     WhileAlive(*this, read));
}

bool GeoInfo::GetIsKnown() const
{
    // Tests whether the values are present, not what they are, so a latitude of 0 counts as known.
    // The ip isn't needed.
    return m_Data.org && m_Data.country_name && m_Data.city && m_Data.latitude && m_Data.longitude;
}
