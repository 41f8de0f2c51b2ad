#pragma once

#include "engine/reflection/TypeBuilder.h"

#include <any>
#include <map>
#include <string>
#include <string_view>

// Small data about the player without a record of their own, by key. Every change saves the whole table. What has to be saved
// together with money or cards, such as bought players or the days of daily rewards, belongs to UserProfile or RankedUserModel.
class CachedData
{
public:
    // Throws std::bad_any_cast if the key holds another type.
    template <class T>
    static T Get(std::string_view key, T defaultValue = {})
    {
        static_cast<void>(&s_ValueType<T>);
        const std::any* value = Find(key);
        return value ? std::any_cast<T>(*value) : defaultValue;
    }

    // T is a reflected type, or a list or map of one.
    template <class T>
    static void Set(std::string_view key, T value)
    {
        static_cast<void>(&s_ValueType<T>);
        SetAny(key, std::move(value));
    }

    // For amounts and progress, which players would search a save for. 0 if there is no such key.
    static int  GetScrambled(std::string_view key);
    static void SetScrambled(std::string_view key, int number);

    static bool HasKey(std::string_view key) { return Find(key) != nullptr; }
    static bool DeleteKey(std::string_view key);  // false if there is no such key
    static void Save();

    static std::string GetDocument();  // the name of its document

    // The next call reads the document again, because another player may have signed in.
    static void DestroyInstance();

private:
    using Table = std::map<std::string, std::any>;

    // Mentioning this variable registers T when the program starts. The document is read as a whole when the first key is used,
    // and the reader must then know all types in it.
    template <class T>
    static inline const Type* const s_ValueType = &TypeFill::Resolve<T>();

    static Table&          GetTable();
    static const std::any* Find(std::string_view key);
    static void            SetAny(std::string_view key, std::any value);
};
