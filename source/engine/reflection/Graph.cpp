/*
 * Saves a reflected value with all shared objects it reaches as bytes, and restores it even if
 * classes have changed since. GraphWriter walks the values, collecting types and shared objects on
 * the way, and then puts these tables before the values. GraphReader checks the whole, reads the
 * tables, creates the objects and fills them in the order in which they were written. Each value
 * carries its tag, so one without a matching field can be read and dropped. Damaged bytes throw
 * Damage, which ReadGraph turns into a message.
 */
#include "engine/reflection/Graph.h"

#include "engine/Log.h"
#include "engine/files/Crypto.h"
#include "engine/reflection/Assign.h"

#include <fmt/format.h>
#include <limits>

// The format: Magic, then all types that occur (name, names of fields), the types of shared objects, the type of the root, the
// root's value, the values of shared objects, and a checksum. A value is a tag with its data.
namespace
{
constexpr std::string_view Magic         = "AGR1";
// Applied in both directions, so that nothing is written that would be refused when read.
constexpr std::size_t      LargestBytes  = std::size_t{ 64 } << 20;
constexpr std::size_t      LargestMemory = std::size_t{ 512 } << 20;  // a limit, because few bytes can request much memory
// The writer also counts a level for each optional, which the reader doesn't, so whatever passes
// the writer is shallow enough for the reader.
constexpr int              DeepestValue  = 200;                       // nested values; pointers don't count
constexpr std::size_t      SumSize       = sizeof(Crypto::Block);

// Saved: never renumber.
enum class Tag : std::uint8_t {
    None      = 0,
    False     = 1,
    True      = 2,
    Integer   = 3,
    Unsigned  = 4,
    Float     = 5,
    Double    = 6,
    Text      = 7,
    Record    = 8,   // type, then a value for each field
    List      = 9,   // count, values
    Map       = 10,  // count, keys with values
    Reference = 11,  // index of a shared object
    Mixed     = 12,  // type, value
};

// WriteTypes and Write must both choose fields with this. Otherwise a type would list more or
// fewer names than its records have values, and the reader would lose its place.
bool GetIsSaved(const Field& field)
{
    return field.type->GetKind() != Type::Kind::Reference && field.type->GetKind() != Type::Kind::Listeners;
}

class GraphWriter
{
public:
    // Shared objects are written from a queue that grows during the loop, which is why it goes by
    // index and asks for the size each time. Can be used once per writer, as the tables aren't
    // reset.
    std::optional<Bytes> Run(const Type& type, const void* root)
    {
        const std::size_t rootType = GetIndex(type);
        Write(type, root, 0);
        // Their values may contain further shared objects.
        for (std::size_t i = 0; i < m_Objects.size(); ++i)
            Write(*m_Objects[i].type, m_Objects[i].value.get(), 0);

        // Set aside because the type table comes first in the bytes, but is complete only after
        // the last value has been written. A type first met after WriteTypes would get an index
        // without an entry.
        const Bytes values = std::exchange(m_Bytes, {});
        Put(AsBytes(Magic));
        WriteTypes();
        PutNumber(m_Objects.size());
        for (const SharedObject& object : m_Objects)
            PutNumber(GetIndex(*object.type));
        PutNumber(rootType);
        Put(values);
        // Covers everything before it, including Magic.
        Put(Crypto::Md5(m_Bytes));

        if (!m_IsTooDeep && m_Bytes.size() <= LargestBytes)
            return std::move(m_Bytes);
        Log::Error(fmt::format("A {} can't be saved: it has {} bytes and values within values, more than can be read again.",
                               type.GetFullName(), m_Bytes.size()));
        return std::nullopt;
    }

private:
    // Holding the pointer keeps the object alive until the end, so its address can't be reused by
    // another object and confuse m_ObjectIndices.
    struct SharedObject
    {
        std::shared_ptr<void> value;
        const Type*           type = nullptr;
    };

    void Put(BytesView bytes) { m_Bytes.insert(m_Bytes.end(), bytes.begin(), bytes.end()); }
    void Put(Tag tag) { m_Bytes.push_back(static_cast<std::byte>(tag)); }

