#pragma once

#include <optional>
#include <string>
#include <string_view>

// Numbers that a curious player should not find by searching the save for them. It hides them; it protects nothing.
namespace EncryptionExtensions
{
// XORs every character. A text scrambled twice is itself again.
std::string XOREncryptDecrypt(std::string_view text, unsigned char mask);

std::string        Encrypt(int number);
int                Decrypt(std::string_view scrambled);     // 0 for an empty text; throws for anything but a number
std::optional<int> TryDecrypt(std::string_view scrambled);  // none for anything but a number
}
