#pragma once

#include "engine/files/Bytes.h"

#include <optional>
#include <string>
#include <string_view>

std::string ToHex(BytesView bytes);  // lower case

// The standard alphabet, with '=' at the end and no line breaks. Reading refuses everything else.
std::string                        ToBase64(BytesView bytes);
[[nodiscard]] std::optional<Bytes> FromBase64(std::string_view text);