    // Seven bits per byte, the lowest first.
    void PutNumber(std::uint64_t number)
    {
        // The high bit says that more bytes follow. 300 becomes AC 02: its low seven bits, 2C,
        // with the high bit set, then 300 >> 7 = 2. Zero still takes one byte.
        for (; number > 0x7F; number >>= 7)
            m_Bytes.push_back(static_cast<std::byte>(number | 0x80));
        m_Bytes.push_back(static_cast<std::byte>(number));
    }

    void PutText(std::string_view text)
    {
        PutNumber(text.size());
        Put(AsBytes(text));
    }

    // So that small negative numbers are also short.
    void PutSigned(std::int64_t number)
    {
        // The sign moves to the lowest bit: 0, -1, 1, -2 become 0, 1, 2, 3. The right shift gives
        // all ones for a negative number, which flips the other bits.
        PutNumber(static_cast<std::uint64_t>(number) << 1 ^ static_cast<std::uint64_t>(number >> 63));
    }

    // An index is the position in m_Types, given in order of first use. The map and the vector
    // must therefore grow together.
    std::size_t GetIndex(const Type& type)
    {
        const auto [place, isNew] = m_TypeIndices.try_emplace(&type, m_Types.size());
        if (isNew)
            m_Types.push_back(&type);
        return place->second;
    }

    void WriteTypes()
    {
        PutNumber(m_Types.size());
        for (const Type* type : m_Types)
        {
            const std::span<const Field> fields = type->GetFields();
            PutText(type->GetFullName());
            PutNumber(static_cast<std::uint64_t>(std::count_if(fields.begin(), fields.end(), GetIsSaved)));
            for (const Field& field : fields)
                if (GetIsSaved(field))
                    PutText(field.name);
        }
    }

    void Write(const Type& type, const void* value, int depth)
    {
        // Once set, the flag stays, and all further calls return at once. The bytes are then
        // incomplete, and Run discards them.
        m_IsTooDeep |= ++depth > DeepestValue;
        if (m_IsTooDeep)
            return;
        switch (type.GetKind())
        {
        case Type::Kind::Bool: Put(*static_cast<const bool*>(value) ? Tag::True : Tag::False); break;
        case Type::Kind::Integer:
        case Type::Kind::Enumeration:
            // Enumerations are saved by number, so a value can be renamed, but not renumbered,
            // without changing what old files mean. The size isn't saved, so a field can become
            // wider.
            Put(type.GetIsSigned() ? Tag::Integer : Tag::Unsigned);
            if (type.GetIsSigned())
                PutSigned(type.ReadInteger(value));
            else
                PutNumber(static_cast<std::uint64_t>(type.ReadInteger(value)));
            break;
        case Type::Kind::Real:
            Put(type.GetSize() == sizeof(float) ? Tag::Float : Tag::Double);
            Put({ static_cast<const std::byte*>(value), type.GetSize() });
            break;
        case Type::Kind::Text:
            Put(Tag::Text);
            PutText(*static_cast<const std::string*>(value));
            break;
        case Type::Kind::Record:
            // Neither a count nor names are needed here, since the type table has them in the same
            // order.
            Put(Tag::Record);
            PutNumber(GetIndex(type));
            for (const Field& field : type.GetFields())
                if (GetIsSaved(field))
                    Write(*field.type, field.In(value), depth);
            break;
        case Type::Kind::List: WriteList(type.GetList(), value, depth); break;
        case Type::Kind::Map: WriteMap(type.GetMap(), value, depth); break;
        case Type::Kind::Optional:
            // A filled optional leaves no trace of its own, only the value inside. A field can
            // thus change between T and an optional T and still be read.
            if (const void* inside = type.GetOptional().get(value))
                Write(*type.GetOptional().value, inside, depth);
            else
                Put(Tag::None);
            break;
        case Type::Kind::Shared: WriteReference(type.GetShared(), value); break;
        case Type::Kind::Any: WriteMixed(*static_cast<const std::any*>(value), depth); break;
        default: Put(Tag::None); break;
        }
    }

