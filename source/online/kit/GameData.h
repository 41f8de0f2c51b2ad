#pragma once

#include "core/singletons/Manager.h"
#include "online/kit/MasterConfig.h"
#include "online/kit/Response.h"

#include <optional>

namespace VyreX
{
// What the backend has told the kit in this run: its configuration, the list of data files, and its clock.
class GameData : public Manager<GameData>
{
    REFLECTED(GameData);

public:
    // A row of the version file, and a file as it is kept on the device.
    struct File
    {
        int         id = 0;
        std::string fileNameWithExtention;
        std::string sunDirectory;  // the folder within the group
        double      version = 0;
        std::string Data;
    };

    std::optional<MasterConfigData> masterConfigData;
    MasterConfigDigest              baseMasterConfigData;
    std::vector<File>               versionFile;
    std::string                     balancingFileGroup;  // the folder of files in use

    // UTC ticks. The clock runs on by itself, whatever the device's own is turned to.
    std::int64_t GetServerTime() const;
    void         SetServerTime(const std::string& time);

private:
    std::int64_t m_ServerTime = 0;  // when this run began
};

// The list of data files, which the master configuration names.
void RequestVersionFile(const std::string& subDirectory, Callback onAnswer);

// One of them: from the device if that has the newest, else from the server. JsonData is its content.
void     RequestFile(const std::string& fileName, Callback onAnswer);
Response ReadLocalFile(const std::string& fileName);

void SynchroniseServerTime(Callback onAnswer);
}
