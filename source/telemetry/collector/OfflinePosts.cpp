/*
 * Holds unsent posts in memory as four lists, one for each file. The constructor fills the lists;
 * Add and Remove then change them and mark the file concerned. Those changes reach the disk only
 * through WriteChanges, which packs the marked lists and hands the bytes to m_Queue, so it has to
 * be called after them.
 */
#include "telemetry/collector/OfflinePosts.h"

#include "core/logging/FileUtils.h"
#include "core/logging/VyreLog.h"
#include "data/saves/DocumentFile.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Graph.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT(OfflinePost)
{
    FIELD(uniqueKey);
    FIELD(isSession);
    FIELD(formData);
}

namespace
{
constexpr std::size_t PostsPerFile     = 7;
constexpr std::size_t MostPostsPerFile = 50;  // for players who never have a server; the oldest are dropped
// Holds the index, 0 to 3, of the file that takes the next post once all are full.
constexpr const char* NextFullFileKey  = "OfflineFileLastSaved";

std::filesystem::path GetOfflineFile(std::size_t number)
{
    return FileUtils::GetPersistentPath() / fmt::format("OfflineData{}.bin", number);
}
}

OfflinePosts::OfflinePosts()
{
    for (std::size_t i = 0; i < m_Files.size(); ++i)
    {
        const auto parse = [&posts = m_Files[i].posts](BytesView bytes) {
            posts.clear();
            return ReadGraph(bytes, DescribedType<std::vector<OfflinePost>>(), &posts);
        };
        // A damaged file is set aside and logged, and a new one replaces it.
        if (DocumentFile::Load(GetOfflineFile(i), parse) == DocumentFile::Outcome::Lost)
            m_Files[i].posts.clear();
    }
}

std::vector<OfflinePost> OfflinePosts::GetAll() const
{
    std::vector<OfflinePost> all;
    for (const File& file : m_Files)
        all.insert(all.end(), file.posts.begin(), file.posts.end());
    return all;
}

// When all files are full, new posts are added to them in turn.
void OfflinePosts::Add(OfflinePost post)
{
    // Takes the first file with room, so 4 x 7 = 28 posts fit before the turns begin.
    auto file = std::ranges::find_if(m_Files, [](const File& one) { return one.posts.size() < PostsPerFile; });
    if (file == m_Files.end())
    {
        const int count = static_cast<int>(m_Files.size());
        // The index comes from the saved preferences, so it is forced into the array's range: a
        // stored 9 becomes 3, and the next turn is (3 + 1) % 4 = 0.
        const int next  = std::clamp(Preferences::Get().GetInt(NextFullFileKey), 0, count - 1);
        file            = m_Files.begin() + next;
        Preferences::Get().SetInt(NextFullFileKey, (next + 1) % count);
    }
    // New posts go to the end, so the first is the one that has been in this file longest.
    if (file->posts.size() >= MostPostsPerFile)
        file->posts.erase(file->posts.begin());
    file->posts.push_back(std::move(post));
    file->isChanged = true;
}

void OfflinePosts::Remove(const std::string& uniqueKey)
{
    for (File& file : m_Files)
        if (std::erase_if(file.posts, [&](const OfflinePost& post) { return post.uniqueKey == uniqueKey; }) > 0)
        {
            VyreLog::Log("RemoveOfflineEntry guid_ ::" + uniqueKey);
            file.isChanged = true;
        }
}

void OfflinePosts::Clear()
{
    for (File& file : m_Files)
        file = { .isChanged = !file.posts.empty() };
    WriteChanges();
}

void OfflinePosts::WriteChanges()
{
    // The queue gets bytes of its own, made here, so later changes to a list can't disturb a write
    // in progress.
    for (std::size_t i = 0; i < m_Files.size(); ++i)
        if (std::exchange(m_Files[i].isChanged, false))
            if (std::optional<Bytes> bytes = WriteGraph(m_Files[i].posts))
                m_Queue.Add(GetOfflineFile(i), std::move(*bytes), [](bool) {});
    m_Queue.TellWritten();
}