    void WriteList(const ListAccess& list, const void* value, int depth)
    {
        const std::size_t count = list.count(value);
        Put(Tag::List);
        PutNumber(count);
        for (std::size_t i = 0; i < count; ++i)
            Write(*list.element, list.at(const_cast<void*>(value), i), depth);
    }

    void WriteMap(const MapAccess& map, const void* value, int depth)
    {
        // The count must precede the items, so the map is walked twice.
        std::size_t count = 0;
        map.forEach(value, [&count](const void*, const void*) { ++count; });
        Put(Tag::Map);
        PutNumber(count);
        map.forEach(value, [&](const void* key, const void* item) {
            Write(*map.key, key, depth);
            Write(*map.value, item, depth);
        });
    }

    // Writes only an index, and leaves the object itself to the loop in Run. This ends cycles: if
    // A points to B and B to A, A gets 0, B gets 1, and the way back finds 0 again. Long chains of
    // pointers don't add depth either.
    void WriteReference(const SharedAccess& shared, const void* pointer)
    {
        std::shared_ptr<void> object = shared.get(pointer);
        const Type*           type   = shared.dynamicType(pointer);
        if (object && !type)
            Log::Error(
                fmt::format("An object below {} isn't saved: no REFLECT describes its class.", shared.record->GetFullName()));
        if (!object || !type)
            return Put(Tag::None);

        // With the type, because a record and its first member have the same address.
        const auto [place, isNew] = m_ObjectIndices.try_emplace({ object.get(), type }, m_Objects.size());
        if (isNew)
            m_Objects.push_back({ std::move(object), type });
        Put(Tag::Reference);
        PutNumber(place->second);
    }

    void WriteMixed(const std::any& any, int depth)
    {
        // The type must be found by what the any holds at run time, as the field itself says
        // nothing about it.
        const Type* type = any.has_value() ? Type::Find(std::type_index(any.type())) : nullptr;
        if (any.has_value() && !type)
            Log::Error(fmt::format("A mixed value isn't saved: no REFLECT describes its type {}.", any.type().name()));
        if (!type)
            return Put(Tag::None);
        Put(Tag::Mixed);
        PutNumber(GetIndex(*type));
        Write(*type, type->GetInAny(any), depth);
    }

    Bytes                                                m_Bytes;
    std::vector<const Type*>                             m_Types;
    std::unordered_map<const Type*, std::size_t>         m_TypeIndices;
    std::vector<SharedObject>                            m_Objects;
    std::map<std::pair<void*, const Type*>, std::size_t> m_ObjectIndices;
    bool                                                 m_IsTooDeep = false;
};

// Thrown to stop reading from any depth, and caught in this file.
struct Damage
{
    // Continues the sentence in ReadGraph, "... bytes are no ...:", so it speaks of the bytes as
    // "they".
    std::string text;
};

class GraphReader
{
public:
    explicit GraphReader(BytesView bytes)
        : m_Bytes(bytes)
    {}

    // Takes the parts in exactly the order in which GraphWriter::Run puts them. Everything up to
    // the check of the root's type leaves root untouched, but damage found later can leave it
    // partly filled.
    void Run(const Type& type, void* root)
    {
        CheckWhole();
        ReadTypes();
        ReadObjects();
        const SavedType& rootType = TakeType();
        if (rootType.type != &type)
            throw Damage{ fmt::format("they hold a {}, not a {}", rootType.name, type.GetFullName()) };

        Read({ &type, root }, 0);
        // An object that couldn't be created gets an empty place. Its value is still read, or the
        // next object would begin at the wrong byte.
        for (const SharedObject& object : m_Objects)
            Read({ object.value ? object.type : nullptr, object.value.get() }, 0);
        if (!m_Bytes.empty())
            throw Damage{ "something follows their end" };
    }

private:
    struct SavedType
    {
        std::string               name;
        const Type*               type = nullptr;  // null: the program no longer has this type
        std::vector<std::string>  fieldNames;
        // Parallel to fieldNames, with null for a field that the type no longer has.
        std::vector<const Field*> fields;
    };

    struct SharedObject
    {
        std::shared_ptr<void> value;
        const Type*           type = nullptr;
    };

