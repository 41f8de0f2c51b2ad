#include "data/saves/CachedData.h"

#include "data/saves/EncryptionExtensions.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"

namespace
{
std::optional<std::map<std::string, std::any>> s_Table;

const DocumentOptions CacheDocument{ .customName = "PlayerCache" };

// A type for the table, because only reflected types can be saved.
struct PlayerCache
{
    std::map<std::string, std::any> table;
};
}

REFLECT(PlayerCache)
{
    FIELD(table);
}

CachedData::Table& CachedData::GetTable()
{
    if (!s_Table)
        s_Table = GamePrefsManager::Instance().Load<Table>(CacheDocument).value_or(Table{});
    return *s_Table;
}

const std::any* CachedData::Find(std::string_view key)
{
    const Table& table = GetTable();
    const auto   found = table.find(std::string(key));
    if (found != table.end())
        return &found->second;

    // Earlier versions kept some keys in the preferences of the device.
    const Preferences& device = Preferences::Get();
    if (!device.GetHas(key))
        return nullptr;
    const std::string text = device.GetText(key);
    SetAny(key, text.empty() ? std::any(device.GetInt(key)) : std::any(text));
    return &table.at(std::string(key));
}

void CachedData::SetAny(std::string_view key, std::any value)
{
    GetTable()[std::string(key)] = std::move(value);
    Save();
    Preferences::Get().Delete(key);  // or the next player would find it: see Find
}

int CachedData::GetScrambled(std::string_view key)
{
    const std::any* value = Find(key);
    if (const auto* text = std::any_cast<std::string>(value))
        return EncryptionExtensions::TryDecrypt(*text).value_or(0);
    const int* plain = std::any_cast<int>(value);  // from an older save
    return plain ? *plain : 0;
}

void CachedData::SetScrambled(std::string_view key, int number)
{
    Set(key, EncryptionExtensions::Encrypt(number));
}

bool CachedData::DeleteKey(std::string_view key)
{
    if (!Find(key))
        return false;
    GetTable().erase(std::string(key));
    Save();
    return true;
}

void CachedData::Save()
{
    GamePrefsManager::Instance().Save(GetTable(), CacheDocument);
}

std::string CachedData::GetDocument()
{
    return GetDocumentName(Type::Of<Table>(), CacheDocument).name;
}

void CachedData::DestroyInstance()
{
    s_Table.reset();
}
