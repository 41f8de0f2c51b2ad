#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <cstring>
#include <type_traits>
#include <utility>

// Writes numbers, records and lists as in memory, which is the same on all supported devices.
class ByteWriter
{
public:
    template <class T>
    void Write(const T& value)
    {
        static_assert(std::is_trivially_copyable_v<T>);
        const auto* bytes = reinterpret_cast<const std::byte*>(&value);
        m_Bytes.insert(m_Bytes.end(), bytes, bytes + sizeof(T));
    }

    template <class T>
    void WriteList(std::span<const T> list)
    {
        Write(static_cast<std::uint32_t>(list.size()));
        const auto bytes = std::as_bytes(list);
        m_Bytes.insert(m_Bytes.end(), bytes.begin(), bytes.end());
    }

    Bytes Take() { return std::move(m_Bytes); }

private:
    Bytes m_Bytes;
};

// Reads them again. False always means that the bytes end too early. Any bytes can be read safely.
class ByteReader
{
public:
    explicit ByteReader(BytesView bytes)
        : m_Bytes(bytes)
    {}

    template <class T>
    [[nodiscard]] bool Read(T& value)
    {
        static_assert(std::is_trivially_copyable_v<T>);
        if (m_Bytes.size() < sizeof(T))
            return false;
        std::memcpy(&value, m_Bytes.data(), sizeof(T));
        m_Bytes = m_Bytes.subspan(sizeof(T));
        return true;
    }

    template <class List>
    [[nodiscard]] bool ReadList(List& list)
    {
        constexpr std::size_t ElementSize = sizeof(typename List::value_type);
        std::uint32_t         count       = 0;
        if (!Read(count) || m_Bytes.size() / ElementSize < count)
            return false;
        list.resize(count);
        if (count > 0)
            std::memcpy(list.data(), m_Bytes.data(), count * ElementSize);
        m_Bytes = m_Bytes.subspan(count * ElementSize);
        return true;
    }

private:
    BytesView m_Bytes;
};
