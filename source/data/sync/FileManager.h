#pragma once

#include "core/singletons/MonoSingleton.h"
#include "data/sync/Mirror.h"
#include "engine/Listeners.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

class Texture;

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
    Listeners<>                       OnSyncCompleted;  // before that, if files have changed
    bool GetDownloadStatus(FileDownloadCheckPoint checkPoint) const { return m_Downloaded.contains(checkPoint); }

    const std::string& Status() const { return m_Status; }  // for the screen that waits: "Downloading 2/5"

    // The first two groups come by themselves.
    void StartRequireFilesDownload(FileDownloadCheckPoint checkPoint);
    void SeasonFileAdd(std::vector<std::string> fileNames);  // the season's group, which only the season knows

    // The newest that is here, or else the one that shipped in BalancingFiles/.
    std::optional<std::string> GetFileData(const std::string& name, bool isEncrypted = false) const;

    // The same for a file that holds a saved record. None, with a message in the log, if it is damaged.
    template <class T>
    std::optional<T> GetFileDataBinary(const std::string& name) const
    {
        std::optional<T> record(std::in_place);
        if (!ReadRecord(name, Type::Of<T>(), &*record))
            record.reset();
        return record;
    }

    // Pictures (FileManager.Pictures.cpp). What is missing or damaged gives the placeholder.
    using TextureHandler = std::function<void(std::shared_ptr<Texture> picture)>;
    std::shared_ptr<Texture>        GetTexture(const std::string& name) const;  // one that the index lists
    // One of the server's Assets/, on demand: at once if it is in memory or on the device.
    void                            DownloadImageAsset(const std::string& name, bool saveLocally, TextureHandler onPicture);
    static std::shared_ptr<Texture> GetDefaultImage();

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    Routine               Sync();
    Routine               Download(FileDownloadCheckPoint checkPoint);
    std::vector<FileData> FindNewer(const std::vector<std::string>& names) const;
    std::string           MakeContent(const FileData& record, std::string_view downloaded) const;
    bool                  ReadRecord(const std::string& name, const Type& type, void* record) const;

    SyncSettings                                    m_Settings;
    std::optional<Mirror>                           m_Mirror;  // from the create hook on
    std::map<std::string, std::shared_ptr<Texture>> _LoadedTextures;
    FileIndex                                       m_Shipped;  // the versions of the files in BalancingFiles/
    FileIndex                                       m_There;
    std::string                                     m_Status;
    std::set<FileDownloadCheckPoint>                m_Downloaded;
};
}
