#include "data/tables/EncryptedTable.h"

#include "data/tables/AesEncryptor.h"
#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"

namespace
{
constexpr std::string_view TableEnding = ".table";
}

std::optional<std::string> GetEncryptedData(std::string_view path)
{
    const std::optional<Bytes> packed = Resources::Get().ReadBytes(std::string(path) + std::string(TableEnding));
    const std::optional<Bytes> plain  = packed ? AesEncryptor::Decrypt(*packed) : std::nullopt;
    if (!plain)
    {
        Log::Error("The table " + std::string(path) + (packed ? " can't be opened." : " is missing.") +
                   " What needs it does without.");
        return std::nullopt;
    }

    std::string text(AsText(*plain));
    std::ranges::replace_if(text, [](char character) { return static_cast<unsigned char>(character) > 127; }, '?');
    return text;
}

bool LoadTable(std::string_view path, const Type& type, void* table)
{
    const std::optional<std::string> text = GetEncryptedData(path);
    if (!text)
        return false;
    const TextProblems problems = ReadJson(*text, type, table);
    if (!problems.empty())
        Log::Error(ToText(problems, path));
    return problems.empty();
}
