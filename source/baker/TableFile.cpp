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

namespace
{
// The first word with a letter that isn't ASCII; empty: all are plain.
std::string_view FindForeignWord(std::string_view text)
{
    const auto isForeign = [](char letter) { return static_cast<unsigned char>(letter) > 127; };
    const auto isInWord  = [&](char letter) { return isForeign(letter) || std::isalnum(static_cast<unsigned char>(letter)); };
    auto       start     = std::ranges::find_if(text, isForeign);
    const auto end       = std::find_if_not(start, text.end(), isInWord);
    while (start != text.begin() && start != end && isInWord(start[-1]))
        --start;
    return { start, end };
}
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
    // If the word comes from another table, such as a player's name from his squad, that one's own job reports it.
    if (const std::string_view word = FindForeignWord(text); !word.empty())
    {
        const std::string file = baking.Find(baking.GetSubject()).empty() ? "" : baking.ReadText();
        if (const std::size_t at = file.find(word); at != file.npos)
            return baking.Fail(
                static_cast<int>(1 + std::count(file.begin(), file.begin() + at, '\n')),
                fmt::format("\"{}\" would come out with question marks, as tables are ASCII. Write it with plain letters.",
                            word));
    }

    // The vector depends on path and text, so that the same content always gives the same resource.
    const Crypto::Block vector = Crypto::Md5(AsBytes(std::string(path) + std::string(text)));
    baking.Write(std::string(path) + ".table", Crypto::Encrypt(AsBytes(text), ReadTableKey(baking), vector));
}
