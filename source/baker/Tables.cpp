#include "baker/Recipe.h"
#include "baker/Records.h"
#include "engine/files/Crypto.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

namespace
{
constexpr const char* KeysFile = "Settings/DataKeys.json";

struct Keys
{
    std::string tableKey;  // its first 16 letters encrypt the tables
};

// A table of plain rows becomes what the game decrypts: a vector of 16 bytes, then the text in AES-128-CBC.
void BakeTable(Baking& baking)
{
    const std::string text = baking.ReadText();
    std::any          table;  // whoever knows its rows checks them; this only has to be JSON
    for (const TextProblem& problem : ReadJson(text, table))
        baking.Fail(problem.line, problem.text);
    for (std::size_t i = 0; i < text.size(); ++i)
        if (static_cast<unsigned char>(text[i]) > 127)
            return baking.Fail(static_cast<int>(1 + std::count(text.data(), text.data() + i, '\n')),
                               "tables are ASCII: other letters would come out as question marks. Write this one plainly.");

    Keys keys;
    for (const TextProblem& problem : ReadJson(baking.ReadText(KeysFile), keys))
        baking.Fail(KeysFile, problem.line, problem.text);
    Crypto::Block key{};
    if (keys.tableKey.size() < key.size())
        return baking.Fail(KeysFile, 1, fmt::format("\"tableKey\" needs {} letters.", key.size()));
    std::memcpy(key.data(), keys.tableKey.data(), key.size());

    // Each text has a vector of its own, and always the same one, so that the same content gives the same resources.
    const std::string& subject = baking.GetSubject();
    const std::string  path    = subject.substr(0, subject.rfind('.'));
    baking.Write(path + ".table", Crypto::Encrypt(AsBytes(text), key, Crypto::Md5(AsBytes(subject + text))));
}

const Recipe s_Tables({ .files = "Data/*.json", .bake = &BakeTable });
}

REFLECT(Keys)
{
    FIELD(tableKey);
}
