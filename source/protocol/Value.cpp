/*
 * Holds the table of keys and values and its binary form. Encode walks a table with Writer, and
 * Decode rebuilds it with Reader, which must read exactly what Writer writes, tag by tag. Limits
 * on size, depth and entries are checked while reading. A Table keeps its entries in the order of
 * insertion; once it is large, a second list, m_ByKey, holds their positions sorted by key, and
 * each change to the entries must keep that list right.
 */
#include "protocol/Value.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>

namespace Protocol
{
namespace
{
// The order must match the alternatives of Value::Variant, because WriteTagged sends the variant's
// index as the tag. It is also the wire format, so both ends must agree on it.
enum class Tag : std::uint8_t { Null, Bool, Byte, Int, Float, Text, Triple, IntList, Bytes, Table };

// Numbers have four bytes, the lowest first. Texts and lists start with their length.
class Writer
{
public:
    Bytes bytes;

    void Write(std::monostate) {}
    // The cast picks the overload for a byte; without it, this would call itself.
    void Write(bool flag) { Write(static_cast<std::uint8_t>(flag)); }
    void Write(std::uint8_t number) { bytes.push_back(static_cast<std::byte>(number)); }
    void Write(float number) { Write(std::bit_cast<std::int32_t>(number)); }
    void Write(const std::string& text) { Write(AsBytes(text)); }
    void Write(const Bytes& block) { Write(BytesView(block)); }

    void Write(std::int32_t number)
    {
        // 258 becomes the bytes 2, 1, 0, 0. The cast to unsigned keeps the shift free of the sign.
        for (int shift = 0; shift < 32; shift += 8)
            Write(static_cast<std::uint8_t>(static_cast<std::uint32_t>(number) >> shift));
    }

    void Write(BytesView block)
    {
        Write(static_cast<std::int32_t>(block.size()));
        bytes.insert(bytes.end(), block.begin(), block.end());
    }

    void Write(const Triple& triple)
    {
        // No length is written, as there are always three.
        for (const float number : triple)
            Write(number);
    }

    void Write(const IntList& list)
    {
        Write(static_cast<std::int32_t>(list.size()));
        for (const std::int32_t number : list)
            Write(number);
    }

    void Write(const Table& table)
    {
        Write(static_cast<std::int32_t>(table.GetEntries().size()));
        for (const Entry& entry : table.GetEntries())
        {
            // Turning the key into a Value gives it the same tags as values have, which ReadKey
            // relies on.
            WriteTagged(std::visit([](const auto& key) { return Value(key); }, entry.key));
            WriteTagged(entry.value);
        }
    }

private:
    void WriteTagged(const Value::Variant& value)
    {
        Write(static_cast<std::uint8_t>(value.index()));
        std::visit([this](const auto& content) { Write(content); }, value);
    }
};

// After an error, everything reads as empty, so it is enough to check for errors at the end.
class Reader
{
public:
    explicit Reader(BytesView bytes)
        : m_Rest(bytes)
    {}

    // Bytes left over after the table make the message invalid, too.
    bool GetIsSoundAndAtEnd() const { return m_IsSound && m_Rest.empty(); }

    Table ReadTable(int depth)
    {
        Table             table;
        const std::size_t count = ReadCount(1);
        // Counts over all nested tables of the message, while `count` is for this one alone.
        m_Entries += count;
        if (depth > DeepestTable || count > MostTableEntries || m_Entries > MostMessageEntries)
            Fail();
        for (std::size_t i = 0; i < count && m_IsSound; ++i)
        {
            // The key is read in a statement of its own, because the order in which arguments are
            // evaluated isn't fixed. If a key comes twice, the later value replaces the earlier
            // one.
            Key key = ReadKey();
            table.Set(std::move(key), ReadValue(depth));
        }
        return table;
    }

private:
    void Fail()
    {
        m_IsSound = false;
        // With nothing left, every later Take of a byte or more fails as well, and so the loops
        // end and numbers read as 0.
        m_Rest    = {};
    }

    BytesView Take(std::size_t count)
    {
        if (count > m_Rest.size())
            return Fail(), BytesView();
        const BytesView taken = m_Rest.first(count);
        m_Rest                = m_Rest.subspan(count);
        return taken;
    }

    std::uint8_t ReadByte()
    {
        const BytesView byte = Take(1);
        return byte.empty() ? 0 : static_cast<std::uint8_t>(byte[0]);
    }

    std::int32_t ReadInt()
    {
        std::uint32_t number = 0;
        for (int shift = 0; shift < 32; shift += 8)
            number |= static_cast<std::uint32_t>(ReadByte()) << shift;
        return static_cast<std::int32_t>(number);
    }

    float ReadFloat()
    {
        const float number = std::bit_cast<float>(ReadInt());
        // NaN and infinity are refused.
        if (!std::isfinite(number))
            Fail();
        return number;
    }

    // Checks the number before memory is allocated for it.
    std::size_t ReadCount(std::size_t bytesEach)
    {
        // As unsigned, a length of -1 becomes 4294967295 and fails the check below. With 10 bytes
        // left and 4 for each number, at most 2 are accepted.
        const std::size_t count = static_cast<std::uint32_t>(ReadInt());
        return count <= m_Rest.size() / bytesEach ? count : (Fail(), 0);
    }

    std::string ReadText() { return std::string(AsText(Take(ReadCount(1)))); }

    IntList ReadIntList()
    {
        IntList list(ReadCount(sizeof(std::int32_t)));
        std::ranges::generate(list, [this] { return ReadInt(); });
        return list;
    }

