/*
 * Brings files from the server to the device's download folder and opens them from there. Start()
 * runs a routine in which Fetch() gets the missing files one by one and Store() checks and writes
 * them on a worker. Whether a run succeeded is read from the disk afterwards, so a file that was
 * lost on the way simply counts as missing. OpenBundle() opens what was stored and keeps it open,
 * while challenge bundles move to a map of their own. The methods for jerseys, tiers, shop images
 * and adverts mostly choose addresses, names and forms for this path.
 */
#include "user/downloads/DLCFileManager.h"

#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "core/logging/VyreLog.h"
#include "core/settings/ServerAddress.h"
#include "data/content/DownloadSettings.h"
#include "data/tables/AesEncryptor.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/Words.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Archive.h"
#include "engine/files/Pictures.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Bundle.h"
#include "engine/scenes/Template.h"
#include "engine/time/Routine.h"
#include "match/cast/PlayerLook.h"
#include "user/downloads/DiskRoom.h"
#include "user/downloads/DownloadStrip.h"
#include "user/manager/GameManager.h"

#include <atomic>
#include <fmt/format.h>

REFLECT_ENUM(DLCFileManager::DLCType, Stadium, Jersey)
REFLECT_ENUM(DLCFileManager::StadiumAssetType, scene, common, texture, lightmap)

REFLECT(DLCFileManager)
{}

REFLECT(DownloadSettings)
{
    FIELD(stallSeconds);
}

namespace
{
// The constant exists for its initialiser, which registers getJersey() as the source of jerseys
// before the game asks for one.
const bool AreJerseysRegistered =
    RegisterJerseys([](const TeamInfo& team) { return DLCFileManager::Instance().getJersey(team); });

// PNG or JPEG; otherwise it is an archive
bool GetIsPicture(BytesView file)
{
    const std::string_view start = AsText(file);
    return start.starts_with("\x89PNG") || start.starts_with("\xFF\xD8");
}

// Tier 3 in version "7" is "tier3.7". The version must stay behind the first dot, because
// OpenChallengeBundle() cuts the name there.
std::string GetTierFile(int tier, const std::string& version)
{
    return fmt::format("tier{}.{}", tier, version);
}

std::string GetChallengeMainFile(const std::string& version)
{
    return "challengemaindata." + version;
}

// Both qualities belong to a jersey. The names are in small letters, as in getJersey(), and must
// match the names of the files in the archive.
std::vector<std::string> GetJerseyFiles(const TeamInfo& team)
{
    const std::string name = ToSmallLetters(team.m_JerseyFileName);
    return { name + ".high", name + ".low" };
}

// Gives null if there is no bundle, or if it holds no asset of this type.
template <class Asset>
std::shared_ptr<Asset> LoadFirst(const std::shared_ptr<const Bundle>& bundle)
{
    const auto assets = bundle ? bundle->LoadAll<Asset>() : std::vector<std::shared_ptr<Asset>>();
    return assets.empty() ? nullptr : assets.front();
}
}

DLCFileManager::DLCFileManager()  = default;
DLCFileManager::~DLCFileManager() = default;

void DLCFileManager::OnCreate()
{
    directoryPath = FileUtils::GetPersistentPath() / "DLC";
    // A missing table is no reason to stop: the manager goes on with the versions it has.
    if (!LoadTable("Data/StadiumDLCVersions", fileVersions))
        Log::Error("Newer versions of downloaded stadiums aren't known. The oldest ones are used.");
    Network::Get().OnChanged.Add(this, &DLCFileManager::HandleNetworkChanged);
}

// A name with a folder in it never counts as present. Errors of the file system are swallowed and
// count as missing too.
bool DLCFileManager::GetExists(const std::string& fileName) const
{
    std::error_code ignored;
    return GetIsBareName(fileName) && std::filesystem::exists(directoryPath / fileName, ignored);
}

// A jersey archive isn't kept under its own name but unpacked, so its files are looked for
// instead.
bool DLCFileManager::GetIsThere(const Download& file) const
{
    return file.form == Download::Form::Jerseys ? checkIfJerseyBundleAvailable(file.name) : GetExists(file.name);
}

void DLCFileManager::Start(std::vector<Download> files, bool isSilent, Call onDone, Call onFailed)
{
    StartRoutine(Run(std::move(files), isSilent, std::move(onDone), std::move(onFailed)));
}

