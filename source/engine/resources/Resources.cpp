/*
 * Turns a type and a path into a shared asset: finds the file, parses it once however many threads
 * ask, and runs the finishing step on the main thread. Load does all this in one call there;
 * LoadLater lets a worker read, then passes an Arrival through Receive to FinishArrivals. An asset
 * is in m_Readings until Finish, then in m_Loaded while somebody holds it. m_Mutex isn't
 * recursive, so it must be free when a parser, a finishing step or another locking method is
 * called.
 */
#include "engine/resources/Resources.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Bundle.h"
#include "engine/time/MainThread.h"
#include "engine/time/SlowFrames.h"

#include <chrono>
#include <fmt/format.h>

thread_local Resources::Batch* Resources::s_Needs = nullptr;

Resources::Resources(std::vector<std::filesystem::path> folders)
    : m_Folders(std::move(folders))
{}

Resources::~Resources() = default;

std::shared_ptr<void> Resources::Load(std::type_index type, std::string_view path)
{
    const Kind* kind = FindKind(type);
    if (!kind)
    {
        Log::Error(fmt::format("{} can't be loaded: nobody has registered how, or described its type.", path));
        return nullptr;
    }

    const std::string file   = std::string(path) + kind->ending;
    const auto        bundle = FindBundle(file);
    // The bundle's number keeps equal paths apart: "Textures/Pitch" has the key (type, 3, path) in
    // bundle 3 and (type, 0, path) in the folders, so the asset cached from one isn't returned for
    // the other.
    const Key         key{ type, bundle ? bundle->GetNumber() : 0, path };
    if (std::shared_ptr<void> loaded = FindLoaded(key))
        return loaded;

    const Part read = ReadOnce(key, *kind);
    // On a worker, the part is only noted for whoever collects. On the main thread s_Needs stays
    // null even inside parsers, so a nested Load finishes its asset before the outer parser goes
    // on.
    if (s_Needs)
        s_Needs->push_back(read);
    else
    {
        Batch batch;
        AddInOrder(read, batch);
        for (const Part& part : batch)
            Finish(*part);
    }
    return read->asset;
}

// Players who are shown together share most of their pictures, and several threads read them. If another thread already reads
// this asset, waits for it.
Resources::Part Resources::ReadOnce(const Key& key, const Kind& kind)
{
    const std::string& path = std::get<std::string>(key);
    const auto         read = std::make_shared<Unfinished>(
        Unfinished{ .key = key, .kind = &kind, .asset = {}, .needs = {}, .reader = std::this_thread::get_id() });
    {
        std::unique_lock lock(m_Mutex);
        // The entry stays after the reading, until Finish. Who comes in between gets the same part
        // without waiting, because its reader is already empty.
        if (const auto [reading, isFirst] = m_Readings.try_emplace(key, read); !isFirst)
        {
            const Part other = reading->second;
            if (GetWaitsForThisThread(*other))
            {
                Log::Error(fmt::format("The resource {}{} needs itself, perhaps through others. There it gets none.", path,
                                       kind.ending));
                // This part isn't in m_Readings and has no asset, so Load returns null and
                // AddInOrder leaves it out.
                return read;
            }
            // The raw pointer stays valid because `other` holds the part until the entry is
            // erased.
            m_Waiting[read->reader] = other.get();
            m_HasRead.wait(lock, [&] { return other->reader == std::thread::id(); });
            m_Waiting.erase(read->reader);
            return other;
        }
    }

    Batch* const outer = std::exchange(s_Needs, s_Needs ? &read->needs : nullptr);
    read->asset        = FindLoaded(key);  // the main thread may have finished it a moment ago
    if (!read->asset)
        read->asset = Parse(kind, path);
    s_Needs = outer;

    const std::lock_guard lock(m_Mutex);
    // Releases the waiting threads. They use the asset and its needs without the lock, so neither
    // may change from here on.
    read->reader = {};
    // Without an entry, the next request tries the file again. Threads that already wait hold the
    // part and get null.
    if (!read->asset)
        m_Readings.erase(key);
    m_HasRead.notify_all();
    return read;
}

// Then waiting for it would never end.
bool Resources::GetWaitsForThisThread(const Unfinished& read) const
{
    if (read.reader == std::this_thread::get_id())
        return true;
    // Follows the chain of waiting threads; m_Mutex must be held. If A reads X and waits for Y,
    // and B, which reads Y, asks for X, then X leads to A, A to Y, and Y back to B.
    const auto next = m_Waiting.find(read.reader);
    return next != m_Waiting.end() && GetWaitsForThisThread(*next->second);
}

