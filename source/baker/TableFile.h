#pragma once

#include "baker/Records.h"
#include "engine/files/Crypto.h"

// With which the game opens tables and downloads. Depends on Settings/DataKeys.json.
Crypto::Block ReadTableKey(Baking& baking);

// Packs a table's text, as the game reads it: "Data/GamePlay/AIRunRate" without an ending.
void WriteTable(Baking& baking, std::string_view path, std::string_view text);

// The same for rows that a recipe has made.
template <class T>
void WriteTable(Baking& baking, std::string_view path, const std::vector<T>& rows)
{
    WriteTable(baking, path, std::string_view(WriteJson(rows)));
}

// Packs the job's own file, which has the rows that the game reads, and answers them for checks.
template <class T>
T PackRows(Baking& baking)
{
    T                  rows = ReadRecord<T>(baking);
    const std::string& file = baking.GetSubject();
    WriteTable(baking, file.substr(0, file.rfind('.')), std::string_view(WriteJson(rows)));
    return rows;
}
