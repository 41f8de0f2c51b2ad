/*
 * Views text as bytes and bytes as text without copying, so the original must outlive the view.
 */
#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <vector>

using Bytes     = std::vector<std::byte>;
using BytesView = std::span<const std::byte>;

inline BytesView AsBytes(std::string_view text)
{
    return std::as_bytes(std::span(text));
}

inline std::string_view AsText(BytesView bytes)
{
    return { reinterpret_cast<const char*>(bytes.data()), bytes.size() };
}
