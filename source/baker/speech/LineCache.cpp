#include "baker/speech/LineCache.h"

#include "baker/Hash.h"
#include "engine/files/Files.h"

#include <fmt/format.h>
#include <unistd.h>

LineCache::LineCache(const std::filesystem::path& bakeCache)
    : m_Folder(bakeCache.empty() ? bakeCache : bakeCache / "spoken-lines")
{}

std::filesystem::path LineCache::GetFileOf(const std::string& key) const
{
    return m_Folder / fmt::format("{:016x}", HashOf(AsBytes(key))) / "clip.ogg";
}

std::optional<Bytes> LineCache::Find(const std::string& key) const
{
    if (m_Folder.empty())
        return std::nullopt;
    const std::filesystem::path file = GetFileOf(key);
    std::error_code             missing;
    std::filesystem::last_write_time(file.parent_path(), std::filesystem::file_time_type::clock::now(), missing);
    return missing ? std::nullopt : ReadFile(file);
}

void LineCache::Add(const std::string& key, BytesView clip) const
{
    if (m_Folder.empty())
        return;
    // Written under a temporary name first, because another build may write the same line.
    const std::filesystem::path file  = GetFileOf(key);
    const std::filesystem::path fresh = fmt::format("{}.{}", file.string(), gettid());
    std::error_code             ignored;  // if it fails, the next build speaks the line again
    if (WriteFile(fresh, clip))
        std::filesystem::rename(fresh, file, ignored);
}