    // Where the next value goes. Nested values of a skipped one get empty places too, so that they
    // are all consumed without being stored.
    struct Place
    {
        const Type* type  = nullptr;  // null: skip the value
        void*       value = nullptr;
    };

    void CheckWhole()
    {
        if (std::optional<std::string> damage = FindGraphDamage(m_Bytes))
            throw Damage{ std::move(*damage) };
        // Can't wrap below zero, because FindGraphDamage has checked that there is room for both
        // Magic and the checksum.
        m_Bytes = m_Bytes.first(m_Bytes.size() - SumSize).subspan(Magic.size());
    }

    // Once CheckWhole is done, all bytes are taken through here, so this is the one check against
    // reading past the end.
    BytesView Take(std::size_t count)
    {
        if (count > m_Bytes.size())
            throw Damage{ "they end in the middle of a value" };
        const BytesView taken = m_Bytes.first(count);
        m_Bytes               = m_Bytes.subspan(count);
        return taken;
    }

    std::uint64_t TakeNumber()
    {
        std::uint64_t number = 0;
        // Ten bytes at most, with shifts from 0 to 63. AC 02 gives 2C, or 44, plus 2 << 7 = 256,
        // together 300.
        for (int shift = 0; shift < 64; shift += 7)
        {
            const auto byte = static_cast<std::uint64_t>(Take(1)[0]);
            number |= (byte & 0x7F) << shift;
            if ((byte & 0x80) == 0)
                return number;
        }
        throw Damage{ "a number in them has no end" };
    }

    std::int64_t TakeSigned()
    {
        const std::uint64_t number = TakeNumber();
        // Undoes PutSigned. For 3, the half is 1 and the mask is all ones, which gives -2. For 2,
        // the mask is 0, which gives 1.
        return static_cast<std::int64_t>(number >> 1 ^ (~(number & 1) + 1));
    }

    template <class Real>
    Real TakeReal()
    {
        Real number = 0;
        // Copied, because the number may lie at an address that isn't aligned for its type.
        std::memcpy(&number, Take(sizeof(number)).data(), sizeof(number));
        return number;
    }

    // A view into the bytes being read, so whoever keeps the text must copy it.
    std::string_view TakeText() { return AsText(Take(TakeNumber())); }

    // Each counted element takes at least one byte.
    std::size_t TakeCount()
    {
        const std::uint64_t count = TakeNumber();
        if (count > m_Bytes.size())
            throw Damage{ fmt::format("they promise {} values and end before", count) };
        return count;
    }

    // The reference stays valid, since m_Types doesn't grow after ReadTypes.
    const SavedType& TakeType()
    {
        const std::uint64_t index = TakeNumber();
        if (index >= m_Types.size())
            throw Damage{ "they name a type that they don't have" };
        return m_Types[index];
    }

    // The total only grows. TakeCount alone isn't enough: 60 million empty values fit into the
    // allowed bytes, but as list elements of 100 bytes they would need 6 GB.
    void Spend(std::size_t memory)
    {
        m_Memory += memory;
        if (m_Memory > LargestMemory)
            throw Damage{ "they ask for too much memory" };
    }

    void ReadTypes()
    {
        const std::size_t count = TakeCount();
        for (std::size_t i = 0; i < count; ++i)
        {
            Spend(sizeof(SavedType));
            SavedType& saved             = m_Types.emplace_back();
            saved.name                   = TakeText();
            saved.type                   = Type::Find(saved.name);
            const std::size_t fieldCount = TakeCount();
            Spend(fieldCount * (sizeof(std::string) + sizeof(const Field*)));
            for (std::size_t field = 0; field < fieldCount; ++field)
            {
                saved.fieldNames.emplace_back(TakeText());
                saved.fields.push_back(saved.type ? saved.type->FindField(saved.fieldNames.back()) : nullptr);
            }
        }
    }

    // Creates all objects before it fills any, because they may refer to each other.
    void ReadObjects()
    {
        const std::size_t count = TakeCount();
        for (std::size_t i = 0; i < count; ++i)
        {
            // An object of a lost type still gets an entry without a value, so that the indices in
            // later references stay right.
            const Type* type = TakeType().type;
            Spend(sizeof(SharedObject) + (type ? type->GetSize() : 0));
            m_Objects.push_back({ type ? type->Make() : nullptr, type });
        }
    }

