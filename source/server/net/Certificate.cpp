#include "server/net/Certificate.h"

#include "engine/files/Encoding.h"

#include <array>
#include <fcntl.h>
#include <memory>
#include <openssl/pem.h>
#include <openssl/x509.h>

namespace
{
template <class T, auto Free>
using Owned = std::unique_ptr<T, decltype([](T* pointer) { Free(pointer); })>;

using OwnedX509 = Owned<X509, &X509_free>;

constexpr long ValidSeconds = 20L * 365 * 24 * 3600;

OwnedX509 Read(const std::filesystem::path& file)
{
    const Owned<BIO, &BIO_free> in(BIO_new_file(file.c_str(), "r"));
    OwnedX509                   certificate(in ? PEM_read_bio_X509(in.get(), nullptr, nullptr, nullptr) : nullptr);
    if (!certificate)
        throw std::runtime_error("There is no certificate in " + file.string());
    return certificate;
}
}

void Certificate::Make(const std::filesystem::path& file)
{
    const Owned<EVP_PKEY, &EVP_PKEY_free> key(EVP_PKEY_Q_keygen(nullptr, nullptr, "EC", "P-256"));
    const OwnedX509                       certificate(X509_new());
    X509*                                 x509 = certificate.get();

    X509_NAME* name = X509_get_subject_name(x509);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Ardentia Cricket"), -1, -1, 0);
    X509_set_issuer_name(x509, name);
    ASN1_INTEGER_set(X509_get_serialNumber(x509), 1);
    X509_gmtime_adj(X509_getm_notBefore(x509), 0);
    X509_gmtime_adj(X509_getm_notAfter(x509), ValidSeconds);

    const Owned<BIO, &BIO_free> out(BIO_new_fd(open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600), BIO_CLOSE));
    if (!key || !X509_set_pubkey(x509, key.get()) || !X509_sign(x509, key.get(), EVP_sha256()) ||
        !PEM_write_bio_PrivateKey(out.get(), key.get(), nullptr, nullptr, 0, nullptr, nullptr) ||
        !PEM_write_bio_X509(out.get(), x509))
        throw std::runtime_error("Can't make the certificate " + file.string());
}

std::string Certificate::GetPin(const std::filesystem::path& file)
{
    const OwnedX509 certificate = Read(file);
    unsigned char*  key         = nullptr;
    const int       size        = i2d_PUBKEY(X509_get0_pubkey(certificate.get()), &key);
    if (size <= 0)
        throw std::runtime_error("There is no key in " + file.string());

    std::array<unsigned char, 32> hash{};
    EVP_Digest(key, static_cast<std::size_t>(size), hash.data(), nullptr, EVP_sha256(), nullptr);
    OPENSSL_free(key);
    return ToBase64(std::as_bytes(std::span(hash)));
}

std::int64_t Certificate::GetEnd(const std::filesystem::path& file)
{
    std::tm end{};
    if (!ASN1_TIME_to_tm(X509_get0_notAfter(Read(file).get()), &end))
        throw std::runtime_error("There is no end in " + file.string());
    return timegm(&end);
}
