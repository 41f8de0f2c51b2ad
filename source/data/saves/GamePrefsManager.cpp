#include "data/saves/GamePrefsManager.h"

#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"
#include "engine/reflection/Reflect.h"
#include "modes/challenges/ChallengeProgress.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr std::string_view Folder          = "Keltra_Prefs";
constexpr std::string_view TemporaryFolder = "Prefs_Temp";
constexpr std::string_view Ending          = ".dat";

// It counts the changes of the others; counting its own would never end.
constexpr std::string_view ProgressIndicator = "UserProgressIndicatorData";

bool GetIsForCloud(const Type& type, const DocumentOptions& options, const DocumentName& document)
{
    return !document.isMultiplayer && options.customPath.empty() && type.GetName() != ProgressIndicator;
}

void SetAside(const std::filesystem::path& file, const std::string& problem)
{
    const std::filesystem::path kept = file.string() + ".damaged";
    std::error_code             error;
    std::filesystem::rename(file, kept, error);
    Log::Error("The saved " + file.filename().string() + " can't be used: " + problem +
               (error ? ". It stays where it is" : ". It is kept as " + kept.filename().string()) +
               ", and the game starts without it.");
}
}

REFLECT(GamePrefsManager)
{}
REFLECT_ENUM(DocumentChange, Set, Delete)

std::filesystem::path GamePrefsManager::GamePrefsPath() const
{
    return FileUtils::GetPersistentPath() / Folder;
}

std::filesystem::path GamePrefsManager::GamePrefsPathTemp() const
{
    return FileUtils::GetPersistentPath() / TemporaryFolder;
}

std::filesystem::path GamePrefsManager::GetFile(const std::string& name, const DocumentOptions& options) const
{
    const std::filesystem::path folder = options.isTemporary ? GamePrefsPathTemp()
                                         : options.atRoot    ? FileUtils::GetPersistentPath()
                                                             : GamePrefsPath();
    if (options.customPath.empty())
        return folder / (name + std::string(Ending));
    const std::optional<std::filesystem::path> file = JoinInside(folder, options.customPath);
    if (!file)
        Log::Error("\"" + options.customPath + "\" would leave the save folder. It names no document.");
    return file.value_or(std::filesystem::path());
}

void GamePrefsManager::OnCreate()
{
    // A phone may end a game that is paused without another word.
    Application::Get().onPauseChanged.Add(*this, [this](bool isPaused) {
        if (isPaused)
            WaitUntilSaved();
    });
}

void GamePrefsManager::WaitUntilSaved()
{
    m_Queue.WaitUntilSaved();
    m_Queue.TellWritten();
}

void GamePrefsManager::Write(std::filesystem::path file, Bytes bytes, std::function<void()> onWritten)
{
    LoggerUtil::Log("Saving file at: " + file.string());
    m_Queue.Add(std::move(file), std::move(bytes), [onWritten = std::move(onWritten)](bool isWritten) {
        if (isWritten)
            return onWritten();
        if (GameManager* manager = GameManager::Instance())
            manager->showToastWithLongLength("UNABLE TO SAVE GAME DATA, PLEASE CHECK YOUR STORAGE MEMORY.");
    });
}

bool GamePrefsManager::Save(const Type& type, const void* data, const DocumentOptions& options)
{
    const DocumentName          document = GetDocumentName(type, options);
    const std::filesystem::path file     = GetFile(document.name, options);
    std::optional<Bytes>        bytes    = WriteGraph(type, data);
    if (file.empty() || !bytes)
        return false;

    const bool isForCloud = GetIsForCloud(type, options, document);
    Write(file, std::move(*bytes), [isForCloud, name = document.name] {
        if (isForCloud)
            onDocumentChanged.Call(name, DocumentChange::Set);
    });
    return true;
}

bool GamePrefsManager::Load(const Type& type, void* data, const DocumentOptions& options)
{
    const std::filesystem::path file = GetFile(GetDocumentName(type, options).name, options);
    LoggerUtil::Log("Loading file at: " + file.string());
    const std::optional<Bytes> bytes = m_Queue.Read(file);
    if (!bytes || bytes->empty())
        return false;

    const std::optional<std::string> problem = ReadGraph(*bytes, type, data);
    if (problem)
        SetAside(file, *problem);
    return !problem;
}

void GamePrefsManager::Delete(const Type& type, const DocumentOptions& options)
{
    const DocumentName document = GetDocumentName(type, options);
    LoggerUtil::Log("[Delete] PreferenceName: " + document.name);

    WaitUntilSaved();
    std::error_code error;
    const bool      wasSaved = std::filesystem::remove(GetFile(document.name, { .customPath = options.customPath }), error);
    std::filesystem::remove(GetFile(document.name, { .atRoot = true, .customPath = options.customPath }), error);
    if (wasSaved && GetIsForCloud(type, options, document))
        onDocumentChanged.Call(document.name, DocumentChange::Delete);
}

std::optional<ChallengeProgress> GamePrefsManager::GetChallengeProgress(int no)
{
    return Load<ChallengeProgress>({ .customName = "_No" + std::to_string(no) });
}

std::string GamePrefsManager::SerializeObject(const Type& type, const void* record)
{
    const std::optional<Bytes> bytes = WriteGraph(type, record);
    return bytes ? ToBase64(*bytes) : std::string();
}

bool GamePrefsManager::DeserializeObject(std::string_view base64, const Type& type, void* record)
{
    const std::optional<Bytes> bytes   = FromBase64(base64);
    const auto                 problem = bytes ? ReadGraph(*bytes, type, record) : "it is no Base64 text";
    if (problem)
        Log::Error("What a server sent as " + type.GetName() + " can't be used: " + *problem + ". It counts as missing.");
    return !problem;
}

bool GamePrefsManager::SaveToPrefs(std::string_view base64, std::string_view fileName, bool atRoot)
{
    std::optional<Bytes> bytes = FromBase64(base64);
    if (!GetIsBareName(fileName) || !bytes)
    {
        Log::Error("A document from the cloud was refused: \"" + std::string(fileName) + "\" has no usable name or content.");
        return false;
    }
    Write(GetFile(std::string(fileName), { .atRoot = atRoot }), std::move(*bytes), [] {});
    return true;
}

std::string GamePrefsManager::LoadFromPrefs(std::string_view fileName, bool atRoot)
{
    if (!GetIsBareName(fileName))
        return {};
    const std::optional<Bytes> bytes = m_Queue.Read(GetFile(std::string(fileName), { .atRoot = atRoot }));
    return bytes ? ToBase64(*bytes) : std::string();
}