    // If a value doesn't fit its field, it is skipped, and the field keeps its value.
    void Read(Place place, int depth)
    {
        if (++depth > DeepestValue)
            throw Damage{ "their values lie too deep within each other" };

        const Tag tag = static_cast<Tag>(Take(1)[0]);
        // Any tag but None means that the optional has a value, so it is filled and the value goes
        // inside. The loop handles optionals within optionals. None must reach Clear with the
        // optional itself.
        while (tag != Tag::None && place.type && place.type->GetKind() == Type::Kind::Optional)
            place = { place.type->GetOptional().value, place.type->GetOptional().fill(place.value) };

        switch (tag)
        {
        case Tag::None: Clear(place); break;
        case Tag::False:
        case Tag::True: Assign(place, AssignInteger, tag == Tag::True); break;
        case Tag::Integer: Assign(place, AssignInteger, TakeSigned()); break;
        case Tag::Unsigned: Assign(place, AssignUnsigned, TakeNumber()); break;
        case Tag::Float: Assign(place, AssignReal, TakeReal<float>()); break;
        case Tag::Double: Assign(place, AssignReal, TakeReal<double>()); break;
        case Tag::Text: Assign(place, AssignText, TakeText()); break;
        case Tag::Record: ReadRecord(place, depth); break;
        case Tag::List: ReadList(place, depth); break;
        case Tag::Map: ReadMap(place, depth); break;
        case Tag::Reference: ReadReference(place); break;
        case Tag::Mixed: ReadMixed(place, depth); break;
        // The length of such a value is unknown, so it can't be skipped like one that merely
        // doesn't fit.
        default: throw Damage{ fmt::format("they hold a value of unknown kind {}", static_cast<int>(tag)) };
        }
    }

    template <class Function, class Value>
    static void Assign(Place place, Function assign, Value value)
    {
        // A refusal is ignored on purpose. The value has been taken from the bytes already, so
        // reading goes on behind it.
        if (place.type)
            static_cast<void>(assign(*place.type, place.value, value));
    }

    // Types that have no empty state, such as numbers or texts, keep their value.
    static void Clear(Place place)
    {
        if (!place.type)
            return;
        if (place.type->GetKind() == Type::Kind::Optional)
            place.type->GetOptional().clear(place.value);
        else if (place.type->GetKind() == Type::Kind::Shared)
            place.type->GetShared().set(place.value, nullptr);
        else if (place.type->GetKind() == Type::Kind::Any)
            static_cast<std::any*>(place.value)->reset();
    }

    void ReadRecord(Place place, int depth)
    {
        const SavedType& saved    = TakeType();
        const bool       isRecord = place.type && place.type->GetKind() == Type::Kind::Record;
        // Goes through the saved fields, not those of the class. If a and b were saved and the
        // class now has b and c, the value of a is skipped, b is filled and c keeps what it had.
        for (std::size_t i = 0; i < saved.fields.size(); ++i)
        {
            // A record whose class was renamed still has the old fields.
            const Field* field = !isRecord                  ? nullptr
                                 : place.type == saved.type ? saved.fields[i]
                                                            : place.type->FindField(saved.fieldNames[i]);
            Read(field ? Place{ field->type, field->In(place.value) } : Place{}, depth);
        }
    }

    void ReadList(Place place, int depth)
    {
        const std::size_t count  = TakeCount();
        const ListAccess* list   = place.type && place.type->GetKind() == Type::Kind::List ? &place.type->GetList() : nullptr;
        // Emptied first so that the elements start afresh instead of keeping old contents. If the
        // list can't be resized, its present room counts: with room for 3 and 5 saved values, the
        // last two are skipped.
        const bool        isOpen = list && list->resize(place.value, 0);
        if (isOpen)
        {
            Spend(count * list->element->GetSize());
            list->resize(place.value, count);
        }
        const std::size_t room = list ? list->count(place.value) : 0;
        for (std::size_t i = 0; i < count; ++i)
            Read(i < room ? Place{ list->element, list->at(place.value, i) } : Place{}, depth);
    }

