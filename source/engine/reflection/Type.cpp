/*
 * Keeps the descriptions of C++ types and answers questions about them by type_index or by name.
 * Enlist only reserves an entry and queues its description. The first search runs whatever is
 * queued, under the table's lock, and a description may reserve and queue more types while it
 * runs. Entries live on the heap and aren't moved, so types can point at each other before they
 * are described. The rest works on raw memory with the size, sign and kind that a description
 * holds.
 */
#include "engine/reflection/TypeBuilder.h"

#include "engine/Log.h"
#include "engine/Words.h"

namespace
{
// Files and other devices know "Orvel::UI::State" as "Orvel.UI.State".
std::string ToFullName(std::string_view cppName)
{
    // The search goes on from the place of the new dot, so "A::B::C" becomes "A.B.C" in one pass.
    std::string name(cppName);
    for (std::size_t at = name.find("::"); at != std::string::npos; at = name.find("::", at))
        name.replace(at, 2, ".");
    return name;
}

template <class Integer>
std::int64_t Read(const void* value)
{
    // The cast widens by value: a std::int8_t with the byte 0xFF becomes -1, a std::uint8_t with
    // the same byte 255.
    return static_cast<std::int64_t>(*static_cast<const Integer*>(value));
}

template <class Integer>
void Write(void* value, std::int64_t number)
{
    *static_cast<Integer*>(value) = static_cast<Integer>(number);
}
}

#define REFLECTION_COMPILED_HERE(T) template void TypeFill::FillKnown<T>(Type&);
REFLECTION_COMMON_TYPES(REFLECTION_COMPILED_HERE)
#undef REFLECTION_COMPILED_HERE

void TypeBuilderBase::AddField(std::string_view name, const Type& type, std::size_t offset)
{
    // Only the address of the field's type is kept, so that type needn't be described yet.
    m_Type.m_Fields.push_back({ std::string(name), &type, offset });
}

void TypeBuilderBase::AddValues(std::string_view names, std::span<const std::int64_t> values)
{
    // Pairs names and values by position, so both must have the same order. For "Bowled, Caught"
    // the first round cuts off "Bowled" and leaves " Caught"; the second finds no comma, takes the
    // rest and leaves nothing.
    for (const std::int64_t value : values)
    {
        const std::size_t comma = names.find(',');
        std::string_view  name  = names.substr(0, comma);
        // Without the minimum, an empty name would give npos here, and remove_prefix must not go
        // beyond the end.
        name.remove_prefix(std::min(name.find_first_not_of(" \n"), name.size()));
        m_Type.m_EnumValues.push_back({ std::string(name), value });
        names.remove_prefix(comma == std::string_view::npos ? names.size() : comma + 1);
    }
}

TypeTable& TypeTable::Get()
{
    // Created by the first call. REFLECT calls this while static variables are initialised, and
    // their order across .cpp files isn't fixed.
    static TypeTable table;
    return table;
}

bool TypeTable::Enlist(std::type_index index, std::string_view name, Describe describe)
{
    Type& type      = Reserve(index, describe);
    type.m_FullName = ToFullName(name);
    // For a name without a dot, rfind gives npos, and npos + 1 is 0: the short name is then the
    // full name. DescribeNow relies on this to recognise classes outside of namespaces.
    type.m_Name     = type.m_FullName.substr(type.m_FullName.rfind('.') + 1);
    return true;
}

Type& TypeTable::Reserve(std::type_index index, Describe fill)
{
    // The mutex must be recursive: descriptions run while Find or FindAll holds it, and reserve
    // other types on the same thread.
    const std::lock_guard   lock(m_Mutex);
    std::unique_ptr<Entry>& entry = m_Entries[index];
    if (!entry)
        entry = std::make_unique<Entry>();
    // The first description wins, and a type is queued once at most. An entry that was reserved
    // without one can still get it later.
    if (fill && !entry->describe)
    {
        entry->describe = fill;
        m_Pending.push_back(index);
    }
    return entry->type;
}

void TypeTable::DescribeNow(std::type_index index)
{
    Reserve(index);
    // The reference stays valid if the description adds types and the map grows, because the map
    // holds only pointers to entries.
    Entry& entry = *m_Entries[index];
    if (entry.isDescribed || !entry.describe)
        return;

    // Set before the description runs, so that a type that leads back to itself ends at the check
    // above instead of recursing without end.
    entry.isDescribed = true;
    entry.describe(entry.type);
    if (entry.type.m_FullName.empty())
        return;

    // The full name overwrites what is there, including a short name that a class in a namespace
    // had taken. Below, "A.State" first gets "State" too; when "B.State" follows, "State" becomes
    // null, and stays null for a third one.
    m_ByName[entry.type.m_FullName] = &entry.type;
    if (!entry.type.m_Name.empty() && entry.type.m_Name != entry.type.m_FullName)
    {
        const auto [place, isNew] = m_ByName.try_emplace(entry.type.m_Name, &entry.type);
        // A class outside of namespaces can always be found by its short name; two in namespaces with the same short name only
        // by their full names.
        if (!isNew && place->second && place->second->m_Name != place->second->m_FullName)
            place->second = nullptr;
    }
}

void TypeTable::DescribeAll()
{
    // Descriptions can add to m_Pending, so this takes one index at a time until none is left. The
    // index is copied and removed before its description runs, as an iterator or reference into
    // the vector might not survive that.
    while (!m_Pending.empty())
    {
        const std::type_index index = m_Pending.back();
        m_Pending.pop_back();
        DescribeNow(index);
    }
}

