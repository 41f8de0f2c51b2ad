#pragma once

#include "core/singletons/MonoSingleton.h"
#include "engine/Listeners.h"

#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace VyreX
{
// When a group of files is wanted.
enum class FileDownloadCheckPoint {
    eBeforeLaunchCheckPoint,
    eGameLaunchCheckPoint,
    eEventModeCheckPoint,
    eLegendaryModeCheckPoint,
    eBallPhysicsCheckPoint,
    ePvpModeCheckpoint,
    eLobbyModeCheckpoint,
    eSeasonCheckPoint
};

// A row of the server's Index.txt: { "Items": [{ "name": "Prices.json", "ver": 3 }] }
struct FileData
{
    std::string name;
    float       ver = 0;  // larger is newer
};

struct FileIndex
{
    std::vector<FileData> Items;

    const FileData* Find(std::string_view name) const;
};

// content/Settings/Sync.json
struct SyncSettings
{
    std::string                                                address;  // empty: the game plays with what it shipped with
    std::string                                                version;  // of what it shipped with
    std::map<FileDownloadCheckPoint, std::vector<std::string>> CheckPointsList;
};

// Small files that a server changes between two releases, such as prices. A scene that holds this component fetches what is
// newer there; the game waits for it with LoadStartup.
class FileManager : public MonoSingleton<FileManager>
{
    REFLECTED(FileManager);

public:
    // Also when nothing came: the game then goes on with what it has.
    Listeners<FileDownloadCheckPoint> HandleFileDownloadSuccess;
    bool GetDownloadStatus(FileDownloadCheckPoint checkPoint) const { return m_Downloaded.contains(checkPoint); }

    // The first two groups come by themselves.
    void StartRequireFilesDownload(FileDownloadCheckPoint checkPoint);

    // The newest that is here, or else the one that shipped in BalancingFiles/.
    std::optional<std::string> GetFileData(const std::string& name) const;

protected:
    void OnStart() override;

private:
    Routine Sync();
    Routine Download(FileDownloadCheckPoint checkPoint);

    SyncSettings                     m_Settings;
    std::filesystem::path            m_Folder;
    FileIndex                        m_Here;
    FileIndex                        m_There;
    std::set<FileDownloadCheckPoint> m_Downloaded;
};
}
