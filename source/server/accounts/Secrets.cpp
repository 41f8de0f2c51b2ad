#include "server/accounts/Secrets.h"

#include "engine/files/Encoding.h"

#include <array>
#include <sodium.h>
#include <stdexcept>

namespace
{
[[maybe_unused]] const int s_SodiumState = sodium_init();

std::string MakeRandomHex(std::size_t count)
{
    Bytes bytes(count);
    randombytes_buf(bytes.data(), bytes.size());
    return ToHex(bytes);
}
}

std::string Secrets::MakeId()
{
    return MakeRandomHex(16);
}

std::string Secrets::MakeToken()
{
    return MakeRandomHex(32);
}

std::string Secrets::MakeShortCode(std::size_t letters)
{
    // Without "c", because the names of co-op rooms are a code with "co" at the end, and without what looks like another one.
    constexpr std::string_view Alphabet = "abdefghjkmnpqrstuvwxyz23456789";
    std::string                code(letters, ' ');
    for (char& letter : code)
        letter = Alphabet[randombytes_uniform(Alphabet.size())];
    return code;
}

std::string Secrets::HashToken(std::string_view token)
{
    std::array<unsigned char, crypto_generichash_BYTES> hash{};
    crypto_generichash(hash.data(), hash.size(), reinterpret_cast<const unsigned char*>(token.data()), token.size(), nullptr,
                       0);
    return ToHex(std::as_bytes(std::span(hash)));
}

std::string Secrets::HashPassword(std::string_view password)
{
    std::array<char, crypto_pwhash_STRBYTES> hash{};
    if (crypto_pwhash_str_alg(hash.data(), password.data(), password.size(), crypto_pwhash_OPSLIMIT_INTERACTIVE,
                              crypto_pwhash_MEMLIMIT_INTERACTIVE, crypto_pwhash_ALG_ARGON2ID13) != 0)
        throw std::runtime_error("There is not enough memory to hash a password");
    return hash.data();
}

bool Secrets::GetIsPassword(const std::string& hash, std::string_view password)
{
    return crypto_pwhash_str_verify(hash.c_str(), password.data(), password.size()) == 0;
}
