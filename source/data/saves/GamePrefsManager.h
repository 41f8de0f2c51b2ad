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

enum class DocumentChange { Set, Delete };

// What loading has met with, for the player to be told. From the least to the worst.
enum class SaveTrouble {
    None,
    Restored,    // a document came back from its backup
    Lost,        // a document and its backup were damaged
    Unreadable,  // a document can't be read now, and is neither saved over nor deleted
};

// Keeps what outlives the game: one file a document, written whole each time, and a backup of it (see DocumentFile.h).
class GamePrefsManager : public Manager<GamePrefsManager>
{
    REFLECTED(GamePrefsManager);

public:
    // Documents that the cloud copy has to follow, by name; never for one that could not be written.
    static inline Listeners<const std::string&, DocumentChange> onDocumentChanged;

    // Taken at once, and written while the game goes on. If the disk refuses, the player reads it, the old document is still there,
    // and this run goes on with the new one: see SaveQueue.h. False, with a message in the log, for what can't be saved at all.
    template <class T>
    bool Save(const T& data, const DocumentOptions& options = {})
    {
        return Save(Type::Of<T>(), &data, options);
    }

    // None if there is no such document. A damaged one is replaced by its backup; see TakeTrouble.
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
    void DeleteAll();  // the player begins anew. The cloud hears nothing

    template <class T>
    [[nodiscard]] bool isPrefsFileExists(const DocumentOptions& options = {})
    {
        return GetExists(GetFile(GetDocumentName(Type::Of<T>(), options).name, options));
    }

    // The worst since the last call.
    SaveTrouble TakeTrouble() { return std::exchange(m_Trouble, SaveTrouble::None); }
    // The player goes on without the documents that can't be read: they are set aside, and saving them works again.
    void        AbandonUnreadable();

    // Any reflected record as a text for a server, and back. None, with a message in the log, for a damaged text.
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

    // Documents as texts, on their way from and to the cloud. Names come from outside: anything but a bare file name is
    // refused.
    bool        SaveToPrefs(std::string_view base64, std::string_view fileName, bool atRoot = false);
    std::string LoadFromPrefs(std::string_view fileName, bool atRoot = false);
    void        DeleteFromPrefs(std::string_view fileName);  // because the cloud has none any more

    // The save folder, and the one for a guest's progress until he chooses. Call WaitUntilSaved before touching files there.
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
    bool Write(std::filesystem::path file, Bytes bytes, std::function<void()> onWritten);
    bool GetExists(const std::filesystem::path& file);

    static std::string SerializeObject(const Type& type, const void* record);
    static bool        DeserializeObject(std::string_view base64, const Type& type, void* record);

    std::filesystem::path GetFile(const std::string& name, const DocumentOptions& options) const;

    SaveQueue                       m_Queue;
    std::set<std::filesystem::path> m_Unreadable;
    SaveTrouble                     m_Trouble = SaveTrouble::None;
};
