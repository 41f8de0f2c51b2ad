#include "baker/TableFile.h"

#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

namespace
{
constexpr const char* KeysFile = "Settings/DataKeys.json";

struct Keys
{
    std::string tableKey;  // its first 16 letters encrypt the tables
};
}

REFLECT(Keys)
{
    FIELD(tableKey);
}

Crypto::Block ReadTableKey(Baking& baking)
{
    Keys keys;
    for (const TextProblem& problem : ReadJson(baking.ReadText(KeysFile), keys))
        baking.Fail(KeysFile, problem.line, problem.text);
    Crypto::Block key{};
    if (keys.tableKey.size() < key.size())
        baking.Fail(KeysFile, 1, fmt::format("\"tableKey\" needs {} letters.", key.size()));
    else
        std::memcpy(key.data(), keys.tableKey.data(), key.size());
    return key;
}

void WriteTable(Baking& baking, std::string_view path, std::string_view text)
{
    const auto isForeign = [](char letter) { return static_cast<unsigned char>(letter) > 127; };
    const auto foreign   = std::ranges::find_if(text, isForeign);
    if (foreign != text.end())
        return baking.Fail(static_cast<int>(1 + std::count(text.begin(), foreign, '\n')),
                           "tables are ASCII: other letters would come out as question marks. Write this one plainly.");

    // The vector depends on path and text, so that the same content always gives the same resource.
    const Crypto::Block vector = Crypto::Md5(AsBytes(std::string(path) + std::string(text)));
    baking.Write(std::string(path) + ".table", Crypto::Encrypt(AsBytes(text), ReadTableKey(baking), vector));
}
