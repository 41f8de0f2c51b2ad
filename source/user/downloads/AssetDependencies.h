#pragma once

#include "user/downloads/DLCFileManager.h"

// One thing that has to be there before something else can be played.
struct DLC_Asset
{
    std::string             name;  // of jerseys: the archive that the teams table names
    DLCFileManager::DLCType DLCType = DLCFileManager::DLCType::Jersey;
};

// What its object needs of the content server: a challenge has the jerseys of both teams.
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
