#pragma once

#include "engine/files/Bytes.h"

#include <optional>
#include <string>
#include <string_view>

// How tables and downloaded content are packed: 16 random bytes, then AES-128-CBC. The key ships with the game
// (content/Settings/DataKeys.json), so this keeps tables from being read by chance and protects nothing.
namespace AesEncryptor
{
Bytes Encrypt(BytesView plain);

// None, with a message in the log, for damaged bytes or another key.
[[nodiscard]] std::optional<Bytes> Decrypt(BytesView packed);

// The same as Base64 text, which is how a server overrides a table.
[[nodiscard]] std::optional<std::string> DecryptString(std::string_view base64);
}