// Calls exactly one of the callbacks, if it is set. When everything is there already, or the list
// is empty, onDone comes without a strip or a request.
Routine DLCFileManager::Run(std::vector<Download> files, bool isSilent, Call onDone, Call onFailed)
{
    const auto isThere = [this](const Download& file) { return GetIsThere(file); };
    if (!std::ranges::all_of(files, isThere))
    {
        // The strip ends with this block, before the callback runs.
        DownloadStrip strip;
        if (!isSilent)  // unpacking is too short for words of its own
            strip.Show("DOWNLOADING ..");
        Routine fetching = Fetch(files, &strip);
        co_await std::move(fetching);
    }
    if (const Call& next = std::ranges::all_of(files, isThere) ? onDone : onFailed)
        next();
}

// Gets the missing files in order and returns without a result; callers look at the disk. The
// strip must outlive the routine, which is why callers await it while theirs is still in scope.
Routine DLCFileManager::Fetch(std::vector<Download> files, const DownloadStrip* strip)
{
    // 256 * 1024 * 1024 = 268435456 bytes; it is passed on as the limit for an answer.
    constexpr std::uint64_t LargestFile = 256u << 20;

    static const DownloadSettings byDefault;
    const auto                    loaded   = Resources::Get().Load<DownloadSettings>("Settings/Downloads");
    const DownloadSettings&       settings = loaded ? *loaded : byDefault;
    const ServerAddress           server   = ServerAddress::Load();

    bool isServerThere = true;
    for (std::size_t i = 0; i < files.size() && isServerThere; ++i)
    {
        const Download&   file  = files[i];
        const std::string words = file.address + " saveas " + file.name;
        if (GetIsThere(file))
        {
            LoggerUtil::Log("File already exists " + words);
            continue;
        }
        // Refused before the request, since GetExists() would never find such a file and the
        // download would be in vain.
        if (!GetIsBareName(file.name))
        {
            Log::Error(fmt::format("\"{}\" can't be downloaded: it is no name of a file.", file.name));
            continue;
        }

        LoggerUtil::Log("downloading downloadLink " + words);
        // The callback shares the ownership of this slot, so it can still write its answer if the
        // routine has ended by then.
        const auto   answer  = std::make_shared<std::optional<HttpAnswer>>();
        const HttpId request = Http::Get().Send({ .address       = server.address + file.address,
                                                  .pinnedKey     = server.pinnedKey,
                                                  .stallSeconds  = settings.stallSeconds,
                                                  .largestAnswer = LargestFile },
                                                [answer](HttpAnswer given) { *answer = std::move(given); });
        // Listed while it is under way, so that HandleNetworkChanged() can abort it.
        m_Requests.push_back(request);
        while (!*answer)
        {
            // Files that were skipped count as done: half way through the third of four files it
            // is (2 + 0.5) / 4 = 0.625.
            strip->SetProgress((static_cast<float>(i) + Http::Get().GetProgress(request)) / static_cast<float>(files.size()));
            co_await NextPass();
        }
        std::erase(m_Requests, request);
        LoggerUtil::Log("Download complete " + (*answer)->error);

        if (const HttpAnswer& given = **answer; !given.error.empty())
        {
            Log::Error(fmt::format("{} was not downloaded: {}.", file.address, given.error));
            // If the server answered with a status, the next file is tried. After any other
            // failure the loop ends, so the player doesn't wait for each remaining file to fail as
            // well.
            isServerThere = given.outcome == HttpOutcome::Status;  // a missing file doesn't mean that the server is down
            continue;
        }
        VyreLog::Log(fmt::format("{} has come, with {} bytes.", file.address, (*answer)->body.size()), DebugTags::AssetBundle);
        // Asked before the file is written. Without room the remaining files aren't requested
        // either.
        if (!GetHasRoom(directoryPath.parent_path(), (*answer)->body.size()))
        {
            Log::Error(fmt::format("{} was not kept: the disk is nearly full. It counts as missing.", file.address));
            break;
        }
        // The worker gets copies and shared pointers, and nothing that belongs to the routine. The
        // flag is atomic because two threads use it, and it is set last, when the file has been
        // written.
        const auto isStored = std::make_shared<std::atomic<bool>>(false);
        m_Workers.Run([file, answer, isStored, folder = directoryPath] {
            Store(file, (*answer)->body, folder);
            *isStored = true;
        });
        // Waits without blocking the frame. The file must be finished before the caller checks the
        // disk.
        while (!*isStored)
            co_await NextPass();
    }
}

