#pragma once

#include "baker/JobRecord.h"

#include <optional>

// What slow jobs made in any build of this machine: in another work tree, on yesterday's branch, with sanitizers. The
// same code and sources are never baked twice, and what nobody has used for long makes room.
class BakeCache
{
public:
    // No folder: nothing is kept.
    explicit BakeCache(std::filesystem::path folder)
        : m_Folder(std::move(folder))
    {}

    // Where this machine's builds keep it. Empty if the user has no home.
    static std::filesystem::path FindFolder();

    // Puts the job's resources in their places, if they were ever made of these sources.
    using IsSame = std::function<bool(const BakingSource& source)>;
    std::optional<JobRecord> Take(const std::string& job, std::uint64_t code, const IsSame& isSame,
                                  const std::filesystem::path& resources) const;

    void Add(const std::string& job, const JobRecord& record, const std::filesystem::path& resources) const;
    void MakeRoom() const;

private:
    std::filesystem::path GetFolderOf(const std::string& job, std::uint64_t code) const;

    std::filesystem::path m_Folder;
};
