#pragma once

#include "engine/Service.h"
#include "engine/files/Bytes.h"
#include "engine/resources/Workers.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <thread>
#include <typeindex>
#include <unordered_map>
#include <vector>

class Bundle;

// Loads the files that the build has made from content/, by path without extension: Load<Texture>("Textures/Pitch"). An asset
// stays in memory while it is used, and loading it again returns the same one.
class Resources : public Service<Resources>
{
public:
    // Folders are searched in this order, after open bundles.
    explicit Resources(std::vector<std::filesystem::path> folders);
    ~Resources();

    // Null, with a message in the log, if it is missing or damaged. Reflected records need no registration: they are read from
    // .json files.
    template <class T>
    std::shared_ptr<T> Load(std::string_view path)
    {
        return std::static_pointer_cast<T>(Load(typeid(T), path));
    }
    std::shared_ptr<void> Load(std::type_index type, std::string_view path);

    // Reads the asset on another thread, and calls back on the main thread, with null if it failed.
    template <class T>
    void LoadLater(std::string_view path, std::function<void(std::shared_ptr<T>)> answer, bool isForScreen = false)
    {
        LoadLater(
            typeid(T), path,
            [answer = std::move(answer)](std::shared_ptr<void> asset) {
                answer(std::static_pointer_cast<T>(std::move(asset)));
            },
            isForScreen);
    }
    void LoadLater(std::type_index type, std::string_view path, std::function<void(std::shared_ptr<void>)> answer,
                   bool isForScreen = false);

    // Waits until everything that should be visible is read. In simulated time, every frame does this, so that pictures don't
    // depend on the machine's speed.
    void WaitForScreen() const;

    // The same for visible objects that check in every frame whether the asset has arrived.
    template <class T>
    struct Loading
    {
        bool               isDone = false;
        std::shared_ptr<T> asset;  // null until then, and if it is missing or damaged
    };
    template <class T>
    std::shared_ptr<const Loading<T>> StartLoading(std::string_view path)
    {
        const auto loading = std::make_shared<Loading<T>>();
        LoadLater<T>(path, [loading](std::shared_ptr<T> asset) { *loading = { true, std::move(asset) }; }, true);
        return loading;
    }

    bool                     GetExists(std::string_view path) const;                              // with its extension
    std::optional<Bytes>     ReadBytes(std::string_view path) const;                              // with its extension
    std::vector<std::string> GetPathsIn(std::string_view folder, std::string_view ending) const;  // sorted, with extensions

    // How one type of asset is made from its file. `Parse` runs on any thread, and may load other assets; `Finish`, if set,
    // runs on the main thread.
    struct Kind
    {
        std::string                                                                     ending;  // ".mesh"
        std::function<std::shared_ptr<void>(const Bytes& bytes, std::string_view path)> parse;
        std::function<void(void* asset)>                                                finish;
    };
    template <class T>
    void Register(Kind kind)
    {
        const std::lock_guard lock(m_Mutex);
        m_Kinds[typeid(T)] = std::move(kind);
    }

private:
    friend class Bundle;

    // Type, number of the bundle (0 for the folders) and path.
    using Key = std::tuple<std::type_index, int, std::string>;

    // An asset that was read, and waits for the main thread.
    struct Unfinished;
    using Part  = std::shared_ptr<const Unfinished>;
    using Batch = std::vector<Part>;
    struct Unfinished
    {
        Key                   key;
        const Kind*           kind = nullptr;
        std::shared_ptr<void> asset;   // null if it is missing or damaged
        Batch                 needs;   // assets that must be finished before
        std::thread::id       reader;  // none as soon as it is read; protected by m_Mutex
    };

    // An asset that another thread has read, after all assets that it needs.
    struct Arrival
    {
        Batch                                      batch;
        std::size_t                                finishedCount = 0;
        std::shared_ptr<void>                      asset;
        std::function<void(std::shared_ptr<void>)> answer;
    };

    const Kind*                   FindKind(std::type_index type);
    std::shared_ptr<const Bundle> FindBundle(std::string_view path) const;
    std::shared_ptr<void>         FindLoaded(const Key& key) const;
    Part                          ReadOnce(const Key& key, const Kind& kind);
    bool                          GetWaitsForThisThread(const Unfinished& read) const;
    std::shared_ptr<void>         Parse(const Kind& kind, std::string_view path);
    static void                   AddInOrder(const Part& read, Batch& batch);
    void                          Finish(const Unfinished& read);
    void                          Receive(const std::shared_ptr<Arrival>& arrival);
    void                          FinishArrivals();
    void                          Open(const std::shared_ptr<const Bundle>& bundle);

    static thread_local Batch* s_Needs;  // of the asset that this thread reads. Null on the main thread

    const std::vector<std::filesystem::path> m_Folders;

    mutable std::mutex                           m_Mutex;  // protects the following members
    std::unordered_map<std::type_index, Kind>    m_Kinds;
    std::map<Key, std::weak_ptr<void>>           m_Loaded;
    std::map<Key, std::shared_ptr<Unfinished>>   m_Readings;  // until the main thread has finished the asset
    std::map<std::thread::id, const Unfinished*> m_Waiting;   // what a thread waits for while another one reads it
    std::condition_variable                      m_HasRead;
    std::size_t                                  m_CleanUpAt = 100;
    std::vector<std::weak_ptr<const Bundle>>     m_Bundles;
    std::set<std::string>                        m_Missing;  // each is reported once

    std::deque<std::shared_ptr<Arrival>> m_Arrivals;  // only used by the main thread

    std::atomic<int>      m_ReadForScreen = 0;  // number of assets for the screen that other threads still read
    std::shared_ptr<bool> m_IsAlive       = std::make_shared<bool>(true);  // false for answers after the end
    Workers               m_Workers{ 2 };                                  // the last member, so that the threads end first
};
