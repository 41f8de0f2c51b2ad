#pragma once

#include "engine/files/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>

// Stores finished clips by everything that influences their sound. They are part of the bake cache, which all builds of this
// machine share, and which deletes old results.
class LineCache
{
public:
    // With an empty path, nothing is stored.
    explicit LineCache(const std::filesystem::path& bakeCache);

    std::optional<Bytes> Find(const std::string& key) const;
    void                 Add(const std::string& key, BytesView clip) const;

private:
    std::filesystem::path GetFileOf(const std::string& key) const;

    std::filesystem::path m_Folder;
};
