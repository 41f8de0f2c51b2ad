#pragma once

#include "data/tables/AesEncryptor.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "user/remote/RemoteConfigHandler.h"

#include <optional>
#include <string>

// A table that only the server has, packed like those that ship with the game. None without one; a bad one is reported.
template <class T>
[[nodiscard]] std::optional<T> ReadRemoteTable(const std::string& key)
{
    const std::string packed = RemoteConfigHandler::Instance().GetStringValue(key);
    if (packed.empty())
        return std::nullopt;
    const std::optional<std::string> text = AesEncryptor::DecryptString(packed);
    std::optional<T>                 table(std::in_place);
    if (const TextProblems problems = ReadJson(text.value_or(""), *table); !text || !problems.empty())
    {
        Log::Warning("The server's " + key + " can't be used: " + ToText(problems, key) + ". The game goes on without it.");
        table.reset();
    }
    return table;
}

// One that ships with the game, and that the server may replace.
template <class T>
[[nodiscard]] bool LoadRemoteTable(const std::string& key, std::string_view path, T& table)
{
    const bool       isLoaded = LoadTable(path, table);
    std::optional<T> fresh    = ReadRemoteTable<T>(key);
    if (fresh)
        table = std::move(*fresh);
    return isLoaded || fresh.has_value();
}
