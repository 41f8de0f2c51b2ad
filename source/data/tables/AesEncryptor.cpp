#include "data/tables/AesEncryptor.h"

#include "data/tables/DataKeys.h"
#include "engine/Log.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"

REFLECT(DataKeys)
{
    FIELD(tableKey);
    FIELD(balancingKey);
}

const DataKeys& DataKeys::Get()
{
    // Stays in memory, because it may be needed after the engine of a test has ended.
    static std::shared_ptr<DataKeys> keys;
    if (!keys)
        keys = Resources::Get().Load<DataKeys>("Settings/DataKeys");
    static const DataKeys none;
    return keys ? *keys : none;
}

namespace
{
Crypto::Block GetTableKey()
{
    Crypto::Block      key{};
    const std::string& text = DataKeys::Get().tableKey;
    for (std::size_t i = 0; i < std::min(key.size(), text.size()); ++i)
        key[i] = static_cast<std::byte>(text[i]);
    return key;
}
}

Bytes AesEncryptor::Encrypt(BytesView plain)
{
    return Crypto::Encrypt(plain, GetTableKey());
}

std::optional<Bytes> AesEncryptor::Decrypt(BytesView packed)
{
    std::optional<Bytes> plain = Crypto::Decrypt(packed, GetTableKey());
    if (!plain)
        Log::Error("Packed data can't be opened: it is damaged, or was packed with another key. It counts as missing.");
    return plain;
}

std::optional<std::string> AesEncryptor::DecryptString(std::string_view base64)
{
    const std::optional<Bytes> packed = FromBase64(base64);
    const std::optional<Bytes> plain  = packed ? Decrypt(*packed) : std::nullopt;
    if (!plain)
        return std::nullopt;
    return std::string(reinterpret_cast<const char*>(plain->data()), plain->size());
}
