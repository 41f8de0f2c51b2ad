#pragma once

#include "data/tables/AesEncryptor.h"
#include "data/tables/EncryptedTable.h"
#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "user/remote/RemoteConfigHandler.h"

#include <string>

// A table that the server may replace, packed like those that ship with the game. A bad one is reported, and changes nothing.
template <class T>
[[nodiscard]] bool LoadRemoteTable(const std::string& key, std::string_view path, T& table)
{
    const bool        isLoaded = LoadTable(path, table);
    const std::string packed   = RemoteConfigHandler::Instance().GetStringValue(key);
    if (packed.empty())
        return isLoaded;
    const std::optional<std::string> text = AesEncryptor::DecryptString(packed);
    T                                fresh;
    if (const TextProblems problems = ReadJson(text.value_or(""), fresh); !text || !problems.empty())
    {
        Log::Warning("The server's " + key + " can't be used: " + ToText(problems, key) + ". The shipped one stays.");
        return isLoaded;
    }
    table = std::move(fresh);
    return true;
}
