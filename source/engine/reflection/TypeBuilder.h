#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/Component.h"

#include <array>
#include <initializer_list>
#include <map>
#include <mutex>
#include <unordered_map>

// Stores all types. They are allocated before they are described, so that they can refer to each other in circles. Thread-safe,
// because files are read on several threads; a type never changes after it was returned.
class TypeTable
{
public:
    using Describe = void (*)(Type& type);

    static TypeTable& Get();

    // Adds a class, record or enumeration. REFLECT's description runs when types are first used.
    bool Enlist(std::type_index index, std::string_view name, Describe describe);

    // The object for a type, which may not be described yet. `fill` describes built-in types and containers.
    Type& Reserve(std::type_index index, Describe fill = nullptr);
    void  DescribeNow(std::type_index index);

    const Type*              Find(std::type_index index);
    const Type*              Find(std::string_view name);
    std::vector<const Type*> FindAll(const std::function<bool(const Type& type)>& isWanted);  // by name

private:
    struct Entry
    {
        Type     type;
        Describe describe    = nullptr;
        bool     isDescribed = false;
    };

    void DescribeAll();

    std::recursive_mutex                                        m_Mutex;
    std::unordered_map<std::type_index, std::unique_ptr<Entry>> m_Entries;
    std::unordered_map<std::string, const Type*>                m_ByName;  // null: several types have this short name
    std::vector<std::type_index>                                m_Pending;
};

// The parts that don't need to be templates.
class TypeBuilderBase
{
protected:
    explicit TypeBuilderBase(Type& type)
        : m_Type(type)
    {}

    void AddField(std::string_view name, const Type& type, std::size_t offset);
    void AddValues(std::string_view names, std::span<const std::int64_t> values);

    Type& m_Type;
};

// Fills in a Type. The functions can be called in the body of REFLECT.
template <class T>
class TypeBuilder : TypeBuilderBase
{
public:
    using Self = T;

    static bool Enlist(std::string_view name) { return TypeTable::Get().Enlist(typeid(T), name, &Build); }
    static void Build(Type& type);

private:
    using TypeBuilderBase::TypeBuilderBase;

    void Describe();  // written by REFLECT

    static unsigned FindHooks();

    template <class B>
    void Base();

    template <class M, class Owner>
    void Field(std::string_view name, M Owner::* member);

    template <class M, class Owner>
    void OptionalField(std::string_view name, M Owner::* member)
    {
        Field(name, member);
        m_Type.m_Fields.back().isOptional = true;
    }

    template <class Owner, class... Arguments>
    void Method(std::string_view name, void (Owner::*method)(Arguments...));

    void Value(std::string_view name, T value)
    {
        m_Type.m_EnumValues.push_back({ std::string(name), static_cast<std::int64_t>(value) });
    }
    void Values(std::string_view names, std::initializer_list<T> values);

    // Lower numbers run first; the default is 0.
    void HookOrder(int order) { m_Type.m_HookOrder = order; }
};

// Like Type::Of, but also works for containers that no reflected field uses: std::vector<Row>.
template <class T>
const Type& DescribedType();

#include "engine/reflection/TypeBuilder.inl"
