#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Tokens and passwords are stored only as hashes.
namespace Secrets
{
inline constexpr std::int64_t HashLetters = 64;  // of HashToken

std::string MakeId();                                // 128 random bits
std::string MakeToken();                             // 256 random bits
std::string MakeShortCode(std::size_t letters = 6);  // easy to type
std::string HashToken(std::string_view token);

std::string        HashPassword(std::string_view password);  // Argon2id
[[nodiscard]] bool GetIsPassword(const std::string& hash, std::string_view password);
}
