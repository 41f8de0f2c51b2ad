#pragma once

#include "engine/files/Bytes.h"

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Whole files. Every failure is logged with the file and the system's reason; a file that isn't there is no failure to
// read and only answers none.
[[nodiscard]] std::optional<Bytes>       ReadFile(const std::filesystem::path& file);
[[nodiscard]] std::optional<std::string> ReadTextFile(const std::filesystem::path& file);

// Written beside the old file, flushed, then put in its place: after a full disk, a crash or a power cut the old file is
// still whole. Makes missing folders.
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, BytesView bytes);
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, std::string_view text);

enum class Subfolders { Skip, Include };

// Paths relative to the folder, with '/', in the order of their bytes. Empty for a folder that isn't there.
std::vector<std::string> ListFiles(const std::filesystem::path& folder, Subfolders subfolders = Subfolders::Skip);

// Names from outside (a server, a peer, an archive) may only name a file, never a way to one.
bool GetIsBareName(std::string_view name);

// The file that a path from outside means, below the folder. None if it would leave the folder.
[[nodiscard]] std::optional<std::filesystem::path> JoinInside(const std::filesystem::path& folder, std::string_view path);
