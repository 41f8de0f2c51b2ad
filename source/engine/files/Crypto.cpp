/*
 * Encrypts and decrypts with AES-128 in CBC mode, makes digests and draws random bytes, all
 * through OpenSSL. Encrypt puts the initialization vector in front of the encrypted blocks, and
 * Decrypt takes it from there, so the two must change together. Failures in encrypting, digests
 * and random numbers throw, while Decrypt returns nothing, since its input may simply be wrong.
 */
#include "engine/files/Crypto.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace
{
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* In(BytesView bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

unsigned char* Out(std::byte* bytes)
{
    return reinterpret_cast<unsigned char*>(bytes);
}

// The library only fails without memory or random numbers, and then the program can't continue.
void Require(bool isDone, const char* what)
{
    if (!isDone)
        throw std::runtime_error(std::string("the crypto library can't ") + what);
}

// Result must have exactly the size of the digest, 16, 20 or 32 bytes here: the library writes
// that many without being told how much room there is.
template <class Result>
Result Digest(const EVP_MD* kind, BytesView bytes)
{
    Result result;
    Require(EVP_Digest(bytes.data(), bytes.size(), Out(result.data()), nullptr, kind, nullptr) == 1, "make a digest");
    return result;
}
}

Bytes Crypto::Encrypt(BytesView plain, const Block& key)
{
    // A new vector for each call makes the same text encrypt differently every time.
    Block vector;
    Require(RAND_bytes(Out(vector.data()), static_cast<int>(vector.size())) == 1, "draw random bytes");
    return Encrypt(plain, key, vector);
}

Bytes Crypto::Encrypt(BytesView plain, const Block& key, const Block& vector)
{
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Bytes        encrypted(vector.begin(), vector.end());
    // Padding adds 1 to 16 bytes, so a whole extra block is the most that is needed. For 5 bytes,
    // 16 + 5 + 16 = 37 are reserved and 32 remain after the final resize; for 16 bytes, all 48 are
    // used.
    encrypted.resize(vector.size() + plain.size() + key.size());  // the last block is padded

    std::byte* body   = encrypted.data() + vector.size();
    int        length = 0;
    int        rest   = 0;
    Require(EVP_EncryptInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, In(key), In(vector)) == 1 &&
                EVP_EncryptUpdate(cipher.get(), Out(body), &length, In(plain), static_cast<int>(plain.size())) == 1 &&
                EVP_EncryptFinal_ex(cipher.get(), Out(body + length), &rest) == 1,
            "encrypt");
    encrypted.resize(vector.size() + static_cast<std::size_t>(length + rest));
    return encrypted;
}

std::optional<Bytes> Crypto::Decrypt(BytesView encrypted, const Block& key)
{
    // The shortest valid input is the vector and one block, 32 bytes, because even an empty text
    // is padded to a full block.
    if (encrypted.size() < 2 * key.size())
        return std::nullopt;

    const BytesView vector = encrypted.first(key.size());
    const BytesView body   = encrypted.subspan(key.size());
    const Cipher    cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // The library may ask for a block more room than the input has while it decrypts. The true
    // length is known only once the padding is removed.
    Bytes           plain(body.size() + key.size());
    int             length = 0;
    int             rest   = 0;
    // The last call fails if the body isn't made of whole blocks or its padding is wrong.
    if (EVP_DecryptInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, In(key), In(vector)) != 1 ||
        EVP_DecryptUpdate(cipher.get(), Out(plain.data()), &length, In(body), static_cast<int>(body.size())) != 1 ||
        EVP_DecryptFinal_ex(cipher.get(), Out(plain.data() + length), &rest) != 1)
        return std::nullopt;
    plain.resize(static_cast<std::size_t>(length + rest));
    return plain;
}

Crypto::Block Crypto::Md5(BytesView bytes)
{
    // The leading :: reaches the template above; inside Crypto, the plain name means the type
    // Crypto::Digest.
    return ::Digest<Block>(EVP_md5(), bytes);
}

std::array<std::byte, 20> Crypto::Sha1(BytesView bytes)
{
    return ::Digest<std::array<std::byte, 20>>(EVP_sha1(), bytes);
}

Crypto::Digest Crypto::Sha256(BytesView bytes)
{
    return ::Digest<Digest>(EVP_sha256(), bytes);
}

Bytes Crypto::RandomBytes(std::size_t count)
{
    Bytes bytes(count);
    Require(RAND_bytes(Out(bytes.data()), static_cast<int>(count)) == 1, "draw random bytes");
    return bytes;
}
