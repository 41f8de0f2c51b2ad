#include "data/sync/FileManager.h"

#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "data/content/FileManager.h"
#include "engine/Log.h"
#include "engine/files/Encoding.h"
#include "engine/net/Http.h"
#include "engine/reflection/Graph.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/time/Routine.h"

#include <fmt/format.h>

REFLECT_ENUM(VyreX::FileDownloadCheckPoint, eBeforeLaunchCheckPoint, eGameLaunchCheckPoint, eEventModeCheckPoint,
             eLegendaryModeCheckPoint, eBallPhysicsCheckPoint, ePvpModeCheckpoint, eLobbyModeCheckpoint, eSeasonCheckPoint)

REFLECT(VyreX::SyncSettings)
{
    FIELD(address);
    FIELD(version);
    FIELD(CheckPointsList);
}

REFLECT(VyreX::FileManager)
{}

namespace VyreX
{
namespace
{
constexpr const char*   FolderName   = "CMS";
constexpr std::uint64_t LargestFile  = 16u << 20;
constexpr std::size_t   MaxDownloadQ = 3;  // parallel requests for one group

using Answers = std::map<std::string, HttpAnswer>;  // by the name of the file

void Ask(const std::string& address, const std::string& name, const std::shared_ptr<Answers>& answers)
{
    LoggerUtil::Log("Downloading from " + address);
    Http::Get().Send({ .address = address, .stallSeconds = 5, .largestAnswer = LargestFile },
                     [answers, name](HttpAnswer answer) { answers->emplace(name, std::move(answer)); });
}
}

void FileManager::OnCreate()
{
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;
    if (const auto settings = Resources::Get().Load<SyncSettings>("Settings/Sync"))
        m_Settings = *settings;
    ::FileManager::CleanOldLocalDestination(FolderName, m_Settings.version);
    m_Mirror.emplace(FileUtils::GetPersistentPath() / FolderName);
    m_Shipped = FileIndex::Read(::FileManager::GetFileDataLocalResources(Mirror::IndexName).value_or(""));
}

void FileManager::OnStart()
{
    if (GetIsInstance())
        StartRoutine(Sync());
}

Routine FileManager::Sync()
{
    m_Status = "Getting Latest File..";
    if (!m_Settings.address.empty())
    {
        const auto answers = std::make_shared<Answers>();
        Ask(m_Settings.address + '/' + Mirror::IndexName, Mirror::IndexName, answers);
        while (answers->empty())
            co_await NextPass();
        const HttpAnswer& answer = answers->begin()->second;
        if (answer.error.empty())
            m_There = FileIndex::Read(AsText(answer.body));
        else
            Log::Warning("The server's index of balancing files didn't come: " + answer.error + ". Those here stay in use.");
    }
    m_Status = "Veryfing files..";
    if (m_There.Items.empty())
        LoggerUtil::Log("No files to download, aborting.");
    StartRequireFilesDownload(FileDownloadCheckPoint::eBeforeLaunchCheckPoint);
    StartRequireFilesDownload(FileDownloadCheckPoint::eGameLaunchCheckPoint);
}

void FileManager::StartRequireFilesDownload(FileDownloadCheckPoint checkPoint)
{
    StartRoutine(Download(checkPoint));
}

void FileManager::SeasonFileAdd(std::vector<std::string> fileNames)
{
    m_Settings.CheckPointsList[FileDownloadCheckPoint::eSeasonCheckPoint] = std::move(fileNames);
}

std::vector<FileData> FileManager::FindNewer(const std::vector<std::string>& names) const
{
    std::vector<FileData> newer;
    for (const std::string& name : std::set(names.begin(), names.end()))
    {
        const FileData* here  = m_Mirror->Find(name) ? m_Mirror->Find(name) : m_Shipped.Find(name);
        const FileData* there = m_There.Find(name);
        if (there && (!here || here->ver < there->ver))
            newer.push_back(*there);
    }
    return newer;
}

Routine FileManager::Download(FileDownloadCheckPoint checkPoint)
{
    const std::vector<FileData> newer   = FindNewer(m_Settings.CheckPointsList[checkPoint]);
    const auto                  answers = std::make_shared<Answers>();
    for (std::size_t asked = 0; answers->size() < newer.size();)
    {
        for (; asked < std::min(newer.size(), answers->size() + MaxDownloadQ); ++asked)
        {
            const FileData& file = newer[asked];
            Ask(file.url.empty() ? m_Settings.address + '/' + file.name : file.url, file.name, answers);
        }
        m_Status = fmt::format("Downloading {}/{}", asked, newer.size());
        co_await NextPass();
    }

    // All files of a group change together, because prices of one day don't match the rewards of another. If another group has
    // brought one of the files meanwhile, it must not be merged twice.
    std::vector<Mirror::NewFile> files;
    for (const FileData& file : newer)
        if (!FindNewer({ file.name }).empty())
            files.push_back({ file, MakeContent(file, AsText(answers->at(file.name).body)) });
    if (!std::ranges::all_of(*answers, [](const auto& answer) { return answer.second.error.empty(); }))
        Log::Warning("Newer balancing files of " + ToText(checkPoint) + " didn't all come. Those here stay in use.");
    else if (!files.empty() && m_Mirror->Replace(files))
        OnSyncCompleted.Call();

    m_Status = "Completed";
    m_Downloaded.insert(checkPoint);
    HandleFileDownloadSuccess.Call(checkPoint);
}

std::string FileManager::MakeContent(const FileData& record, std::string_view downloaded) const
{
    if (record.type == "Texture")
        return ToBase64(AsBytes(downloaded));
    const std::optional<std::string> old = record.type == "merge" ? GetFileData(record.name) : std::nullopt;
    return (old ? *old + '\n' : std::string()) + std::string(downloaded);
}

std::optional<std::string> FileManager::GetFileData(const std::string& name, bool isEncrypted) const
{
    if (const std::optional<std::string> text = m_Mirror->Read(name))
        return isEncrypted ? ::FileManager::Decrypt(name, *text) : text;
    return ::FileManager::GetFileDataLocalResources(name, isEncrypted);
}

bool FileManager::ReadRecord(const std::string& name, const Type& type, void* record) const
{
    const std::optional<std::string> bytes = GetFileData(name);
    if (!bytes)
        return false;
    const std::optional<std::string> problem = ReadGraph(AsBytes(*bytes), type, record);
    if (problem)
        Log::Error("The balancing file " + name + " can't be used: " + *problem + ". It counts as missing.");
    return !problem;
}
}
