#pragma once

#include "engine/Object.h"

#include <any>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <variant>
#include <vector>

class Component;
class Type;
struct Contact;

// The possible arguments of messages and animation events.
using MessageArgument = std::variant<std::monostate, int, float, std::string, const Contact*>;

struct Field
{
    std::string name;
    const Type* type       = nullptr;
    std::size_t offset     = 0;      // in the object
    bool        isOptional = false;  // a handle that scene files need not bind

    void*       In(void* owner) const { return static_cast<std::byte*>(owner) + offset; }
    const void* In(const void* owner) const { return static_cast<const std::byte*>(owner) + offset; }
};

// A method that can be called by name: by timed calls, messages, animation events and scene files.
struct Method
{
    std::string                                       name;
    std::function<void(void* owner, MessageArgument)> call;
    void (Component::*timedCall)() = nullptr;  // a component's method without arguments
};

struct EnumValue
{
    std::string  name;
    std::int64_t value = 0;
};

// Access to values whose size isn't known in advance. Functions that don't apply to a type are null. They are plain function
// pointers, because std::function would make every file compile seconds longer.
struct ListAccess  // std::vector, std::array
{
    const Type* element                           = nullptr;
    std::size_t (*count)(const void* list)        = nullptr;
    void* (*at)(void* list, std::size_t index)    = nullptr;
    bool (*resize)(void* list, std::size_t count) = nullptr;  // false: this list has a fixed length
};

struct MapAccess  // std::map, std::unordered_map
{
    const Type* key                                                                                  = nullptr;
    const Type* value                                                                                = nullptr;
    void (*forEach)(const void* map, const std::function<void(const void* key, const void* value)>&) = nullptr;
    void* (*insert)(void* map, const void* key) = nullptr;  // returns the value for a key, and creates it if necessary
    void (*clear)(void* map)                    = nullptr;
};

struct OptionalAccess  // std::optional
{
    const Type* value                        = nullptr;
    const void* (*get)(const void* optional) = nullptr;  // null when empty
    void* (*fill)(void* optional)            = nullptr;  // creates a default value
    void (*clear)(void* optional)            = nullptr;
};

struct SharedAccess  // std::shared_ptr to a record, which can have several owners, also in a circle
{
    const Type*     record                            = nullptr;  // the declared type; the record itself may have a derived one
    std::type_index index                             = typeid(void);  // the same; also for assets, which aren't reflected
    std::shared_ptr<void> (*get)(const void* pointer) = nullptr;
    const Type* (*dynamicType)(const void* pointer)   = nullptr;        // null for an empty pointer or an unknown type
    void (*set)(void* pointer, std::shared_ptr<void> value) = nullptr;  // `value` must have the record's type
};

struct ReferenceAccess  // a Handle to an object of a scene
{
    bool (*set)(void* handle, Object* object) = nullptr;  // false if the object has another class
    Object* (*get)(const void* handle)        = nullptr;
};

struct ListenersAccess  // Listeners
{
    void (*add)(void* listeners, Object& owner, const Method& method)                       = nullptr;
    void (*replaceOwners)(void* listeners, const std::function<Object*(Object*)>& findCopy) = nullptr;
};

// Describes a C++ type at run time: name, fields, methods and values. Classes, records and enumerations are described beside
// their code: see Reflect.h.
class Type
{
public:
    enum class Kind { Bool, Integer, Real, Text, Enumeration, Record, List, Map, Optional, Shared, Reference, Listeners, Any };

    // The description of T. Classes need REFLECT. The search by type_index returns null for unknown types.
    template <class T>
    static const Type& Of();
    static const Type* Find(std::type_index type);

    // Accepts short and full names: "State" or "Orvel.UI.State". Null if the name is unknown, or if several types have this
    // short name.
    static const Type*              Find(std::string_view name);
    static std::vector<const Type*> FindComponents();  // all components that can be added to objects

    const std::string& GetName() const { return m_Name; }
    const std::string& GetFullName() const { return m_FullName; }
    Kind               GetKind() const { return m_Kind; }
    std::size_t        GetSize() const { return m_Size; }
    bool               GetIsSigned() const { return m_IsSigned; }
    const Type*        GetBase() const { return m_Base; }
    bool               GetIsA(const Type& base) const;