    Bytes ReadBytes()
    {
        const BytesView block = Take(ReadCount(1));
        return { block.begin(), block.end() };
    }

    Key ReadKey()
    {
        switch (static_cast<Tag>(ReadByte()))
        {
        case Tag::Byte: return ReadByte();
        case Tag::Int: return ReadInt();
        case Tag::Text: return ReadText();
        default: return Fail(), Key();
        }
    }

    Value ReadValue(int depth)
    {
        switch (static_cast<Tag>(ReadByte()))
        {
        case Tag::Null: return {};
        case Tag::Bool: return ReadByte() != 0;
        case Tag::Byte: return ReadByte();
        case Tag::Int: return ReadInt();
        case Tag::Float: return ReadFloat();
        case Tag::Text: return ReadText();
        // Braces guarantee that the three are read from left to right.
        case Tag::Triple: return Triple{ ReadFloat(), ReadFloat(), ReadFloat() };
        case Tag::IntList: return ReadIntList();
        case Tag::Bytes: return ReadBytes();
        case Tag::Table: return ReadTable(depth + 1);
        }
        // Reached with a tag that isn't in the enum.
        return Fail(), Value();
    }

    BytesView   m_Rest;
    std::size_t m_Entries = 0;
    bool        m_IsSound = true;
};

// Smaller tables are searched entry by entry, which is faster.
constexpr std::size_t MostUnsorted = 32;
}

Table::Table(std::initializer_list<Entry> entries)
    : m_Entries(entries)
{
    SortKeys();
}

// Returns the number of entries if the key is missing. An empty m_ByKey means that the table is
// small enough for a plain search.
std::size_t Table::GetPosition(const Key& key) const
{
    if (m_ByKey.empty())
        return static_cast<std::size_t>(std::ranges::find(m_Entries, key, &Entry::key) - m_Entries.begin());
    const auto getKey = [this](std::uint32_t position) -> const Key& { return m_Entries[position].key; };
    const auto found  = std::ranges::lower_bound(m_ByKey, key, {}, getKey);
    return found != m_ByKey.end() && getKey(*found) == key ? *found : m_Entries.size();
}

// Rebuilds the whole list, or empties it for 32 entries or fewer. It is needed whenever entries
// have moved, since the list holds positions.
void Table::SortKeys()
{
    m_ByKey.resize(m_Entries.size() > MostUnsorted ? m_Entries.size() : 0);
    std::iota(m_ByKey.begin(), m_ByKey.end(), 0);
    std::ranges::sort(m_ByKey, {}, [this](std::uint32_t position) -> const Key& { return m_Entries[position].key; });
}

void Table::Set(Key key, Value value)
{
    if (const std::size_t position = GetPosition(key); position < m_Entries.size())
    {
        // The key and its position stay the same, so m_ByKey needs no change.
        m_Entries[position].value = std::move(value);
        return;
    }
    m_Entries.push_back({ std::move(key), std::move(value) });
    if (m_Entries.size() <= MostUnsorted)
        return;
    // The 33rd entry builds the list; from the 34th on, only the new position is inserted at its
    // place.
    if (m_ByKey.empty())
        return SortKeys();
    const auto getKey = [this](std::uint32_t position) -> const Key& { return m_Entries[position].key; };
    m_ByKey.insert(std::ranges::lower_bound(m_ByKey, m_Entries.back().key, {}, getKey),
                   static_cast<std::uint32_t>(m_Entries.size() - 1));
}

void Table::Remove(const Key& key)
{
    if (std::erase_if(m_Entries, [&](const Entry& entry) { return entry.key == key; }) > 0)
        SortKeys();
}

// A null value in `changes` deletes its key. Other values replace the old ones whole, so nested
// tables aren't merged.
void Table::Merge(const Table& changes)
{
    const auto isRemoval = [](const Entry& entry) { return std::holds_alternative<std::monostate>(entry.value); };
    // Nulls are stored first like other values and then erased below. A null that was here before
    // stays unless `changes` names its key.
    for (const Entry& change : changes.m_Entries)
        Set(change.key, change.value);
    // Removes them together, because each single removal moves all entries behind it.
    if (std::erase_if(m_Entries, [&](const Entry& entry) { return isRemoval(entry) && changes.Find(entry.key); }) > 0)
        SortKeys();
}

// The pointer is into the entries, so it holds only until the table is next changed.
const Value* Table::Find(const Key& key) const
{
    const std::size_t position = GetPosition(key);
    return position == m_Entries.size() ? nullptr : &m_Entries[position].value;
}

// An entry that holds a table counts itself and all entries inside: { a: 1, b: { c: 2 } } gives 3.
// Reader adds up its entries in the same way.
std::size_t Table::CountAll() const
{
    std::size_t count = m_Entries.size();
    for (const Entry& entry : m_Entries)
        if (const Table* inner = std::get_if<Table>(&entry.value))
            count += inner->CountAll();
    return count;
}

bool Table::operator==(const Table& other) const
{
    // The order of insertion matters: the same entries in another order are not equal.
    return m_Entries == other.m_Entries;
}

Bytes Encode(const Table& table)
{
    Writer writer;
    writer.Write(table);
    // A member isn't moved out automatically on return, so without std::move the bytes would be
    // copied.
    return std::move(writer.bytes);
}

std::optional<Table> Decode(BytesView bytes)
{
    if (bytes.size() > LargestMessageBytes)
        return std::nullopt;
    Reader reader(bytes);
    // The outermost table has depth 1, and each table inside another adds 1.
    Table  table = reader.ReadTable(1);
    return reader.GetIsSoundAndAtEnd() ? std::optional(std::move(table)) : std::nullopt;
}
}
