#pragma once

#include "baker/JobRecord.h"

#include <optional>

// Stores the results of slow jobs for all builds of this machine: in other work trees, on other branches, with sanitizers. The
// same code and sources are never baked twice. Results that weren't used for a long time are deleted.
class BakeCache
{
public:
    // With an empty path, nothing is stored.
    explicit BakeCache(std::filesystem::path folder)
        : m_Folder(std::move(folder))
    {}

    // The cache folder of this machine's user. Empty if he has no home folder.
    static std::filesystem::path FindFolder();

    // Restores the job's resources if they were ever made from the same sources.
    using IsSame = std::function<bool(const BakingSource& source)>;
    std::optional<JobRecord> Take(const std::string& job, std::uint64_t code, const IsSame& isSame,
                                  const std::filesystem::path& resources) const;

    void Add(const std::string& job, const JobRecord& record, const std::filesystem::path& resources) const;
    void MakeRoom() const;

private:
    std::filesystem::path GetFolderOf(const std::string& job, std::uint64_t code) const;

    std::filesystem::path m_Folder;
};