    // Starts with those of the base class.
    std::span<const Field>     GetFields() const { return m_Fields; }
    const Field*               FindField(std::string_view name) const;
    std::span<const Method>    GetMethods() const { return m_Methods; }
    const Method*              FindMethod(std::string_view name) const;
    std::span<const EnumValue> GetEnumValues() const { return m_EnumValues; }

    std::int64_t ReadInteger(const void* value) const;  // Bool, Integer and Enumeration
    void         WriteInteger(void* value, std::int64_t number) const;

    const ListAccess&      GetList() const { return m_List; }
    const MapAccess&       GetMap() const { return m_Map; }
    const OptionalAccess&  GetOptional() const { return m_Optional; }
    const SharedAccess&    GetShared() const { return m_Shared; }
    const ReferenceAccess& GetReference() const { return m_Reference; }
    const ListenersAccess& GetListeners() const { return m_Listeners; }

    // A new value with its defaults; null if the type has no default constructor.
    std::shared_ptr<void> Make() const;
    std::any              MakeAny(const void* value) const { return m_MakeAny ? m_MakeAny(value) : std::any{}; }
    const void*           GetInAny(const std::any& any) const { return m_GetInAny ? m_GetInAny(any) : nullptr; }
    void                  Assign(void* to, const void* from) const;  // does nothing for types that can't be copied

    // For components only: the order of their hooks compared with other classes (lower is earlier), and which hooks they have.
    int  GetHookOrder() const { return m_HookOrder; }
    bool GetHasHook(unsigned hook) const { return (m_Hooks >> hook & 1u) != 0; }

    bool GetIsComponent() const { return m_MakeObject != nullptr; }

    // Creates a component; null for abstract ones and for other types.
    std::unique_ptr<Object> MakeObject() const { return m_MakeObject ? m_MakeObject() : nullptr; }

private:
    template <class T>
    friend class TypeBuilder;
    friend class TypeBuilderBase;
    friend class TypeTable;
    friend struct TypeFill;

    std::string            m_Name;
    std::string            m_FullName;
    Kind                   m_Kind     = Kind::Record;
    std::size_t            m_Size     = 0;
    bool                   m_IsSigned = false;
    bool                   m_IsPlain  = false;  // numbers and enumerations, which start as 0 and are copied as bytes
    const Type*            m_Base     = nullptr;
    std::vector<Field>     m_Fields;
    std::vector<Method>    m_Methods;
    std::vector<EnumValue> m_EnumValues;
    int                    m_HookOrder = 0;
    unsigned               m_Hooks     = 0;

    ListAccess      m_List;
    MapAccess       m_Map;
    OptionalAccess  m_Optional;
    SharedAccess    m_Shared;
    ReferenceAccess m_Reference;
    ListenersAccess m_Listeners;

    std::shared_ptr<void> (*m_Make)()            = nullptr;
    std::any (*m_MakeAny)(const void*)           = nullptr;
    const void* (*m_GetInAny)(const std::any&)   = nullptr;
    void (*m_Assign)(void* to, const void* from) = nullptr;
    std::unique_ptr<Object> (*m_MakeObject)()    = nullptr;
};

const Type& TypeOf(std::type_index type);  // the type must be reflected

template <class T>
const Type& Type::Of()
{
    static const Type& type = TypeOf(typeid(T));
    return type;
}

// "LEFT" for a value with a name, otherwise its number.
std::string                 EnumToText(const Type& type, std::int64_t value);
std::optional<std::int64_t> EnumFromText(const Type& type, std::string_view nameOrNumber);

template <class E>
std::string ToText(E value)
    requires std::is_enum_v<E>
{
    return EnumToText(Type::Of<E>(), static_cast<std::int64_t>(value));
}

// Accepts a name or a number. None for anything else, and for unknown numbers.
template <class E>
std::optional<E> FromText(std::string_view nameOrNumber)
    requires std::is_enum_v<E>
{
    const std::optional<std::int64_t> value = EnumFromText(Type::Of<E>(), nameOrNumber);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
