#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

inline constexpr std::string_view FirstLaunchDateKey = "FirstLaunchDate";

// Dates in the preferences: UTC ticks, stored as "2025-12-31T23:59:59Z" in every language. None if missing or damaged.
std::optional<std::int64_t> LoadDate(std::string_view key);
void                        SaveDate(std::string_view key, std::int64_t utcTicks);
