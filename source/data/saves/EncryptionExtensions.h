#pragma once

#include <optional>
#include <string>
#include <string_view>

// Hides numbers from players who search their save for them. It is no protection.
namespace EncryptionExtensions
{
// Applying it twice restores the text.
std::string XOREncryptDecrypt(std::string_view text, unsigned char mask);

std::string        Encrypt(int number);
int                Decrypt(std::string_view scrambled);     // 0 for an empty text; throws if the text isn't a number
std::optional<int> TryDecrypt(std::string_view scrambled);  // none if the text isn't a number
}
