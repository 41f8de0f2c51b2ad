#pragma once

#include "engine/Service.h"
#include "engine/files/Bytes.h"
#include "engine/resources/Workers.h"

#include <atomic>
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
#include <typeindex>
#include <unordered_map>
#include <vector>

class Bundle;

// What the build made of content/, by path without ending: Load<Texture>("Textures/Pitch").
// An asset stays in memory while somebody holds it; asking again then gives the same one.
class Resources : public Service<Resources>
{
public:
    // Folders in the order of search; the first that has a file wins. Open bundles come before them.
    explicit Resources(std::vector<std::filesystem::path> folders);
    ~Resources();

    // None, with a message in the log, if it is missing or damaged. A reflected record needs no registration: it is read
    // from a .json file.
    template <class T>
    std::shared_ptr<T> Load(std::string_view path)
    {
        return std::static_pointer_cast<T>(Load(typeid(T), path));
    }
    std::shared_ptr<void> Load(std::type_index type, std::string_view path);

    // Read on another thread; the answer comes on the main thread, also when it is none.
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

    // Until everything is read that was asked for to be seen. In simulated time each frame waits for it, so that pictures
    // don't depend on the machine.
    void WaitForScreen() const;

    // The same for something on the screen that looks each frame whether it has come.
    template <class T>
    struct Loading
    {
        bool               isDone = false;
        std::shared_ptr<T> asset;  // still none if it is missing or damaged
    };
    template <class T>
    std::shared_ptr<const Loading<T>> StartLoading(std::string_view path)
    {
        const auto loading = std::make_shared<Loading<T>>();
        LoadLater<T>(path, [loading](std::shared_ptr<T> asset) { *loading = { true, std::move(asset) }; }, true);
        return loading;
    }

    bool                     GetExists(std::string_view path) const;                              // with its ending
    std::optional<Bytes>     ReadBytes(std::string_view path) const;                              // with its ending
    std::vector<std::string> GetPathsIn(std::string_view folder, std::string_view ending) const;  // sorted, with endings

    // How one kind of asset is made of its file. `Parse` runs on any thread; `Finish`, if given, on the main thread.
    // `Parse` may load what the asset refers to.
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

    // Assets that another thread has read and that the main thread has not finished yet.
    struct Unfinished
    {
        Key                   key;
        const Kind*           kind = nullptr;
        std::shared_ptr<void> asset;
    };
    using Batch = std::vector<Unfinished>;

    // An asset that another thread has read, with all that it refers to; that comes before it.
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
    std::shared_ptr<void>         Parse(const Kind& kind, std::string_view path);
    std::shared_ptr<void>         Finish(const Unfinished& loaded);
    void                          Receive(const std::shared_ptr<Arrival>& arrival);
    void                          FinishArrivals();
    void                          Open(const std::shared_ptr<const Bundle>& bundle);

    static thread_local Batch* s_Batch;  // none on the main thread

    const std::vector<std::filesystem::path> m_Folders;

    mutable std::mutex                        m_Mutex;  // for all below
    std::unordered_map<std::type_index, Kind> m_Kinds;
    std::map<Key, std::weak_ptr<void>>        m_Loaded;
    std::size_t                               m_CleanUpAt = 100;
    std::vector<std::weak_ptr<const Bundle>>  m_Bundles;
    std::set<std::string>                     m_Missing;  // each is reported once

    std::deque<std::shared_ptr<Arrival>> m_Arrivals;  // only the main thread uses them

    std::atomic<int>      m_ReadForScreen = 0;                             // what other threads still have to read for it
    std::shared_ptr<bool> m_IsAlive       = std::make_shared<bool>(true);  // for answers that come too late
    Workers               m_Workers{ 2 };                                  // last, so that they end first
};
