#pragma once

#include "core/singletons/Manager.h"
#include "data/saves/DocumentName.h"
#include "data/saves/SaveQueue.h"
#include "engine/Listeners.h"
#include "engine/files/Bytes.h"

#include <filesystem>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <utility>

enum class DocumentChange { Set, Delete };

// Problems while loading, for a message to the player. In order of severity.
enum class SaveTrouble {
    None,
    Restored,    // a document came back from its backup
    Lost,        // a document and its backup were damaged
    Unreadable,  // a document can't be read now; it is neither overwritten nor deleted
};

// Saves documents: each is one file, always written as a whole, with a backup (see DocumentFile.h).
class GamePrefsManager : public Manager<GamePrefsManager>
{
    REFLECTED(GamePrefsManager);

public:
    // Called with a document's name when the cloud must update its copy. At once, and also if the disk then refuses the document.
    static inline Listeners<const std::string&, DocumentChange> onDocumentChanged;

    // Copies the data and writes it in the background. If the disk refuses, the player gets a message, the old file stays, and
    // this run continues with the new data (see SaveQueue.h). Returns false, with a message in the log, if the data can't be
    // saved at all.
    template <class T>
    bool Save(const T& data, const DocumentOptions& options = {})
    {
        return Save(Type::Of<T>(), &data, options);
    }

    // None if there is no such document. A damaged document is replaced by its backup; see TakeTrouble.
    template <class T>
    [[nodiscard]] std::optional<T> Load(const DocumentOptions& options = {})
    {
        std::optional<T> data;
        if (!Load(Type::Of<T>(), [&data]() -> void* { return &data.emplace(); }, options))
            data.reset();
        return data;
    }

    template <class T>
    void Delete(const DocumentOptions& options = {})
    {
        Delete(Type::Of<T>(), options);
    }
    void Delete(const Type& type, const DocumentOptions& options);
    void DeleteAll();  // for a player who starts again. The cloud isn't informed

    template <class T>
    [[nodiscard]] bool isPrefsFileExists(const DocumentOptions& options = {})
    {
        return GetExists(GetFile(GetDocumentName(Type::Of<T>(), options).name, options));
    }

    // The most serious problem since the last call.
    SaveTrouble TakeTrouble() { return std::exchange(m_Trouble, SaveTrouble::None); }
    // Moves all unreadable documents away, so that the player continues without them and can save again.
    void        AbandonUnreadable();

    // Converts a record to a text for servers, and back. None, with a message in the log, if the text is damaged.
    template <class T>
    static std::string SerializeObject(const T& record)
    {
        return SerializeObject(Type::Of<T>(), &record);
    }
    template <class T>
    [[nodiscard]] static std::optional<T> DeserializeObject(std::string_view base64)
    {
        std::optional<T> record(std::in_place);
        if (!DeserializeObject(base64, Type::Of<T>(), &*record))
            record.reset();
        return record;
    }

    // Documents as texts, for the cloud. File names come from outside, so anything but a plain name is refused.
    bool        SaveToPrefs(std::string_view base64, std::string_view fileName, bool atRoot = false);
    std::string LoadFromPrefs(std::string_view fileName, bool atRoot = false);
    // The older file that remains while the disk refuses this document. Empty if there is none, or nothing was refused. Call
    // WaitUntilSaved before.
    std::string LoadFileOfRefused(std::string_view fileName);
    void        DeleteFromPrefs(std::string_view fileName);  // because it was deleted in the cloud

    // The save folder, and the folder for a guest's progress until the player chooses which progress to keep. Call
    // WaitUntilSaved before using files there.
    std::filesystem::path GamePrefsPath() const;
    std::filesystem::path GamePrefsPathTemp() const;
    void                  WaitUntilSaved();

    void DestroyInstance()
    {
        WaitUntilSaved();
        Manager::DestroyInstance();
    }

protected:
    void OnCreate() override;
    void OnFrame() override { m_Queue.TellWritten(); }
    void OnDestroy() override { WaitUntilSaved(); }

private:
    bool Save(const Type& type, const void* data, const DocumentOptions& options);
    bool Load(const Type& type, const std::function<void*()>& makeRecord, const DocumentOptions& options);
    bool Write(std::filesystem::path file, Bytes bytes);
    bool GetExists(const std::filesystem::path& file);

    static std::string SerializeObject(const Type& type, const void* record);
    static bool        DeserializeObject(std::string_view base64, const Type& type, void* record);

    std::filesystem::path GetFile(const std::string& name, const DocumentOptions& options) const;

    SaveQueue                       m_Queue;
    std::set<std::filesystem::path> m_Unreadable;
    SaveTrouble                     m_Trouble = SaveTrouble::None;
};
