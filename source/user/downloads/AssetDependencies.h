#pragma once

#include "user/downloads/DLCFileManager.h"

// A file that must be downloaded before something can be played.
struct DLC_Asset
{
    std::string             name;  // for jerseys, the archive in the teams table
    DLCFileManager::DLCType DLCType = DLCFileManager::DLCType::Jersey;
};

// The downloads that are needed for something: a challenge needs the jerseys of both teams.
class AssetDependencies : public Component
{
    REFLECTED(AssetDependencies);

public:
    void SetDependencies(std::vector<DLC_Asset> list) { dependencies = std::move(list); }

    bool checkIfDependenciesAvaialable() const;
    void DownloadDependencies(DLCFileManager::Call onDone, DLCFileManager::Call onFailed) const;

private:
    std::vector<std::string> GetJerseys() const;

    std::vector<DLC_Asset> dependencies;
};
