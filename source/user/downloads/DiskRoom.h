#pragma once

#include <cstdint>
#include <filesystem>

// Whether so many bytes fit on the disk of a folder, and saves still fit after them. True if the system doesn't tell.
inline bool GetHasRoom(const std::filesystem::path& folder, std::uintmax_t bytes)
{
    constexpr std::uintmax_t RoomForSaves = 64u << 20;

    std::error_code                   error;
    const std::filesystem::space_info disk = std::filesystem::space(folder, error);
    return error || disk.available >= bytes + RoomForSaves;
}
