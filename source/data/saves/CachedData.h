#pragma once

#include "engine/reflection/Type.h"

#include <any>
#include <map>
#include <string>
#include <string_view>

// Scattered things about the player that have no record of their own, by key. Saved whole after every change.
class CachedData
{
public:
    // Throws std::bad_any_cast if something else is kept under the key.
    template <class T>
    static T Get(std::string_view key, T defaultValue = {})
    {
        const std::any* value = Find(key);
        return value ? std::any_cast<T>(*value) : defaultValue;
    }

    // T is a described type.
    template <class T>
    static void Set(std::string_view key, T value)
    {
        SetAny(key, std::move(value));
    }

    static bool HasKey(std::string_view key) { return Find(key) != nullptr; }
    static bool DeleteKey(std::string_view key);  // false if there was none
    static void Save();

    // The next operation reads the document again: another player may have signed in.
    static void DestroyInstance();

private:
    using Table = std::map<std::string, std::any>;

    static Table&          GetTable();
    static const std::any* Find(std::string_view key);
    static void            SetAny(std::string_view key, std::any value);
};
