#pragma once

#include "baker/Records.h"
#include "engine/files/Crypto.h"

// The key for tables and downloads, from Settings/DataKeys.json.
Crypto::Block ReadTableKey(Baking& baking);

// Packs a table's text for the game. `path` has no extension: "Data/GamePlay/AIRunRate".
void WriteTable(Baking& baking, std::string_view path, std::string_view text);

// The same for rows that a recipe has computed.
template <class T>
void WriteTable(Baking& baking, std::string_view path, const std::vector<T>& rows)
{
    WriteTable(baking, path, std::string_view(WriteJson(rows)));
}

// Packs the job's own file, which contains the game's rows, and returns them for checks.
template <class T>
T PackRows(Baking& baking)
{
    T                  rows = ReadRecord<T>(baking);
    const std::string& file = baking.GetSubject();
    WriteTable(baking, file.substr(0, file.rfind('.')), std::string_view(WriteJson(rows)));
    return rows;
}
