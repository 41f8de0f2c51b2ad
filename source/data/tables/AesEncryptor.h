#pragma once

#include "engine/files/Bytes.h"

#include <optional>
#include <string>
#include <string_view>

// The format of packed tables and downloads: 16 random bytes, then AES-128-CBC. The key is part of the game
// (content/Settings/DataKeys.json), so this is no real protection.
namespace AesEncryptor
{
Bytes Encrypt(BytesView plain);

// None, with a message in the log, if the bytes are damaged or have another key.
[[nodiscard]] std::optional<Bytes> Decrypt(BytesView packed);

// The same for a Base64 text, as a server sends a table.
[[nodiscard]] std::optional<std::string> DecryptString(std::string_view base64);
}
