#pragma once

#include "engine/files/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>

// Finished clips by everything that decides their sound. They lie among the results of the bake cache, which all builds of
// this machine share and which drops what nobody has used for long.
class LineCache
{
public:
    // No folder: nothing is kept.
    explicit LineCache(const std::filesystem::path& bakeCache);

    std::optional<Bytes> Find(const std::string& key) const;
    void                 Add(const std::string& key, BytesView clip) const;

private:
    std::filesystem::path GetFileOf(const std::string& key) const;

    std::filesystem::path m_Folder;
};
