#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace Protocol
{
inline constexpr std::size_t LargestMessageBytes = 1 << 20;
inline constexpr int         DeepestTable        = 8;
inline constexpr std::size_t MostTableEntries    = 1024;
inline constexpr std::size_t MostMessageEntries  = 16 * 1024;  // counting those of inner tables

// The byte 5, the number 5 and the text "5" are three keys.
using Key = std::variant<std::uint8_t, std::int32_t, std::string>;

struct Value;
struct Entry;

// Entries stay in the order in which they were first added.
class Table
{
public:
    Table() = default;
    Table(std::initializer_list<Entry> entries);

    void Set(Key key, Value value);
    void Remove(const Key& key);
    // Applies the changes; a null value removes its key.
    void Merge(const Table& changes);

    const Value* Find(const Key& key) const;

    // Null if the key is missing, or has a value of another type.
    template <class T>
    const T* Find(const Key& key) const;
    template <class T>
    T Get(const Key& key, T otherwise = {}) const
    {
        const T* found = Find<T>(key);
        return found ? *found : std::move(otherwise);
    }

    const std::vector<Entry>& GetEntries() const { return m_Entries; }
    std::size_t               CountAll() const;  // including the entries of inner tables
    bool                      operator==(const Table& other) const;

private:
    std::size_t GetPosition(const Key& key) const;  // the number of entries if there is no such key
    void        SortKeys();

    std::vector<Entry>         m_Entries;
    std::vector<std::uint32_t> m_ByKey;  // positions of the entries, sorted by key; only for large tables
};

using Triple  = std::array<float, 3>;
using IntList = std::vector<std::int32_t>;

// The position of a type in this list is its tag on the wire: only add at the end.
struct Value : std::variant<std::monostate, bool, std::uint8_t, std::int32_t, float, std::string, Triple, IntList, Bytes, Table>
{
    using Variant = variant;
    using variant::variant;
};

struct Entry
{
    Key   key;
    Value value;

    bool operator==(const Entry& other) const = default;
};

template <class T>
const T* Table::Find(const Key& key) const
{
    const Value* value = Find(key);
    return value ? std::get_if<T>(value) : nullptr;
}

Bytes                              Encode(const Table& table);
// None unless the bytes are exactly one table within the limits above. Floats must be finite.
[[nodiscard]] std::optional<Table> Decode(BytesView bytes);
}