    void ReadMap(Place place, int depth)
    {
        const std::size_t count = TakeCount();
        const MapAccess*  map   = place.type && place.type->GetKind() == Type::Kind::Map ? &place.type->GetMap() : nullptr;
        if (map)
            map->clear(place.value);
        for (std::size_t i = 0; i < count; ++i)
        {
            // The key is read into an object of its own, because it must be complete before insert
            // can find the place for its value.
            const std::shared_ptr<void> key = map ? map->key->Make() : nullptr;
            Read(key ? Place{ map->key, key.get() } : Place{}, depth);
            if (key)
                Spend(map->key->GetSize() + map->value->GetSize());
            Read(key ? Place{ map->value, map->insert(place.value, key.get()) } : Place{}, depth);
        }
    }

    void ReadReference(Place place)
    {
        const std::uint64_t index = TakeNumber();
        if (index >= m_Objects.size())
            throw Damage{ "they refer to an object that they don't have" };
        const SharedObject& object = m_Objects[index];
        // The class is checked because set gets an untyped pointer. An object that doesn't suit
        // leaves the field as it is, whereas an index out of range is damage. The object may still
        // be unfilled here.
        if (place.type && place.type->GetKind() == Type::Kind::Shared && object.value &&
            object.type->GetIsA(*place.type->GetShared().record))
            place.type->GetShared().set(place.value, object.value);
    }

    void ReadMixed(Place place, int depth)
    {
        const Type* type = TakeType().type;
        // A mixed value whose field now has a plain type skips this block, and Read tries to put
        // the inner value straight into that field.
        if (place.type && place.type->GetKind() == Type::Kind::Any)
        {
            std::any&                   any     = *static_cast<std::any*>(place.value);
            const std::shared_ptr<void> initial = type ? type->Make() : nullptr;
            any                                 = initial ? type->MakeAny(initial.get()) : std::any{};
            // Stays empty if the type is lost, so the any ends up empty and the inner value is
            // skipped. Otherwise the value is read directly into the any.
            place                               = {};
            if (any.has_value())
            {
                Spend(type->GetSize());
                place = { type, const_cast<void*>(type->GetInAny(any)) };
            }
        }
        Read(place, depth);
    }

    BytesView                 m_Bytes;  // the unread rest
    std::vector<SavedType>    m_Types;
    std::vector<SharedObject> m_Objects;
    std::size_t               m_Memory = 0;
};

// std::any may contain lists that aren't used by any reflected field.
void DescribeUsualLists()
{
    DescribedType<std::vector<int>>();
    DescribedType<std::vector<float>>();
    DescribedType<std::vector<std::string>>();
    DescribedType<std::vector<std::any>>();
    DescribedType<std::map<std::string, std::any>>();
}
}

std::optional<Bytes> WriteGraph(const Type& type, const void* value)
{
    // Before the writer runs, because WriteMixed looks up types with Type::Find. ReadGraph does
    // the same for ReadTypes.
    DescribeUsualLists();
    return GraphWriter().Run(type, value);
}

std::optional<std::string> FindGraphDamage(BytesView bytes)
{
    // The sizes are checked first: first() and last() need enough bytes, and no checksum is
    // computed over too many.
    if (bytes.size() > LargestBytes)
        return fmt::format("{} are too many", bytes.size());
    if (bytes.size() < Magic.size() + SumSize || AsText(bytes.first(Magic.size())) != Magic)
        return fmt::format("they don't begin with {}", Magic);
    if (!std::ranges::equal(Crypto::Md5(bytes.first(bytes.size() - SumSize)), bytes.last(SumSize)))
        return "their checksum is wrong: they were changed or cut off";
    return std::nullopt;
}

std::optional<std::string> ReadGraph(BytesView bytes, const Type& type, void* value)
{
    DescribeUsualLists();
    // Only Damage becomes a message; other exceptions pass through to the caller.
    try
    {
        GraphReader(bytes).Run(type, value);
        return std::nullopt;
    }
    catch (const Damage& damage)
    {
        return fmt::format("{} bytes are no {}: {}", bytes.size(), type.GetFullName(), damage.text);
    }
}
