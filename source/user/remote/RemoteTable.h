#pragma once

#include "data/tables/AesEncryptor.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "user/remote/RemoteConfigHandler.h"

#include <optional>
#include <string>

// Reads a table that only the server has: as JSON, or encrypted like the game's own tables. None without one; a damaged one is
// logged.
template <class T>
[[nodiscard]] std::optional<T> ReadRemoteTable(const std::string& key)
{
    const std::string packed = RemoteConfigHandler::Instance().GetStringValue(key);
    if (packed.empty())
        return std::nullopt;
    const bool                       isPlain = packed.starts_with('[') || packed.starts_with('{');
    const std::optional<std::string> text    = isPlain ? packed : AesEncryptor::DecryptString(packed);
    std::optional<T>                 table(std::in_place);
    if (const TextProblems problems = ReadJson(text.value_or(""), *table); !text || !problems.empty())
    {
        Log::Warning("The server's " + key + " can't be used: " + ToText(problems, key) + ". The game goes on without it.");
        table.reset();
    }
    return table;
}

// Reads the server's version of a table, or else the game's own.
template <class T>
[[nodiscard]] bool LoadRemoteTable(const std::string& key, std::string_view path, T& table)
{
    const bool       isLoaded = LoadTable(path, table);
    std::optional<T> fresh    = ReadRemoteTable<T>(key);
    if (fresh)
        table = std::move(*fresh);
    return isLoaded || fresh.has_value();
}
