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
// The moments at which groups of files are downloaded.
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
    std::string                                                address;  // empty: only use the installation's files
    std::string                                                version;  // the version of the installation's files
    std::map<FileDownloadCheckPoint, std::vector<std::string>> CheckPointsList;
};

// Downloads small files that the server changes between releases, such as prices. The scene that contains this component starts
// the download, and LoadStartup waits for it.
class FileManager : public MonoSingleton<FileManager>
{
    REFLECTED(FileManager);

public:
    // Also called if the download failed: the game then continues with the files it has.
    Listeners<FileDownloadCheckPoint> HandleFileDownloadSuccess;
    Listeners<>                       OnSyncCompleted;  // called before it, if files have changed
    bool GetDownloadStatus(FileDownloadCheckPoint checkPoint) const { return m_Downloaded.contains(checkPoint); }

    const std::string& Status() const { return m_Status; }  // shown while the player waits: "Downloading 2/5"

    // The first two groups are downloaded automatically.
    void StartRequireFilesDownload(FileDownloadCheckPoint checkPoint);
    void SeasonFileAdd(std::vector<std::string> fileNames);  // sets the files of the season's group, which depend on the season

    // The newest version on the device, otherwise the installation's file in BalancingFiles/.
    std::optional<std::string> GetFileData(const std::string& name, bool isEncrypted = false) const;

    // The same for a file with a saved record. None, with a message in the log, if it is damaged.
    template <class T>
    std::optional<T> GetFileDataBinary(const std::string& name) const
    {
        std::optional<T> record(std::in_place);
        if (!ReadRecord(name, Type::Of<T>(), &*record))
            record.reset();
        return record;
    }

    // Images (FileManager.Pictures.cpp). A placeholder replaces missing and damaged ones.
    using TextureHandler = std::function<void(std::shared_ptr<Texture> picture)>;
    std::shared_ptr<Texture>        GetTexture(const std::string& name) const;  // for an image of the index
    // For an image of the server's Assets/: calls back immediately if it is in memory or on the device.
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
    std::optional<Mirror>                           m_Mirror;  // created in OnCreate
    std::map<std::string, std::shared_ptr<Texture>> _LoadedTextures;
    FileIndex                                       m_Shipped;  // the versions of the files in BalancingFiles/
    FileIndex                                       m_There;
    std::string                                     m_Status;
    std::set<FileDownloadCheckPoint>                m_Downloaded;
};
}