// Depth first, so needs come before their users: if a mesh needs a texture and a stadium needs
// both, the batch is texture, mesh, stadium. The needs of a failed asset are added too, because
// only Finish takes them out of m_Readings.
void Resources::AddInOrder(const Part& read, Batch& batch)
{
    if (std::ranges::find(batch, read) != batch.end())
        return;
    for (const Part& needed : read->needs)
        AddInOrder(needed, batch);
    if (read->asset)
        batch.push_back(read);
}

std::shared_ptr<void> Resources::Parse(const Kind& kind, std::string_view path)
{
    const SlowFrames::Work     work("read", path);
    const std::string          file  = std::string(path) + kind.ending;
    const std::optional<Bytes> bytes = ReadBytes(file);
    if (!bytes)
    {
        const std::lock_guard lock(m_Mutex);
        // Reports a file once, until Open clears the set.
        if (m_Missing.insert(file).second)
            Log::Error(fmt::format("There is no resource {}. Who asks for it gets none.", file));
        return nullptr;
    }

    std::shared_ptr<void> asset;
    Attempt([&] { asset = kind.parse(*bytes, path); }, [&] { return "Reading " + file; });
    if (!asset)
        Log::Error(fmt::format("The resource {} is damaged. Who asks for it gets none.", file));
    return asset;
}

// Does nothing if the asset has already come here with another one that needs it.
void Resources::Finish(const Unfinished& read)
{
    const bool isFinished = FindLoaded(read.key) != nullptr;
    // Must come before the entry in m_Loaded, or a worker could get an asset that isn't finished.
    if (!isFinished && read.kind->finish)
        read.kind->finish(read.asset.get());

    const std::lock_guard lock(m_Mutex);
    // Another reading of the same key may have the entry by now, and that one must stay. The
    // caller has to hold the part, because the map may be its only other owner.
    if (const auto reading = m_Readings.find(read.key); reading != m_Readings.end() && reading->second.get() == &read)
        m_Readings.erase(reading);
    if (isFinished)
        return;
    if (m_Loaded.size() >= m_CleanUpAt)
    {
        // Sweeping at a doubled size keeps the cost per asset low: if 40 of 100 entries are still
        // alive, the next sweep comes at 180.
        std::erase_if(m_Loaded, [](const auto& entry) { return entry.second.expired(); });
        m_CleanUpAt = 2 * m_Loaded.size() + 100;
    }
    m_Loaded[read.key] = read.asset;
}

void Resources::WaitForScreen() const
{
    // Each wait ends when the number differs from `left`, which may still be above zero, so it is
    // read again.
    for (int left = m_ReadForScreen; left > 0; left = m_ReadForScreen)
        m_ReadForScreen.wait(left);
}

void Resources::LoadLater(std::type_index type, std::string_view path, std::function<void(std::shared_ptr<void>)> answer,
                          bool isForScreen)
{
    // Counted before the job is queued, so that WaitForScreen can't miss it.
    m_ReadForScreen += isForScreen ? 1 : 0;
    m_Workers.Run(
        [this, type, path = std::string(path), answer = std::move(answer), isForScreen, isAlive = std::weak_ptr(m_IsAlive)] {
            const auto arrival = std::make_shared<Arrival>();
            Batch      read;
            // From here on, Load on this thread collects parts instead of finishing them.
            s_Needs         = &read;
            arrival->asset  = Load(type, path);
            arrival->answer = answer;
            s_Needs         = nullptr;
            for (const Part& part : read)
                AddInOrder(part, arrival->batch);
            // The post may run after Resources is gone, so the weak pointer is checked before
            // `this` is used.
            MainThread::Post([this, arrival, isAlive] {
                if (!isAlive.expired())
                    Receive(arrival);
            });
            if (isForScreen)
            {
                // Comes after the post, so that the arrival is already on its way when
                // WaitForScreen returns.
                --m_ReadForScreen;
                m_ReadForScreen.notify_all();
            }
        });
}

void Resources::Receive(const std::shared_ptr<Arrival>& arrival)
{
    m_Arrivals.push_back(arrival);
    // While the list isn't empty, one call of FinishArrivals is already posted and will take later
    // arrivals too.
    if (m_Arrivals.size() == 1)
        MainThread::Post([this, isAlive = std::weak_ptr(m_IsAlive)] {
            if (!isAlive.expired())
                FinishArrivals();
        });
}

