/*
 * Turns records into bytes, finds their file from type and options, and hands them to m_Queue,
 * which writes them later. Loading asks the queue first, because waiting bytes are newer than the
 * disk, and then DocumentFile. Empty bytes in the queue stand for a deletion. Loads put files the
 * system can't read into m_Unreadable, which blocks saving and deleting them until a later load
 * succeeds or they are abandoned. Code that works on the files directly must call WaitUntilSaved
 * before.
 */
#include "data/saves/GamePrefsManager.h"

#include "core/events/Toasts.h"
#include "core/logging/FileUtils.h"
#include "core/logging/LoggerUtil.h"
#include "data/saves/DocumentFile.h"
#include "data/saves/FileOperations.h"
#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/reflection/Graph.h"
#include "engine/reflection/Reflect.h"

namespace
{
constexpr std::string_view Folder          = "Keltra_Prefs";
constexpr std::string_view TemporaryFolder = "Prefs_Temp";
constexpr std::string_view Ending          = ".dat";

// This document counts the changes of the others. Counting itself would never end.
constexpr std::string_view ProgressIndicator = "UserProgressIndicatorData";

bool GetIsForCloud(const Type& type, const DocumentOptions& options, const DocumentName& document)
{
    return !document.isMultiplayer && options.customPath.empty() && type.GetName() != ProgressIndicator;
}

// For the log. Only highlights have paths of their own.
std::string GetWhat(const DocumentOptions& options)
{
    return options.customPath.empty() ? "file" : "highlights";
}

SaveTrouble GetTrouble(DocumentFile::Outcome outcome)
{
    switch (outcome)
    {
    case DocumentFile::Outcome::Restored: return SaveTrouble::Restored;
    case DocumentFile::Outcome::Lost: return SaveTrouble::Lost;
    case DocumentFile::Outcome::Unreadable: return SaveTrouble::Unreadable;
    // Missing is no trouble: a new player has no documents yet.
    default: return SaveTrouble::None;
    }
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
    // If both options are set, isTemporary wins over atRoot.
    const std::filesystem::path folder = options.isTemporary ? GamePrefsPathTemp()
                                         : options.atRoot    ? FileUtils::GetPersistentPath()
                                                             : GamePrefsPath();
    if (options.customPath.empty())
        return folder / (name + std::string(Ending));
    // The custom path replaces the name and the ending, but still starts at the chosen folder:
    // "Highlights/7.dat" lies in "Keltra_Prefs/Highlights". If it leads outside, the result is an
    // empty path, which callers must check before using it.
    const std::optional<std::filesystem::path> file = JoinInside(folder, options.customPath);
    if (!file)
        Log::Error("\"" + options.customPath + "\" would leave the save folder. It names no document.");
    return file.value_or(std::filesystem::path());
}

void GamePrefsManager::OnCreate()
{
    std::error_code ignored;  // the first save will tell
    std::filesystem::create_directories(GamePrefsPath(), ignored);
    std::filesystem::create_directories(GamePrefsPathTemp(), ignored);

    // Phones may end a paused game without notice.
    Application::Get().onPauseChanged.Add(*this, [this](bool isPaused) {
        if (isPaused)
            WaitUntilSaved();
    });
}

void GamePrefsManager::WaitUntilSaved()
{
    m_Queue.WaitUntilSaved();
    // Otherwise OnFrame does this, but after a pause or during destruction there may be no next
    // frame.
    m_Queue.TellWritten();
}

bool GamePrefsManager::Write(std::filesystem::path file, Bytes bytes)
{
    // This must come before the queue, because a queued write would replace the file that couldn't
    // be read.
    if (m_Unreadable.contains(file))
    {
        Log::Warning(file.string() + " is not saved: what is there could not be read, and is kept.");
        return false;
    }
    // The result of the disk comes only through this callback. Returning true below means that the
    // bytes are queued, not that they are written.
    m_Queue.Add(std::move(file), std::move(bytes), [](bool isWritten) {
        if (!isWritten)
            Toasts::Raise("UNABLE TO SAVE GAME DATA, PLEASE CHECK YOUR STORAGE MEMORY.");
    });
    return true;
}

bool GamePrefsManager::GetExists(const std::filesystem::path& file)
{
    // A waiting deletion counts as missing although the file may still be on the disk, and a
    // waiting save counts as existing although there may be no file yet.
    if (const std::optional<Bytes> waiting = m_Queue.FindWaiting(file))
        return !waiting->empty();
    return !file.empty() && DocumentFile::GetExists(file);
}

void GamePrefsManager::AbandonUnreadable()
{
    // Files that can't be moved away stay in the set, so they remain protected from writing.
    std::erase_if(m_Unreadable, DocumentFile::Abandon);
}

bool GamePrefsManager::Save(const Type& type, const void* data, const DocumentOptions& options)
{
    const DocumentName          document = GetDocumentName(type, options);
    const std::filesystem::path file     = GetFile(document.name, options);
    // The bytes are a full copy, so the caller may change or destroy the record as soon as Save
    // returns.
    std::optional<Bytes>        bytes    = WriteGraph(type, data);
    if (file.empty() || !bytes)
        return false;

    LoggerUtil::Log("Saving " + GetWhat(options) + " at: " + file.string());
    if (!Write(file, std::move(*bytes)))
        return false;
    // Reached only if the queue took the bytes, so a blocked document sends no event.
    if (GetIsForCloud(type, options, document))
        onDocumentChanged.Call(document.name, DocumentChange::Set);
    return true;
}

bool GamePrefsManager::Load(const Type& type, const std::function<void*()>& makeRecord, const DocumentOptions& options)
{
    const std::filesystem::path file = GetFile(GetDocumentName(type, options).name, options);
    LoggerUtil::Log("Loading " + GetWhat(options) + " at: " + file.string());
    if (file.empty())
        return false;

    // A new record for each copy, because a damaged copy may have filled a part of the last one.
    const auto parse = [&](BytesView bytes) { return ReadGraph(bytes, type, makeRecord()); };
    // `parse` returns a problem or nothing, so nothing means success. Empty bytes are a waiting
    // deletion: the load fails without looking at the old file.
    if (const std::optional<Bytes> waiting = m_Queue.FindWaiting(file))
        return !waiting->empty() && !parse(*waiting);

    using DocumentFile::Outcome;
    const Outcome outcome = DocumentFile::Load(file, parse);
    // The order of the enum decides: Restored followed by Lost gives Lost, and a later Restored
    // doesn't lower it. TakeTrouble sets it back to None.
    m_Trouble             = std::max(m_Trouble, GetTrouble(outcome));
    // From now on Write refuses this file. A later load that succeeds lifts the block, because
    // then the content is known.
    if (outcome == Outcome::Unreadable)
        m_Unreadable.insert(file);
    else if (outcome == Outcome::Loaded || outcome == Outcome::Restored)
        m_Unreadable.erase(file);
    return outcome == Outcome::Loaded || outcome == Outcome::Restored;
}

void GamePrefsManager::Delete(const Type& type, const DocumentOptions& options)
{
    const DocumentName document = GetDocumentName(type, options);
    LoggerUtil::Log("[Delete] PreferenceName: " + document.name);

    // In the background, too: at the end of a match, the last ball's saves may keep a slow disk busy for seconds.
    const auto remove = [&](bool atRoot) {
        std::filesystem::path file = GetFile(document.name, { .atRoot = atRoot, .customPath = options.customPath });
        // GetExists also sees the queue, so a save that isn't written yet can be deleted. A second
        // Delete finds the waiting deletion, and so doesn't tell the cloud again.
        if (m_Unreadable.contains(file) || !GetExists(file))
            return false;
        m_Queue.Add(std::move(file), {}, [](bool) {});
        return true;
    };
    const bool wasSaved = remove(false);
    // The copy beside the save folder goes too, but only the one in the save folder decides
    // whether the cloud is told.
    remove(true);
    if (wasSaved && GetIsForCloud(type, options, document))
        onDocumentChanged.Call(document.name, DocumentChange::Delete);
}

void GamePrefsManager::DeleteAll()
{
    // Waiting comes first, or a late write could put a file back into the deleted folder. Forget
    // then drops what the queue still holds for it, such as saves the disk refused, which would
    // otherwise still be found by Load. The backups go with the folder, as they lie inside it.
    WaitUntilSaved();
    m_Queue.Forget(GamePrefsPath());
    Utils::FileOperations::DeleteFolder(Folder);
}

std::string GamePrefsManager::SerializeObject(const Type& type, const void* record)
{
    const std::optional<Bytes> bytes = WriteGraph(type, record);
    return bytes ? ToBase64(*bytes) : std::string();
}

bool GamePrefsManager::DeserializeObject(std::string_view base64, const Type& type, void* record)
{
    const std::optional<Bytes> bytes   = FromBase64(base64);
    // Both cases give an optional text. If the Base64 is wrong, ReadGraph isn't called and the
    // record stays untouched.
    const auto                 problem = bytes ? ReadGraph(*bytes, type, record) : "it is no Base64 text";
    if (problem)
        Log::Error("What a server sent as " + type.GetName() + " can't be used: " + *problem + ". It counts as missing.");
    return !problem;
}

bool GamePrefsManager::SaveToPrefs(std::string_view base64, std::string_view fileName, bool atRoot)
{
    std::optional<Bytes> bytes = FromBase64(base64);
    // The name must be checked before GetFile builds a path from it. The type of the record isn't
    // known here, so only the form of the graph can be tested.
    if (!GetIsBareName(fileName) || !bytes || FindGraphDamage(*bytes))
    {
        Log::Error("A document from the cloud was refused: \"" + std::string(fileName) + "\" has no usable name or content.");
        return false;
    }
    const std::filesystem::path file = GetFile(std::string(fileName), { .atRoot = atRoot });
    LoggerUtil::Log("Saving file at: " + file.string());
    // No onDocumentChanged here: the cloud already has this content, and the event would send it
    // back.
    return Write(file, std::move(*bytes));
}

std::string GamePrefsManager::LoadFromPrefs(std::string_view fileName, bool atRoot)
{
    if (!GetIsBareName(fileName))
        return {};
    const std::filesystem::path file = GetFile(std::string(fileName), { .atRoot = atRoot });
    LoggerUtil::Log("Loading file at: " + file.string());
    // A waiting deletion gives empty bytes, and so an empty text, the same answer as for a missing
    // document.
    std::optional<Bytes> bytes = m_Queue.FindWaiting(file);
    if (bytes)
        return ToBase64(*bytes);

    // As in Load: a damaged document must not replace the good one in the cloud.
    const DocumentFile::Outcome outcome = DocumentFile::Load(file, [&bytes](BytesView copy) {
        std::optional<std::string> damage = FindGraphDamage(copy);
        if (!damage)
            bytes.emplace(copy.begin(), copy.end());
        return damage;
    });
    m_Trouble                           = std::max(m_Trouble, GetTrouble(outcome));
    if (outcome == DocumentFile::Outcome::Unreadable)
        m_Unreadable.insert(file);
    return bytes ? ToBase64(*bytes) : std::string();
}

std::string GamePrefsManager::LoadFileOfRefused(std::string_view fileName)
{
    const std::filesystem::path file = GetFile(std::string(fileName), {});
    // After WaitUntilSaved, what still waits was refused by the disk. The queue's newer bytes
    // serve only as this test; the text comes from the file.
    const std::optional<Bytes>  old  = m_Queue.FindWaiting(file) ? ReadFile(file) : std::nullopt;
    return old ? ToBase64(*old) : std::string();
}

void GamePrefsManager::DeleteFromPrefs(std::string_view fileName)
{
    if (!GetIsBareName(fileName))
        return;
    const std::filesystem::path file = GetFile(std::string(fileName), {});
    // The same order as in DeleteAll: a write still running could restore the file, and a refused
    // save left in the queue would still count as existing. No event follows, because the cloud
    // has already deleted its copy.
    WaitUntilSaved();
    m_Queue.Forget(file);
    DocumentFile::Delete(file);
}
