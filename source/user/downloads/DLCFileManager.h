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

// What doesn't ship with the game: stadiums, jerseys, challenges, adverts and pictures of the shop. Fetches them from the
// content server, keeps them on the device, and opens them. Whatever happens on the way, a download ends: with exactly one of
// its two calls, and with the screen free again. The next try asks only for what is still missing.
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

    // Those that shipped with the game always are. With `basedOnQuality` only what this device shows has to be there.
    bool IsStadiumDownloaded(StadiumTags stadium, bool basedOnQuality = false) const;

    // One after the other, behind a strip that shows how far it is; a toast tells how each of them went.
    void DownloadStadiums(std::vector<StadiumTags> stadiums, Call onDone = {}, Call onFailed = {});

    // Afterwards the ground loads as if it had shipped with the game. False if a file is missing or damaged; a damaged one is
    // removed, with a message in the log, and counts as missing from then on.
    bool OpenStadium(StadiumTags stadium, StadiumMode mode);

    // One of its bundles. It stays open until unloadAssetBundles; what was loaded from it outlives that.
    std::shared_ptr<const Bundle> getStadiumAssetBundle(StadiumTags stadium, StadiumAssetType type,
                                                        StadiumMode mode = StadiumMode::None);
    void                          unloadAssetBundles() { loadedBundles.clear(); }

    // Everything else, by names that tables and the remote configuration give (DLCFileManager.cpp)

    // An archive has the jerseys of all teams whose row in the teams table names it.
    bool                     checkIfJerseyBundleAvailable(const std::string& bundle) const;
    void                     DownloadJerseys(const std::vector<std::string>& bundles, Call onDone = {}, Call onFailed = {});
    std::shared_ptr<Texture> getJersey(const TeamInfo& team);  // none if it shipped with the game, or hasn't come yet

    bool IsTierDataAvailableLocally(int tier, const std::string& version) const;
    bool IsChallengeMainDataAvl(const std::string& version) const;
    void DownloadTierFiles(const std::map<int, std::string>& versions, bool isSilent, Call onDone = {}, Call onFailed = {});
    void DownloadMainChallengeData(const std::string& fileName, bool isSilent, Call onDone = {}, Call onFailed = {});

    // From now on their tables are read in place of the shipped ones. False, with a message in the log, if the file is missing
    // or damaged. DownloadMainChallengeData opens what it has fetched by itself.
    bool OpenTier(int tier, const std::string& version);
    bool OpenChallengeMainData(const std::string& version);

    Listeners<> OnChallengeMainDataDownloaded;  // GameDataReader has read the new tables

    // A picture of the shop is an object of the screen, such as a card.
    bool checkIfSinglePlayerImageAvailable(const std::string& fileName) const { return GetExists(fileName); }
    void DownloadSinglePlayerImage(const std::string& fileName, Call onDone = {}, Call onFailed = {});
    std::shared_ptr<Template> GetSinglePlayerShopImage(const std::string& fileName);  // none before it is there

    bool                     isOfflineAdAvailable(const std::string& fileName) const { return GetExists(fileName); }
    void                     downloadOfflineAdCreatives(const std::vector<std::string>& fileNames);
    std::string              OfflineAdBundlePath(const std::string& fileName) const;  // empty before it is there
    std::shared_ptr<Texture> GetOfflineAdCreative(const std::string& fileName);

    // Without a way to the server nothing more will come: ends what runs.
    void HandleNetworkChanged(Reachability reachability);

protected:
    void OnCreate() override;

private:
    struct Download
    {
        enum class Form { AsServed, Encrypted, Jerseys };

        std::string address;  // below the server's
        std::string name;     // in the content folder; of jerseys, the archive's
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

    std::filesystem::path                                directoryPath;  // flat; nothing in it is ever replaced
    StadiumFiles::Versions                               fileVersions;
    std::map<std::string, std::shared_ptr<const Bundle>> loadedBundles;
    std::map<std::string, std::shared_ptr<const Bundle>> m_ChallengeBundles;  // by name without version; they outlive scenes
    std::vector<HttpId>                                  m_Requests;
    Workers                                              m_Workers{ 1 };
};
