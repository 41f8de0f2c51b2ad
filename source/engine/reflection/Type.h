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

// What a message or an animation event can carry.
using MessageArgument = std::variant<std::monostate, int, float, std::string, const Contact*>;

struct Field
{
    std::string name;
    const Type* type       = nullptr;
    std::size_t offset     = 0;      // from the start of the object that has it
    bool        isOptional = false;  // a handle that scene files need not bind

    void*       In(void* owner) const { return static_cast<std::byte*>(owner) + offset; }
    const void* In(const void* owner) const { return static_cast<const std::byte*>(owner) + offset; }
};

// A method that can be called by its name: by timed calls, messages, animation events and scene files.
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

// How to reach inside values whose size is not known beforehand. What does not apply to a type's kind is empty.
// These are plain functions: every reflected type brings its own, and std::function would make each file compile for
// seconds longer.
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
    void* (*insert)(void* map, const void* key) = nullptr;  // the value under a key, made when missing
    void (*clear)(void* map)                    = nullptr;
};

struct OptionalAccess  // std::optional
{
    const Type* value                        = nullptr;
    const void* (*get)(const void* optional) = nullptr;  // null when empty
    void* (*fill)(void* optional)            = nullptr;  // makes an initial value
    void (*clear)(void* optional)            = nullptr;
};

struct SharedAccess  // std::shared_ptr to a record; several owners may share one, also in a circle
{
    const Type*     record = nullptr;       // what it is declared to point to; the record itself may be of a derived type
    std::type_index index  = typeid(void);  // the same, also for assets, which nobody describes
    std::shared_ptr<void> (*get)(const void* pointer)       = nullptr;
    const Type* (*dynamicType)(const void* pointer)         = nullptr;  // null for none or unregistered
    void (*set)(void* pointer, std::shared_ptr<void> value) = nullptr;  // the value must be of the record's type
};

struct ReferenceAccess  // Handle to something in a scene
{
    bool (*set)(void* handle, Object* object) = nullptr;  // false: the object is of another class
    Object* (*get)(const void* handle)        = nullptr;
};

struct ListenersAccess  // Listeners
{
    void (*add)(void* listeners, Object& owner, const Method& method)                       = nullptr;
    void (*replaceOwners)(void* listeners, const std::function<Object*(Object*)>& findCopy) = nullptr;
};

// What the program knows of a C++ type while it runs: its name, fields, methods and values.
// Classes, records and enumerations are reflected once, beside their code: see Reflect.h.
class Type
{
public:
    enum class Kind { Bool, Integer, Real, Text, Enumeration, Record, List, Map, Optional, Shared, Reference, Listeners, Any };

    // The type of a C++ type. Describe it with REFLECT if it is a class of ours; the search by type_index answers
    // none for what nobody reflected.
    template <class T>
    static const Type& Of();
    static const Type* Find(std::type_index type);

    // Short or full name: "State" or "Orvel.UI.State". None if it is unknown, or if a short name has two meanings.
    static const Type*              Find(std::string_view name);
    static std::vector<const Type*> FindDerived(const Type& base);
    static std::vector<const Type*> FindComponents();  // all that an object can be given

    const std::string& GetName() const { return m_Name; }
    const std::string& GetFullName() const { return m_FullName; }
    Kind               GetKind() const { return m_Kind; }
    std::size_t        GetSize() const { return m_Size; }
    bool               GetIsSigned() const { return m_IsSigned; }
    const Type*        GetBase() const { return m_Base; }
    bool               GetIsA(const Type& base) const;

    // The base's come first.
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

    // A new initial value; empty for a type that can't be made without arguments.
    std::shared_ptr<void> Make() const;
    std::any              MakeAny(const void* value) const { return m_MakeAny ? m_MakeAny(value) : std::any{}; }
    const void*           GetInAny(const std::any& any) const { return m_GetInAny ? m_GetInAny(any) : nullptr; }
    void                  Assign(void* to, const void* from) const;  // does nothing for what can't be copied

    // Components only: where their hooks stand among other classes' (lower runs earlier), and which they have.
    int  GetHookOrder() const { return m_HookOrder; }
    bool GetHasHook(unsigned hook) const { return (m_Hooks >> hook & 1u) != 0; }

    bool GetIsComponent() const { return m_MakeObject != nullptr; }

    // New component objects; null for abstract ones and for what is no component.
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
    bool                   m_IsPlain  = false;  // numbers and enumerations: made as 0 and copied as bytes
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

const Type& TypeOf(std::type_index type);  // asserts that somebody reflected it

template <class T>
const Type& Type::Of()
{
    static const Type& type = TypeOf(typeid(T));
    return type;
}

// "LEFT" for a named value, its number for an unnamed one.
std::string                 EnumToText(const Type& type, std::int64_t value);
std::optional<std::int64_t> EnumFromText(const Type& type, std::string_view nameOrNumber);

template <class E>
std::string ToText(E value)
    requires std::is_enum_v<E>
{
    return EnumToText(Type::Of<E>(), static_cast<std::int64_t>(value));
}

// A name or a number. None for anything else, and for a number that no value has.
template <class E>
std::optional<E> FromText(std::string_view nameOrNumber)
    requires std::is_enum_v<E>
{
    const std::optional<std::int64_t> value = EnumFromText(Type::Of<E>(), nameOrNumber);
    return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
