#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <optional>

namespace Crypto
{
using Block  = std::array<std::byte, 16>;
using Digest = std::array<std::byte, 32>;

// AES-128-CBC. The encrypted bytes begin with the vector they were made with: a random one, unless the same input must
// always give the same file.
Bytes Encrypt(BytesView plain, const Block& key);
Bytes Encrypt(BytesView plain, const Block& key, const Block& vector);

// None if the bytes are damaged or the key is another. Neither is noticed always: what must not be forged needs an
// HmacSha256 besides.
[[nodiscard]] std::optional<Bytes> Decrypt(BytesView encrypted, const Block& key);

// For checksums that others compute too; they protect nothing.
Block                     Md5(BytesView bytes);
std::array<std::byte, 20> Sha1(BytesView bytes);

Digest Sha256(BytesView bytes);
Digest HmacSha256(BytesView key, BytesView bytes);

// Nobody can guess them. Play uses Random.
Bytes RandomBytes(std::size_t count);
}