// Runs on a worker thread, so it gets all it needs as parameters. Nothing is written until the
// content has proved to be an archive or a picture.
void DLCFileManager::Store(const Download& file, BytesView content, const std::filesystem::path& folder)
{
    // Everything on the server is an archive, or an advert's picture. Behind a hotel's sign-in page every address answers with
    // that page, which is neither.
    const bool                                     isPicture = file.form == Download::Form::AsServed && GetIsPicture(content);
    // A picture gets an empty list, which passes the check below; only an archive that can't be
    // read gives no list at all.
    const std::optional<std::vector<ArchivedFile>> files     = isPicture ? std::vector<ArchivedFile>() : ReadArchive(content);
    if (!files)
        return Log::Error(fmt::format("{} was downloaded, but is damaged. It counts as missing.", file.address));

    const auto write = [&folder](const std::string& name, BytesView bytes) {
        // Names inside an archive come from the download, so each one must be a bare name before
        // it is joined to the folder.
        return GetIsBareName(name) && WriteFile(folder / name, bytes);
    };
    bool isWritten = true;
    switch (file.form)
    {
    case Download::Form::AsServed: isWritten = write(file.name, content); break;
    // OpenBundle() must be called with the same form, or it would read the encrypted bytes as a
    // bundle.
    case Download::Form::Encrypted: isWritten = write(file.name, AesEncryptor::Encrypt(content)); break;
    case Download::Form::Jerseys:
        // The archive itself isn't kept. A file that can't be written doesn't keep the others from
        // being tried.
        for (const ArchivedFile& jersey : *files)
            isWritten &= write(jersey.path, jersey.content);
        break;
    }
    if (!isWritten)
        Log::Error(fmt::format("{} was downloaded, but not kept. It counts as missing.", file.address));
}

void DLCFileManager::HandleNetworkChanged(Reachability reachability)
{
    // They then end like other failures: the player reads why, and a screen that waits for them can go on.
    if (reachability == Reachability::None)
        for (const HttpId request : m_Requests)
            Http::Get().Abort(request);
}

// Opens a stored file once and then returns the same bundle from loadedBundles, without another
// look at the disk. Gives null if the file is missing or damaged.
std::shared_ptr<const Bundle> DLCFileManager::OpenBundle(const std::string& fileName, Download::Form form)
{
    if (const auto open = loadedBundles.find(fileName); open != loadedBundles.end())
        return open->second;
    if (!GetExists(fileName))
    {
        Log::Error(fmt::format("{} can't be opened: it was not downloaded.", fileName));
        return nullptr;
    }

    const std::filesystem::path   file    = directoryPath / fileName;
    std::optional<Bytes>          content = ReadFile(file);
    std::shared_ptr<const Bundle> bundle;
    // Decrypting can fail too. The content is then empty, and the file is treated as damaged like
    // one that couldn't be read.
    if (content && form == Download::Form::Encrypted)
        content = AesEncryptor::Decrypt(*content);
    if (content)
        bundle = Bundle::Open(*content, fileName);
    if (!bundle)
    {
        Log::Error(fmt::format("{} is damaged. It is removed, so that the next download brings it again.", file.string()));
        std::error_code ignored;
        std::filesystem::remove(file, ignored);
        return nullptr;
    }
    return loadedBundles[fileName] = std::move(bundle);
}

// Looks for the files of every team whose archive has this name, since several teams may share
// one. An archive that no team uses counts as available, and so does any archive while there is no
// game manager.
bool DLCFileManager::checkIfJerseyBundleAvailable(const std::string& bundle) const
{
    const GameManager* game = GameManager::Instance();
    return !game || std::ranges::all_of(game->GetTeams(), [&](const TeamInfo& team) {
        return team.m_AssetBundleName != bundle ||
               std::ranges::all_of(GetJerseyFiles(team), [this](const std::string& file) { return GetExists(file); });
    });
}

void DLCFileManager::DownloadJerseys(const std::vector<std::string>& bundles, Call onDone, Call onFailed)
{
    std::vector<Download> files;
    // The archive's name serves as the download's name, by which GetIsThere() finds the teams it
    // belongs to.
    for (const std::string& bundle : bundles)
        files.push_back({ "/Jersey/" + bundle + ".dat", bundle, Download::Form::Jerseys });
    Start(std::move(files), false, std::move(onDone), std::move(onFailed));
}

std::shared_ptr<Texture> DLCFileManager::getJersey(const TeamInfo& team)
{
    const GameManager* game   = GameManager::Instance();
    const MemoryTier   memory = game ? game->ActiveMemoryTier : MemoryTier::MemoryTier1;
    const std::string  file   = ToSmallLetters(team.m_JerseyFileName) + '.' + StadiumFiles::getTextureVariant(memory);
    // Checked here first, because a jersey that isn't downloaded is a normal case and OpenBundle()
    // would log it as an error.
    if (team.m_AssetBundleName.empty() || !GetExists(file))
        return nullptr;
    return LoadFirst<Texture>(OpenBundle(file, Download::Form::Encrypted));
}

