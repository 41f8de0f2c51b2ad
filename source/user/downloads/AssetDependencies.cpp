/*
 * Holds a list of needed downloads and hands its jerseys to DLCFileManager, both to check that
 * they are there and to fetch them. Entries of other types are passed over.
 */
#include "user/downloads/AssetDependencies.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"

REFLECT(DLC_Asset)
{
    FIELD(name);
    FIELD(DLCType);
}

REFLECT(AssetDependencies)
{
    FIELD(dependencies);
}

std::vector<std::string> AssetDependencies::GetJerseys() const
{
    std::vector<std::string> jerseys;
    for (const DLC_Asset& asset : dependencies)
        if (asset.DLCType == DLCFileManager::DLCType::Jersey)
            jerseys.push_back(asset.name);
    return jerseys;
}

// With no jerseys in the list the answer is true, so something without dependencies can be played
// at once.
bool AssetDependencies::checkIfDependenciesAvaialable() const
{
    // Both sides' jerseys count: if only the first one's did, the other side would play in a wrong one.
    return std::ranges::all_of(GetJerseys(), [](const std::string& jersey) {
        return DLCFileManager::Instance().checkIfJerseyBundleAvailable(jersey);
    });
}

// The callbacks are handed on to the manager, which calls one of them when its run is over.
void AssetDependencies::DownloadDependencies(DLCFileManager::Call onDone, DLCFileManager::Call onFailed) const
{
    DLCFileManager::Instance().DownloadJerseys(GetJerseys(), std::move(onDone), std::move(onFailed));
    LoggerUtil::Log("downloading dependencies");
}
