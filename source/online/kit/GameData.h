#pragma once

#include "core/singletons/Manager.h"
#include "online/kit/MasterConfig.h"
#include "online/kit/Response.h"

#include <optional>

namespace VyreX
{
// What the backend has sent in this run: its configuration, the list of data files, and its time.
class GameData : public Manager<GameData>
{
    REFLECTED(GameData);

public:
    // A row of the version file, and the form in which files are kept on the device.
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
    std::string                     balancingFileGroup;  // the folder of the files that are used

    std::string GetGameSpecificData() const;  // JSON from the configuration; without any, that of an empty text

    // UTC ticks. The clock continues by itself, even if the device's clock is changed.
    std::int64_t GetServerTime() const;
    void         SetServerTime(const std::string& time);

private:
    std::int64_t m_ServerTime = 0;  // when the device was started
};

// Requests the list of data files, whose address is in the master configuration.
void RequestVersionFile(const std::string& subDirectory, Callback onAnswer);

// Loads a data file: the copy on the device if it is the latest one, otherwise the server's. JsonData is its content.
void     RequestFile(const std::string& fileName, Callback onAnswer);
Response ReadLocalFile(const std::string& fileName);

void SynchroniseServerTime(Callback onAnswer);
}
