#include "data/saves/EncryptionExtensions.h"

#include "engine/Words.h"

#include <stdexcept>

namespace
{
// Turns digits and the minus sign into other printable characters, so the result is still a text. Changing it makes existing
// saves unreadable.
constexpr unsigned char Mask = 0x51;
}

std::string EncryptionExtensions::XOREncryptDecrypt(std::string_view text, unsigned char mask)
{
    std::string result(text);
    for (char& character : result)
        character = static_cast<char>(character ^ mask);
    return result;
}

std::string EncryptionExtensions::Encrypt(int number)
{
    return XOREncryptDecrypt(std::to_string(number), Mask);
}

std::optional<int> EncryptionExtensions::TryDecrypt(std::string_view scrambled)
{
    return ReadNumber<int>(XOREncryptDecrypt(scrambled, Mask));
}

int EncryptionExtensions::Decrypt(std::string_view scrambled)
{
    if (scrambled.empty())
        return 0;
    const std::optional<int> number = TryDecrypt(scrambled);
    if (!number)
        throw std::invalid_argument("a scrambled text holds no number");
    return *number;
}
