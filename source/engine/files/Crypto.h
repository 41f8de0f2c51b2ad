#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <optional>

namespace Crypto
{
using Block  = std::array<std::byte, 16>;
using Digest = std::array<std::byte, 32>;

// AES-128-CBC. The result starts with its initialisation vector, which is random, unless the same input must always give the
// same result.
Bytes Encrypt(BytesView plain, const Block& key);
Bytes Encrypt(BytesView plain, const Block& key, const Block& vector);

// None if the bytes are damaged or the key is wrong. This isn't always detected.
[[nodiscard]] std::optional<Bytes> Decrypt(BytesView encrypted, const Block& key);

// Only for checksums that other programs compute too; it isn't secure.
Block                     Md5(BytesView bytes);
std::array<std::byte, 20> Sha1(BytesView bytes);

Digest Sha256(BytesView bytes);

// Secure random bytes. Play uses Random.
Bytes RandomBytes(std::size_t count);
}
