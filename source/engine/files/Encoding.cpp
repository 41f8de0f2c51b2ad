/*
 * Turns bytes into hexadecimal or Base64 text, and Base64 text back into bytes, without shared
 * state; OpenSSL does the Base64 work.
 */
#include "engine/files/Encoding.h"

#include <openssl/evp.h>

std::string ToHex(BytesView bytes)
{
    constexpr std::string_view Digits = "0123456789abcdef";

    std::string text;
    text.reserve(bytes.size() * 2);
    for (const std::byte byte : bytes)
    {
        // The upper four bits come first: 0xAF gives 'a', then 'f'.
        text += Digits[std::to_integer<std::size_t>(byte) >> 4];
        text += Digits[std::to_integer<std::size_t>(byte) & 15];
    }
    return text;
}

std::string ToBase64(BytesView bytes)
{
    // Each started group of 3 bytes takes 4 characters, so 4 bytes give 8. The library also writes
    // a final null, which lands on the string's own terminator.
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    static_cast<int>(bytes.size()));
    return text;
}

std::optional<Bytes> FromBase64(std::string_view text)
{
    // The library accepts '=' anywhere, and spaces at both ends, so this checks the text first.
    const std::size_t padding = text.size() - std::min(text.find('='), text.size());
    if (text.size() % 4 != 0 || padding > 2 ||
        text.substr(text.size() - padding) != std::string_view("==").substr(2 - padding) ||
        text.find_first_of(" \t\r\n") != std::string_view::npos)
        return std::nullopt;

    Bytes bytes(text.size() / 4 * 3);
    if (EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()),
                        static_cast<int>(text.size())) != static_cast<int>(bytes.size()))
        return std::nullopt;
    // The library counts '=' as zero bits in full groups: "QQ==" gives 3 bytes, of which 1 stays.
    bytes.resize(bytes.size() - padding);
    return bytes;
}
