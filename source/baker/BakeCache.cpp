/*
 * Keeps the results of jobs on disk: a folder for each job and code hash, and in it a folder for
 * each result, with its record and copies of the made files. Add stores a result, Take copies back
 * one whose sources still match, and MakeRoom deletes those that were used longest ago. Errors of
 * the file system don't stop a build; at worst, a job is baked again.
 */
#include "baker/BakeCache.h"

#include "baker/Hash.h"
#include "engine/files/Files.h"
#include "engine/reflection/Json.h"

#include <fmt/format.h>
#include <unistd.h>

namespace
{
namespace fs = std::filesystem;

constexpr float          LeastSeconds = 0.02f;  // quicker jobs aren't stored
constexpr std::uintmax_t MostBytes    = std::uintmax_t{ 2 } << 30;
constexpr const char*    RecordFile   = "record.json";
constexpr const char*    FilesFolder  = "files";

// Stops at the first file that can't be copied, so the earlier ones may already be in place when
// this returns false.
bool CopyAll(const std::vector<std::string>& files, const fs::path& from, const fs::path& to)
{
    return std::ranges::all_of(files, [&](const std::string& file) {
        std::error_code error;
        fs::create_directories((to / file).parent_path(), error);
        return fs::copy_file(from / file, to / file, fs::copy_options::overwrite_existing, error);
    });
}
}

fs::path BakeCache::FindFolder()
{
    // A relative path is ignored, because it would mean another folder for each working directory.
    if (const char* caches = std::getenv("XDG_CACHE_HOME"); caches && fs::path(caches).is_absolute())
        return fs::path(caches) / "ardentia-cricket";
    const char* home = std::getenv("HOME");
    return home ? fs::path(home) / ".cache/ardentia-cricket" : fs::path();
}

fs::path BakeCache::GetFolderOf(const std::string& job, std::uint64_t code) const
{
    return m_Folder / fmt::format("{:016x}", HashOf(AsBytes(job + std::to_string(code))));
}

std::optional<JobRecord> BakeCache::Take(const std::string& job, std::uint64_t code, const IsSame& isSame,
                                         const fs::path& resources) const
{
    std::error_code none;
    if (m_Folder.empty())
        return std::nullopt;
    for (const fs::directory_entry& entry : fs::directory_iterator(GetFolderOf(job, code), none))
    {
        const std::optional<std::string> text = ReadTextFile(entry.path() / RecordFile);
        JobRecord                        record;
        // The copying stands last, because it changes the resources and should only happen once
        // the record fits.
        if (!text || !ReadJson(*text, record).empty() || record.code != code || !std::ranges::all_of(record.sources, isSame) ||
            !CopyAll(record.made, entry.path() / FilesFolder, resources))
            continue;
        // MakeRoom sorts by this time, so a result that was just used is among the last to go.
        fs::last_write_time(entry.path(), fs::file_time_type::clock::now(), none);
        return record;
    }
    return std::nullopt;
}

void BakeCache::Add(const std::string& job, const JobRecord& record, const fs::path& resources) const
{
    if (m_Folder.empty() || record.seconds < LeastSeconds)
        return;

    // Other builds may use the same folder, so the file must appear complete or not at all.
    const std::string text  = WriteJson(record);
    // The record contains the sources, so results from different sources lie side by side, and
    // going back to an older branch can find its own.
    const fs::path    place = GetFolderOf(job, record.code) / fmt::format("{:016x}", HashOf(AsBytes(text)));
    const fs::path    fresh = m_Folder / fmt::format("{}-{}", getpid(), place.filename().string());
    std::error_code   error;
    if (CopyAll(record.made, resources, fresh / FilesFolder) && WriteFile(fresh / RecordFile, text))
    {
        fs::create_directories(place.parent_path(), error);
        // A rename within one folder tree shows the result in one step. It fails if a filled
        // folder has the same name; the copy is then deleted below.
        fs::rename(fresh, place, error);
    }
    fs::remove_all(fresh, error);
}

void BakeCache::MakeRoom() const
{
    struct Result
    {
        fs::path           folder;
        fs::file_time_type usedAt;
        std::uintmax_t     bytes = 0;
    };
    std::vector<Result> results;
    std::uintmax_t      bytes = 0;
    std::error_code     gone;  // another build may have deleted it
    for (const fs::directory_entry& job : fs::directory_iterator(m_Folder, gone))
        for (const fs::directory_entry& result : fs::directory_iterator(job.path(), gone))
        {
            if (!result.is_directory(gone))
                continue;  // another build is still writing this result
            results.push_back({ result.path(), result.last_write_time(gone) });
            // A failed file_size returns the largest possible number, which must not get into the
            // sum.
            for (const std::string& file : ListFiles(result.path(), Subfolders::Include))
                if (const std::uintmax_t size = fs::file_size(result.path() / file, gone); !gone)
                    results.back().bytes += size;
            bytes += results.back().bytes;
        }

    std::ranges::sort(results, {}, &Result::usedAt);
    // Goes from the oldest to the newest until the rest fits. With 2.5 GiB in results of 0.3 GiB
    // each, two are deleted: 2.2 is still too much, 1.9 is not.
    for (const Result& result : results)
    {
        if (bytes <= MostBytes)
            return;
        fs::remove_all(result.folder, gone);
        bytes -= result.bytes;
    }
}