const Type* TypeTable::Find(std::type_index index)
{
    const std::lock_guard lock(m_Mutex);
    DescribeAll();
    const auto found = m_Entries.find(index);
    // An entry alone isn't enough: it may only have been reserved because another type refers to
    // it.
    return found != m_Entries.end() && found->second->isDescribed ? &found->second->type : nullptr;
}

const Type* TypeTable::Find(std::string_view name)
{
    const std::lock_guard lock(m_Mutex);
    DescribeAll();
    const auto found = m_ByName.find(std::string(name));
    // A short name shared by several types is stored as null, so it looks the same to the caller
    // as an unknown name.
    return found != m_ByName.end() ? found->second : nullptr;
}

std::vector<const Type*> TypeTable::FindAll(const std::function<bool(const Type& type)>& isWanted)
{
    const std::lock_guard lock(m_Mutex);
    DescribeAll();
    std::vector<const Type*> found;
    for (const auto& [index, entry] : m_Entries)
        if (isWanted(entry->type))
            found.push_back(&entry->type);
    // The order of an unordered_map isn't defined; sorting by full name gives the same list for
    // the same types.
    std::ranges::sort(found, {}, &Type::GetFullName);
    return found;
}

const Type* Type::Find(std::type_index type)
{
    return TypeTable::Get().Find(type);
}

const Type* Type::Find(std::string_view name)
{
    return TypeTable::Get().Find(name);
}

std::vector<const Type*> Type::FindComponents()
{
    return TypeTable::Get().FindAll([](const Type& type) { return type.GetIsComponent(); });
}

const Type& TypeOf(std::type_index index)
{
    const Type* type = Type::Find(index);
    if (!type)
        Log::Error(std::string("No REFLECT describes the type ") + index.name() + ". The program can't go on.");
    assert(type);
    return *type;
}

std::shared_ptr<void> Type::Make() const
{
    // One zeroed block with the strictest basic alignment serves for any number or enumeration, so
    // plain types need no function of their own.
    if (m_IsPlain)
        return std::make_shared<std::array<std::max_align_t, 1>>();
    return m_Make ? m_Make() : nullptr;
}

void Type::Assign(void* to, const void* from) const
{
    if (m_IsPlain)
        std::memcpy(to, from, m_Size);
    else if (m_Assign)
        m_Assign(to, from);
}

bool Type::GetIsA(const Type& base) const
{
    // Counts a type as its own base. Comparing addresses is enough, since the table has a single
    // entry for each type.
    for (const Type* type = this; type; type = type->m_Base)
        if (type == &base)
            return true;
    return false;
}

const Field* Type::FindField(std::string_view name) const
{
    // Finds the first match, and fields of the base class come first: if a derived class repeats a
    // field name, the base's field is found. FindMethod searches from the other end.
    const auto found = std::ranges::find(m_Fields, name, &Field::name);
    return found != m_Fields.end() ? &*found : nullptr;
}

const Method* Type::FindMethod(std::string_view name) const
{
    // The method of a derived class comes after the one that it replaces.
    const auto found =
        std::find_if(m_Methods.rbegin(), m_Methods.rend(), [name](const Method& method) { return method.name == name; });
    return found != m_Methods.rend() ? &*found : nullptr;
}

std::int64_t Type::ReadInteger(const void* value) const
{
    switch (m_Size)
    {
    case 1: return m_IsSigned ? Read<std::int8_t>(value) : Read<std::uint8_t>(value);
    case 2: return m_IsSigned ? Read<std::int16_t>(value) : Read<std::uint16_t>(value);
    case 4: return m_IsSigned ? Read<std::int32_t>(value) : Read<std::uint32_t>(value);
    // An unsigned 64-bit value above the maximum of std::int64_t arrives as a negative number;
    // WriteInteger turns it back into the same bits.
    default: return Read<std::int64_t>(value);
    }
}

void Type::WriteInteger(void* value, std::int64_t number) const
{
    // Unsigned types do for signed values too, as the low bits are the same: -1 in two bytes is
    // 0xFFFF, which ReadInteger reads as -1 again. Numbers that don't fit lose their upper bits
    // without notice.
    switch (m_Size)
    {
    // A bool must be stored as 0 or 1. Without the comparison, 256 would be cut to 0 and read as
    // false.
    case 1: return Write<std::uint8_t>(value, m_Kind == Kind::Bool ? number != 0 : number);
    case 2: return Write<std::uint16_t>(value, number);
    case 4: return Write<std::uint32_t>(value, number);
    default: return Write<std::uint64_t>(value, number);
    }
}

std::string EnumToText(const Type& type, std::int64_t value)
{
    // If several names share a value, the one listed first is returned.
    const auto found = std::ranges::find(type.GetEnumValues(), value, &EnumValue::value);
    return found != type.GetEnumValues().end() ? found->name : std::to_string(value);
}

std::optional<std::int64_t> EnumFromText(const Type& type, std::string_view text)
{
    const auto byName = std::ranges::find(type.GetEnumValues(), text, &EnumValue::name);
    if (byName != type.GetEnumValues().end())
        return byName->value;

    // Names were compared exactly, including case. A number counts only if a listed value has it:
    // with 0, 1 and 2, "2" is accepted and "7" isn't.
    const std::optional<std::int64_t> number = ReadNumber<std::int64_t>(text);
    if (!number)
        return std::nullopt;
    const auto byValue = std::ranges::find(type.GetEnumValues(), *number, &EnumValue::value);
    return byValue != type.GetEnumValues().end() ? number : std::nullopt;
}