// Textures take time to reach the GPU, so many of them are spread over several frames.
void Resources::FinishArrivals()
{
    constexpr std::chrono::milliseconds LongestWork{ 4 };

    const auto start = std::chrono::steady_clock::now();
    while (!m_Arrivals.empty())
    {
        // Checked between steps only, so a single long finishing step can exceed the limit.
        // finishedCount remembers where to go on.
        if (std::chrono::steady_clock::now() - start > LongestWork)
            return MainThread::Post([this, isAlive = std::weak_ptr(m_IsAlive)] {
                if (!isAlive.expired())
                    FinishArrivals();
            });
        const std::shared_ptr<Arrival> arrival = m_Arrivals.front();
        if (arrival->finishedCount < arrival->batch.size())
        {
            Finish(*arrival->batch[arrival->finishedCount++]);
            continue;
        }
        // Reached when the whole batch is finished, so the answer gets an asset whose needs are
        // ready too.
        m_Arrivals.pop_front();
        Attempt([&] { arrival->answer(std::move(arrival->asset)); }, "What waited for a resource");
    }
}

bool Resources::GetExists(std::string_view path) const
{
    return FindBundle(path) || std::ranges::any_of(m_Folders, [path](const std::filesystem::path& folder) {
               std::error_code isNone;  // for example if the name is too long
               return std::filesystem::is_regular_file(folder / path, isNone);
           });
}

std::optional<Bytes> Resources::ReadBytes(std::string_view path) const
{
    // FindBundle returns only a bundle that contains the path, so this find succeeds.
    if (const std::shared_ptr<const Bundle> bundle = FindBundle(path))
        return bundle->GetFiles().find(path)->second;
    for (const std::filesystem::path& folder : m_Folders)
        if (std::optional<Bytes> bytes = ReadFile(folder / path))
            return bytes;
    return std::nullopt;
}

std::vector<std::string> Resources::GetPathsIn(std::string_view folder, std::string_view ending) const
{
    const std::string     start = std::string(folder) + '/';
    // Sorts the paths, and merges a file that several places have.
    std::set<std::string> paths;
    for (const std::filesystem::path& place : m_Folders)
        for (const std::string& file : ListFiles(place / folder))
            if (file.ends_with(ending))
                paths.insert(start + file);

    // Bundles list full paths, so deeper ones are filtered out: for "Textures",
    // "Textures/Pitch.png" passes and "Textures/Old/Pitch.png" doesn't.
    const std::lock_guard lock(m_Mutex);
    for (const std::weak_ptr<const Bundle>& open : m_Bundles)
        if (const std::shared_ptr<const Bundle> bundle = open.lock())
            for (const auto& [path, content] : bundle->GetFiles())
                if (path.starts_with(start) && path.find('/', start.size()) == std::string::npos && path.ends_with(ending))
                    paths.insert(path);
    return { paths.begin(), paths.end() };
}

// The pointer stays valid without the lock: an unordered_map doesn't move its elements when it
// grows, and none is erased from m_Kinds.
const Resources::Kind* Resources::FindKind(std::type_index type)
{
    const std::lock_guard lock(m_Mutex);
    if (const auto found = m_Kinds.find(type); found != m_Kinds.end())
        return &found->second;

    const Type* record = Type::Find(type);
    if (!record || record->GetKind() != Type::Kind::Record)
        return nullptr;
    // Problems in the text cost only the parts they concern; the asset fails only if the record
    // can't be made.
    const auto parse = [record](const Bytes& bytes, std::string_view path) {
        std::shared_ptr<void> data     = record->Make();
        const TextProblems    problems = data ? ReadJson(AsText(bytes), *record, data.get()) : TextProblems{};
        if (!problems.empty())
            Log::Error(fmt::format("Parts of a resource are left out:\n{}", ToText(problems, std::string(path) + ".json")));
        return data;
    };
    return &m_Kinds.emplace(type, Kind{ .ending = ".json", .parse = parse }).first->second;
}

std::shared_ptr<const Bundle> Resources::FindBundle(std::string_view path) const
{
    const std::lock_guard lock(m_Mutex);
    // Backwards, so the bundle opened last wins.
    for (auto i = m_Bundles.rbegin(); i != m_Bundles.rend(); ++i)
        if (std::shared_ptr<const Bundle> bundle = i->lock(); bundle && bundle->GetFiles().contains(path))
            return bundle;
    return nullptr;
}

std::shared_ptr<void> Resources::FindLoaded(const Key& key) const
{
    const std::lock_guard lock(m_Mutex);
    const auto            found = m_Loaded.find(key);
    return found != m_Loaded.end() ? found->second.lock() : nullptr;
}

void Resources::Open(const std::shared_ptr<const Bundle>& bundle)
{
    const std::lock_guard lock(m_Mutex);
    std::erase_if(m_Bundles, [](const std::weak_ptr<const Bundle>& other) { return other.expired(); });
    m_Bundles.push_back(bundle);
    // A missing file may be in the new bundle; if it isn't, it is reported again.
    m_Missing.clear();
}
