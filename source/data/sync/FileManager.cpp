#include "data/sync/FileManager.h"

#include "core/logging/FileUtils.h"
#include "data/content/FileManager.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/time/Routine.h"

REFLECT_ENUM(VyreX::FileDownloadCheckPoint, eBeforeLaunchCheckPoint, eGameLaunchCheckPoint, eEventModeCheckPoint,
             eLegendaryModeCheckPoint, eBallPhysicsCheckPoint, ePvpModeCheckpoint, eLobbyModeCheckpoint, eSeasonCheckPoint)

REFLECT(VyreX::FileData)
{
    FIELD(name);
    FIELD(ver);
}

REFLECT(VyreX::FileIndex)
{
    FIELD(Items);
}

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
constexpr const char*   FolderName  = "CMS";
constexpr const char*   IndexName   = "Index.txt";
constexpr std::uint64_t LargestFile = 16u << 20;

using Answers = std::map<std::string, HttpAnswer>;

std::shared_ptr<Answers> Ask(const std::string& address, const std::vector<std::string>& names)
{
    const auto answers = std::make_shared<Answers>();
    for (const std::string& name : names)
        Http::Get().Send({ .address = address + '/' + name, .stallSeconds = 5, .largestAnswer = LargestFile },
                         [answers, name](HttpAnswer answer) { answers->emplace(name, std::move(answer)); });
    return answers;
}

FileIndex ReadIndex(std::string_view text)
{
    FileIndex index;
    if (!text.empty() && !ReadJson(text, index).empty())
        Log::Error("An index of balancing files is damaged. What could be read of it counts.");
    // Names from outside become names of files here.
    std::erase_if(index.Items, [](const FileData& file) { return !GetIsBareName(file.name) || file.name == IndexName; });
    return index;
}
}

const FileData* FileIndex::Find(std::string_view name) const
{
    const auto found = std::ranges::find(Items, name, &FileData::name);
    return found != Items.end() ? &*found : nullptr;
}

void FileManager::OnStart()
{
    if (!GetIsInstance())
        return;
    if (const auto settings = Resources::Get().Load<SyncSettings>("Settings/Sync"))
        m_Settings = *settings;
    ::FileManager::CleanOldLocalDestination(FolderName, m_Settings.version);
    m_Folder = FileUtils::GetPersistentPath() / FolderName;
    m_Here   = ReadIndex(ReadTextFile(m_Folder / IndexName).value_or(""));
    StartRoutine(Sync());
}

Routine FileManager::Sync()
{
    if (!m_Settings.address.empty())
    {
        const auto answers = Ask(m_Settings.address, { IndexName });
        while (answers->empty())
            co_await NextPass();
        const HttpAnswer& answer = answers->begin()->second;
        if (answer.error.empty())
            m_There = ReadIndex(AsText(answer.body));
        else
            Log::Warning("The server's index of balancing files didn't come: " + answer.error + ". Those here stay in use.");
    }
    StartRequireFilesDownload(FileDownloadCheckPoint::eBeforeLaunchCheckPoint);
    StartRequireFilesDownload(FileDownloadCheckPoint::eGameLaunchCheckPoint);
}

void FileManager::StartRequireFilesDownload(FileDownloadCheckPoint checkPoint)
{
    StartRoutine(Download(checkPoint));
}

Routine FileManager::Download(FileDownloadCheckPoint checkPoint)
{
    std::vector<std::string> newer;
    for (const std::string& name : m_Settings.CheckPointsList[checkPoint])
    {
        const FileData *here = m_Here.Find(name), *there = m_There.Find(name);
        if (there && (!here || here->ver < there->ver))
            newer.push_back(name);
    }

    const auto answers = Ask(m_Settings.address, newer);
    while (answers->size() < newer.size())
        co_await NextPass();

    // Prices of one day and rewards of another don't fit together: a group changes as a whole.
    const bool isWhole = std::ranges::all_of(*answers, [](const auto& answer) { return answer.second.error.empty(); });
    if (!isWhole)
        Log::Warning("Newer balancing files of " + ToText(checkPoint) + " didn't all come. Those here stay in use.");
    else if (!newer.empty())
    {
        for (const auto& [name, answer] : *answers)
            if (WriteFile(m_Folder / name, BytesView(answer.body)))
            {
                std::erase_if(m_Here.Items, [&name](const FileData& file) { return file.name == name; });
                m_Here.Items.push_back(*m_There.Find(name));
            }
        if (!WriteFile(m_Folder / IndexName, WriteJson(m_Here)))
            Log::Warning("The next start fetches the same balancing files again.");
    }
    m_Downloaded.insert(checkPoint);
    HandleFileDownloadSuccess.Call(checkPoint);
}

std::optional<std::string> FileManager::GetFileData(const std::string& name) const
{
    if (m_Here.Find(name))
        if (std::optional<std::string> text = ReadTextFile(m_Folder / name))
            return text;
    return ::FileManager::GetFileDataLocalResources(name);
}
}