bool DLCFileManager::IsTierDataAvailableLocally(int tier, const std::string& version) const
{
    return GetExists(GetTierFile(tier, version));
}

bool DLCFileManager::IsChallengeMainDataAvl(const std::string& version) const
{
    return GetExists(GetChallengeMainFile(version));
}

void DLCFileManager::DownloadTierFiles(const std::map<int, std::string>& versions, bool isSilent, Call onDone, Call onFailed)
{
    LoggerUtil::Log("[DLCFileManager] Downloading Tiers silently");
    std::vector<Download> files;
    for (const auto& [tier, version] : versions)
    {
        const std::string name = GetTierFile(tier, version);
        files.push_back({ "/ChallengeModeBundles/challengetiers/" + name, name });
    }
    Start(std::move(files), isSilent, std::move(onDone), std::move(onFailed));
}

// A file that arrives but can't be opened or taken over leads to onFailed as well. That callback
// is therefore copied into the lambda and not moved, because Start() needs it too.
void DLCFileManager::DownloadMainChallengeData(const std::string& fileName, bool isSilent, Call onDone, Call onFailed)
{
    const auto onArrived = [this, fileName, onDone = std::move(onDone), onFailed] {
        const bool isTaken = TakeChallengeMainData(fileName);
        if (const Call& next = isTaken ? onDone : onFailed)
            next();
        // The listeners hear of it after onDone, and only if the data was taken over.
        if (isTaken)
            OnChallengeMainDataDownloaded.Call();
    };
    Start({ { "/ChallengeModeBundles/" + fileName, fileName } }, isSilent, onArrived, onFailed);
}

bool DLCFileManager::OpenTier(int tier, const std::string& version)
{
    return OpenChallengeBundle(GetTierFile(tier, version));
}

bool DLCFileManager::OpenChallengeMainData(const std::string& version)
{
    return TakeChallengeMainData(GetChallengeMainFile(version));
}

// Moves the opened bundle from loadedBundles to m_ChallengeBundles, where its name has no version:
// "tier3.7" becomes "tier3". A newer version thus replaces the older one, and opening the same
// file again reads it from the disk.
bool DLCFileManager::OpenChallengeBundle(const std::string& fileName)
{
    std::shared_ptr<const Bundle> bundle = OpenBundle(fileName, Download::Form::AsServed);
    if (!bundle)
        return false;
    loadedBundles.erase(fileName);
    m_ChallengeBundles[fileName.substr(0, fileName.find('.'))] = std::move(bundle);
    return true;
}

bool DLCFileManager::TakeChallengeMainData(const std::string& fileName)
{
    // The order matters: the reader is told only when the bundle is open and in its place.
    return OpenChallengeBundle(fileName) && GameDataReader::Instance().OnChallengeMainDataDownloaded();
}

void DLCFileManager::DownloadSinglePlayerImage(const std::string& fileName, Call onDone, Call onFailed)
{
    Start({ { "/Prefabs/" + fileName, fileName } }, true, std::move(onDone), std::move(onFailed));
}

std::shared_ptr<Template> DLCFileManager::GetSinglePlayerShopImage(const std::string& fileName)
{
    return GetExists(fileName) ? LoadFirst<Template>(OpenBundle(fileName, Download::Form::AsServed)) : nullptr;
}

void DLCFileManager::downloadOfflineAdCreatives(const std::vector<std::string>& fileNames)
{
    std::vector<Download> files;
    for (const std::string& name : fileNames)
        files.push_back({ "/OfflineAds/" + name, name });
    // Silent and without callbacks: an advert that doesn't arrive is just missing when
    // GetOfflineAdCreative() looks for it.
    Start(std::move(files), true, {}, {});
}

// An advert may be stored as a plain picture or as a bundle, so the first bytes decide, as in
// Store(). A picture is read anew on each call, while a bundle stays open.
std::shared_ptr<Texture> DLCFileManager::GetOfflineAdCreative(const std::string& fileName)
{
    if (!GetExists(fileName))
        return nullptr;
    const std::optional<Bytes> content = ReadFile(directoryPath / fileName);
    if (!content || !GetIsPicture(*content))
        return LoadFirst<Texture>(OpenBundle(fileName, Download::Form::AsServed));
    std::optional<ImageData> picture = ReadPicture(*content);
    return picture ? std::make_shared<Texture>(std::move(*picture)) : nullptr;
}

// An empty text means that the advert isn't on the device.
std::string DLCFileManager::OfflineAdBundlePath(const std::string& fileName) const
{
    return GetExists(fileName) ? (directoryPath / fileName).string() : std::string();
}
