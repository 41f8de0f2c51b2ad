#pragma once

#include "core/singletons/Manager.h"
#include "data/content/StadiumFiles.h"
#include "engine/Listeners.h"
#include "engine/files/Bytes.h"
#include "engine/resources/Workers.h"

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Bundle;
class DownloadStrip;
class Template;
class Texture;
struct TeamInfo;
enum class HttpId : std::uint64_t;
enum class Reachability;

// Files that aren't installed with the game: stadiums, jerseys, challenges, adverts and pictures of the shop. Downloads them
// from the content server, keeps them on the device, and opens them. Every download ends with exactly one of its two calls, and
// unblocks the screen. The next attempt only requests missing files.
class DLCFileManager : public Manager<DLCFileManager>
{
    REFLECTED(DLCFileManager);

public:
    enum class DLCType { Stadium, Jersey };
    enum class StadiumAssetType { scene, common, texture, lightmap };
    using Call = std::function<void()>;

    DLCFileManager();
    ~DLCFileManager() override;

    // Stadiums (DLCFileManager.Stadiums.cpp)

    // Always true for installed stadiums. With `basedOnQuality`, only the files for this device's quality are needed.
    bool IsStadiumDownloaded(StadiumTags stadium, bool basedOnQuality = false) const;

    // Downloads them one after the other, with a progress bar; a toast reports the result of each.
    void DownloadStadiums(std::vector<StadiumTags> stadiums, Call onDone = {}, Call onFailed = {});

    // Afterwards the ground loads like an installed one. False if a file is missing or damaged; a damaged one is
    // removed, with a message in the log, and counts as missing from then on.
    bool OpenStadium(StadiumTags stadium, StadiumMode mode);

    // Opens one of its bundles. It stays open until unloadAssetBundles; assets that were loaded from it stay valid.
    std::shared_ptr<const Bundle> getStadiumAssetBundle(StadiumTags stadium, StadiumAssetType type,
                                                        StadiumMode mode = StadiumMode::None);
    void                          unloadAssetBundles() { loadedBundles.clear(); }

    // Everything else, with names from tables and the remote configuration (DLCFileManager.cpp)

    // One archive contains the jerseys of all teams that name it in the teams table.
    bool                     checkIfJerseyBundleAvailable(const std::string& bundle) const;
    void                     DownloadJerseys(const std::vector<std::string>& bundles, Call onDone = {}, Call onFailed = {});
    std::shared_ptr<Texture> getJersey(const TeamInfo& team);  // null if it is installed with the game, or not downloaded yet

    bool IsTierDataAvailableLocally(int tier, const std::string& version) const;
    bool IsChallengeMainDataAvl(const std::string& version) const;
    void DownloadTierFiles(const std::map<int, std::string>& versions, bool isSilent, Call onDone = {}, Call onFailed = {});
    void DownloadMainChallengeData(const std::string& fileName, bool isSilent, Call onDone = {}, Call onFailed = {});

    // From now on their tables replace the installed ones. False, with a message in the log, if the file is missing or damaged.
    // DownloadMainChallengeData opens its files automatically.
    bool OpenTier(int tier, const std::string& version);
    bool OpenChallengeMainData(const std::string& version);

    Listeners<> OnChallengeMainDataDownloaded;  // GameDataReader has read the new tables

    // A picture of the shop is an object of the screen, such as a card.
    bool checkIfSinglePlayerImageAvailable(const std::string& fileName) const { return GetExists(fileName); }
    void DownloadSinglePlayerImage(const std::string& fileName, Call onDone = {}, Call onFailed = {});
    std::shared_ptr<Template> GetSinglePlayerShopImage(const std::string& fileName);  // null until it is downloaded

    bool                     isOfflineAdAvailable(const std::string& fileName) const { return GetExists(fileName); }
    void                     downloadOfflineAdCreatives(const std::vector<std::string>& fileNames);
    std::string              OfflineAdBundlePath(const std::string& fileName) const;  // empty until it is downloaded
    std::shared_ptr<Texture> GetOfflineAdCreative(const std::string& fileName);

    // If the connection is lost, running downloads end.
    void HandleNetworkChanged(Reachability reachability);

protected:
    void OnCreate() override;

private:
    struct Download
    {
        enum class Form { AsServed, Encrypted, Jerseys };

        std::string address;  // relative to the server's
        std::string name;     // in the content folder; for jerseys, the archive's name
        Form        form = Form::AsServed;
    };

    bool                          GetExists(const std::string& fileName) const;
    bool                          GetIsThere(const Download& file) const;
    std::vector<Download>         GetFiles(StadiumTags stadium, bool basedOnQuality) const;
    void                          Start(std::vector<Download> files, bool isSilent, Call onDone, Call onFailed);
    Routine                       Run(std::vector<Download> files, bool isSilent, Call onDone, Call onFailed);
    Routine                       RunStadiums(std::vector<StadiumTags> stadiums, Call onDone, Call onFailed);
    Routine                       Fetch(std::vector<Download> files, const DownloadStrip* strip);
    std::shared_ptr<const Bundle> OpenBundle(const std::string& fileName, Download::Form form);

    bool OpenChallengeBundle(const std::string& fileName);
    bool TakeChallengeMainData(const std::string& fileName);

    static void Store(const Download& file, BytesView content, const std::filesystem::path& folder);

    std::filesystem::path                                directoryPath;  // without subfolders; files in it are never replaced
    StadiumFiles::Versions                               fileVersions;
    std::map<std::string, std::shared_ptr<const Bundle>> loadedBundles;
    std::map<std::string, std::shared_ptr<const Bundle>> m_ChallengeBundles;  // by name without version; kept across scenes
    std::vector<HttpId>                                  m_Requests;
    Workers                                              m_Workers{ 1 };
};
