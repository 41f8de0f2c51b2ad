// The templates of TypeBuilder.h: how C++ types become Types.
#pragma once

namespace reflection
{
template <class T, template <class...> class Template>
inline constexpr bool IsOne = false;
template <template <class...> class Template, class... Arguments>
inline constexpr bool IsOne<Template<Arguments...>, Template> = true;

template <class T>
inline constexpr bool IsArray = false;
template <class T, std::size_t Size>
inline constexpr bool IsArray<std::array<T, Size>> = true;

// Not `char`, and of `long` and `long long` only the one that std::int64_t is.
template <class T>
inline constexpr bool IsFixedWidth =
    std::is_same_v<T, std::int8_t> || std::is_same_v<T, std::uint8_t> || std::is_same_v<T, std::int16_t> ||
    std::is_same_v<T, std::uint16_t> || std::is_same_v<T, std::int32_t> || std::is_same_v<T, std::uint32_t> ||
    std::is_same_v<T, std::int64_t> || std::is_same_v<T, std::uint64_t>;

template <class T>
inline constexpr bool IsKnown =
    std::is_arithmetic_v<T> || std::is_same_v<T, std::string> || std::is_same_v<T, std::any> ||
    reflection::IsOne<T, std::vector> || reflection::IsArray<T> || reflection::IsOne<T, std::map> ||
    reflection::IsOne<T, std::unordered_map> || reflection::IsOne<T, std::optional> || reflection::IsOne<T, std::shared_ptr> ||
    reflection::IsOne<T, Handle> || reflection::IsOne<T, Listeners>;

}

// Writes what a Type knows of one C++ type.
struct TypeFill
{
    // Values of mixed type are saved with these names, so they are the same with every compiler: "map<text,int32>".
    template <class T>
    static std::string MakeName()
    {
        if constexpr (std::is_same_v<T, bool>)
            return "bool";
        else if constexpr (std::is_integral_v<T>)
            return (reflection::IsFixedWidth<T> ? "" : "native ") + std::string(std::is_signed_v<T> ? "int" : "uint") +
                   std::to_string(8 * sizeof(T));
        else if constexpr (std::is_floating_point_v<T>)
            return "real" + std::to_string(8 * sizeof(T));
        else if constexpr (std::is_same_v<T, std::string>)
            return "text";
        else if constexpr (std::is_same_v<T, std::any>)
            return "any";
        else if constexpr (reflection::IsArray<T>)
            return "array<" + MakeName<typename T::value_type>() + ',' + std::to_string(std::tuple_size_v<T>) + '>';
        else if constexpr (reflection::IsOne<T, std::vector>)
            return "list<" + MakeName<typename T::value_type>() + '>';
        else if constexpr (reflection::IsOne<T, std::map>)
            return "map<" + MakeName<typename T::key_type>() + ',' + MakeName<typename T::mapped_type>() + '>';
        else if constexpr (reflection::IsOne<T, std::unordered_map>)
            return "hash<" + MakeName<typename T::key_type>() + ',' + MakeName<typename T::mapped_type>() + '>';
        else if constexpr (reflection::IsOne<T, std::optional>)
            return "optional<" + MakeName<typename T::value_type>() + '>';
        else if constexpr (reflection::IsOne<T, std::shared_ptr>)
            return "shared<" + MakeName<typename T::element_type>() + '>';
        else
            return TypeTable::Get().Reserve(typeid(T)).GetFullName();
    }

    template <class T>
    static void FillValue(Type& type)
    {
        type.m_Size    = sizeof(T);
        type.m_IsPlain = std::is_arithmetic_v<T> || std::is_enum_v<T>;
        if constexpr (std::is_class_v<T> && std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
            type.m_Make = [] { return std::static_pointer_cast<void>(std::make_shared<T>()); };
        if constexpr (std::is_copy_constructible_v<T> && !std::is_same_v<T, std::any>)
        {
            type.m_MakeAny  = [](const void* value) { return std::any(*static_cast<const T*>(value)); };
            type.m_GetInAny = [](const std::any& any) { return static_cast<const void*>(std::any_cast<T>(&any)); };
        }
        if constexpr (std::is_class_v<T> && std::is_copy_assignable_v<T>)
            type.m_Assign = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    }

    template <class T>
    static void FillList(Type& type)
    {
        using Element       = typename T::value_type;
        type.m_Kind         = Type::Kind::List;
        type.m_List.element = &Resolve<Element>();
        type.m_List.count   = [](const void* list) { return static_cast<const T*>(list)->size(); };
        type.m_List.at      = [](void* list, std::size_t index) -> void* { return &(*static_cast<T*>(list))[index]; };
        type.m_List.resize  = [](void* list, std::size_t count) {
            if constexpr (reflection::IsArray<T>)
                return count == static_cast<T*>(list)->size();
            else
                return static_cast<T*>(list)->resize(count), true;
        };
    }

    template <class T>
    static void FillMap(Type& type)
    {
        type.m_Kind        = Type::Kind::Map;
        type.m_Map.key     = &Resolve<typename T::key_type>();
        type.m_Map.value   = &Resolve<typename T::mapped_type>();
        type.m_Map.forEach = [](const void* map, const std::function<void(const void*, const void*)>& visit) {
            for (const auto& [key, value] : *static_cast<const T*>(map))
                visit(&key, &value);
        };
        type.m_Map.insert = [](void* map, const void* key) -> void* {
            return &(*static_cast<T*>(map))[*static_cast<const typename T::key_type*>(key)];
        };
        type.m_Map.clear = [](void* map) { static_cast<T*>(map)->clear(); };
    }

    template <class T>
    static void FillOptional(Type& type)
    {
        type.m_Kind           = Type::Kind::Optional;
        type.m_Optional.value = &Resolve<typename T::value_type>();
        type.m_Optional.get   = [](const void* value) -> const void* {
            const T& optional = *static_cast<const T*>(value);
            return optional ? &*optional : nullptr;
        };
        type.m_Optional.fill  = [](void* value) -> void* { return &static_cast<T*>(value)->emplace(); };
        type.m_Optional.clear = [](void* value) { static_cast<T*>(value)->reset(); };
    }

    template <class T>
    static void FillShared(Type& type)
    {
        using Record         = typename T::element_type;
        type.m_Kind          = Type::Kind::Shared;
        type.m_Shared.record = &Resolve<Record>();
        type.m_Shared.index  = typeid(Record);
        type.m_Shared.get    = [](const void* pointer) {
            return std::const_pointer_cast<void>(std::static_pointer_cast<const void>(*static_cast<const T*>(pointer)));
        };
        type.m_Shared.dynamicType = [](const void* pointer) -> const Type* {
            const T& shared = *static_cast<const T*>(pointer);
            if (!shared)
                return nullptr;
            const Record& record = *shared;
            return Type::Find(std::type_index(typeid(record)));
        };
        type.m_Shared.set = [](void* pointer, std::shared_ptr<void> value) {
            *static_cast<T*>(pointer) = std::static_pointer_cast<Record>(std::move(value));
        };
    }

    template <class T>
    static void FillHandle(Type& type)
    {
        using Target         = std::remove_pointer_t<decltype(std::declval<T>().Get())>;
        type.m_Kind          = Type::Kind::Reference;
        type.m_Reference.set = [](void* handle, Object* object) {
            Target* target           = dynamic_cast<Target*>(object);
            *static_cast<T*>(handle) = T(target);
            return target != nullptr || object == nullptr;
        };
        type.m_Reference.get = [](const void* handle) -> Object* {
            return dynamic_cast<Object*>(static_cast<const T*>(handle)->Get());
        };
    }

    template <class T>
    static void FillListeners(Type& type)
    {
        type.m_Kind          = Type::Kind::Listeners;
        type.m_Listeners.add = [](void* listeners, Object& owner, const ::Method& method) {
            static_cast<T*>(listeners)->AddMethod(owner, method);
        };
        type.m_Listeners.replaceOwners = [](void* listeners, const std::function<Object*(Object*)>& findCopy) {
            static_cast<T*>(listeners)->ReplaceOwners(findCopy);
        };
    }

    // Built-in and container types describe themselves when a field first names them.
    template <class T>
    static void FillKnown(Type& type)
    {
        FillValue<T>(type);
        type.m_FullName = MakeName<T>();
        if constexpr (std::is_same_v<T, bool>)
            type.m_Kind = Type::Kind::Bool;
        else if constexpr (std::is_integral_v<T>)
        {
            type.m_Kind     = Type::Kind::Integer;
            type.m_IsSigned = std::is_signed_v<T>;
        }
        else if constexpr (std::is_floating_point_v<T>)
            type.m_Kind = Type::Kind::Real;
        else if constexpr (std::is_same_v<T, std::string>)
            type.m_Kind = Type::Kind::Text;
        else if constexpr (std::is_same_v<T, std::any>)
            type.m_Kind = Type::Kind::Any;
        else if constexpr (reflection::IsOne<T, std::vector> || reflection::IsArray<T>)
            FillList<T>(type);
        else if constexpr (reflection::IsOne<T, std::map> || reflection::IsOne<T, std::unordered_map>)
            FillMap<T>(type);
        else if constexpr (reflection::IsOne<T, std::optional>)
            FillOptional<T>(type);
        else if constexpr (reflection::IsOne<T, std::shared_ptr>)
            FillShared<T>(type);
        else if constexpr (reflection::IsOne<T, Handle>)
            FillHandle<T>(type);
        else if constexpr (reflection::IsOne<T, Listeners>)
            FillListeners<T>(type);
    }

    template <class T>
    static const Type& Resolve()
    {
        if constexpr (reflection::IsKnown<T>)
            return TypeTable::Get().Reserve(typeid(T), &FillKnown<T>);
        else
            return TypeTable::Get().Reserve(typeid(T));
    }

    // What a control tells its listeners, as far as a message can carry it.
    template <class... Arguments>
    static MessageArgument MakeArgument(const Arguments&... arguments)
    {
        MessageArgument made;
        if constexpr (sizeof...(Arguments) == 1)
        {
            const auto take = [&made]<class A>(const A& argument) {
                if constexpr (std::is_enum_v<A> || std::is_integral_v<A>)
                    made = static_cast<int>(argument);
                else if constexpr (std::is_constructible_v<MessageArgument, A>)
                    made = argument;
            };
            take(arguments...);
        }
        return made;
    }

    template <class Argument>
    static std::remove_cvref_t<Argument> TakeArgument(const MessageArgument& argument)
    {
        using Wanted = std::remove_cvref_t<Argument>;
        if constexpr (std::is_enum_v<Wanted> || std::is_same_v<Wanted, bool>)
            return static_cast<Wanted>(std::get<int>(argument));
        else if constexpr (std::is_same_v<Wanted, float>)
            return std::holds_alternative<int>(argument) ? static_cast<float>(std::get<int>(argument))
                                                         : std::get<float>(argument);
        else
            return std::get<Wanted>(argument);
    }
};

// What nearly every file describes is compiled once, in Type.cpp.
#define REFLECTION_COMMON_TYPES(X)                                                                                             \
    X(bool) X(int) X(float) X(std::string) X(std::vector<int>) X(std::vector<float>) X(std::vector<std::string>)
#define REFLECTION_COMPILED_ELSEWHERE(T) extern template void TypeFill::FillKnown<T>(Type&);
REFLECTION_COMMON_TYPES(REFLECTION_COMPILED_ELSEWHERE)
#undef REFLECTION_COMPILED_ELSEWHERE

template <class T>
const Type& DescribedType()
{
    static const Type& type = (TypeFill::Resolve<T>(), TypeOf(typeid(T)));
    return type;
}

template <class T>
void TypeBuilder<T>::Build(Type& type)
{
    TypeBuilder builder(type);
    if constexpr (std::is_enum_v<T>)
    {
        TypeFill::FillValue<T>(type);
        type.m_Kind     = Type::Kind::Enumeration;
        type.m_IsSigned = std::is_signed_v<std::underlying_type_t<T>>;
    }
    else if constexpr (std::is_base_of_v<Component, T>)
    {
        type.m_Kind  = Type::Kind::Record;
        type.m_Size  = sizeof(T);
        type.m_Hooks = FindHooks();
        if constexpr (!std::is_abstract_v<T>)
            type.m_MakeObject = []() -> std::unique_ptr<Object> { return std::unique_ptr<Object>(new T()); };
    }
    else
    {
        TypeFill::FillValue<T>(type);
        type.m_Kind = Type::Kind::Record;
    }
    builder.Describe();
}

// In the order of Hook.
template <class T>
unsigned TypeBuilder<T>::FindHooks()
{
    const auto isOverridden = []<class Own, class Default>(Own, Default) { return !std::is_same_v<Own, Default>; };
    const bool hooks[]      = {
             isOverridden(&T::OnCreate, &Component::OnCreate),   isOverridden(&T::OnEnable, &Component::OnEnable),
             isOverridden(&T::OnStart, &Component::OnStart),     isOverridden(&T::OnStep, &Component::OnStep),
             isOverridden(&T::OnFrame, &Component::OnFrame),     isOverridden(&T::OnLateFrame, &Component::OnLateFrame),
             isOverridden(&T::OnDisable, &Component::OnDisable), isOverridden(&T::OnDestroy, &Component::OnDestroy),
    };
    unsigned mask = 0;
    for (unsigned i = 0; i < std::size(hooks); ++i)
        mask |= unsigned{ hooks[i] } << i;
    return mask;
}

template <class T>
template <class B>
void TypeBuilder<T>::Base()
{
    static_assert(std::is_base_of_v<B, T>);
    // Fields and methods of the base are reached through the same address.
    alignas(T) [[maybe_unused]] static std::byte place[sizeof(T)];
    assert(static_cast<const void*>(static_cast<const B*>(reinterpret_cast<const T*>(place))) == place);
    TypeTable::Get().DescribeNow(typeid(B));
    const Type& base = TypeTable::Get().Reserve(typeid(B));
    m_Type.m_Base    = &base;
    m_Type.m_Fields.insert(m_Type.m_Fields.begin(), base.m_Fields.begin(), base.m_Fields.end());
    m_Type.m_Methods.insert(m_Type.m_Methods.begin(), base.m_Methods.begin(), base.m_Methods.end());
}

template <class T>
template <class M, class Owner>
void TypeBuilder<T>::Field(std::string_view name, M Owner::*member)
{
    static_assert(std::is_base_of_v<Owner, T>);
    // Where a member lies is the same in every object; no object is made or read to find out.
    alignas(T) static std::byte place[sizeof(T)];
    const T* const              object = reinterpret_cast<const T*>(place);
    const std::size_t offset = static_cast<std::size_t>(reinterpret_cast<const std::byte*>(&(object->*member)) - place);
    AddField(name, TypeFill::Resolve<M>(), offset);
}

template <class T>
template <class Owner, class... Arguments>
void TypeBuilder<T>::Method(std::string_view name, void (Owner::*method)(Arguments...))
{
    static_assert(std::is_base_of_v<Owner, T>);
    static_assert(sizeof...(Arguments) <= 1, "a message carries one argument at most");
    m_Type.m_Methods.push_back({ std::string(name), [method](void* owner, [[maybe_unused]] MessageArgument argument) {
                                    (static_cast<T*>(owner)->*method)(TypeFill::TakeArgument<Arguments>(argument)...);
                                } });
    if constexpr (sizeof...(Arguments) == 0 && std::is_base_of_v<Component, Owner>)
        m_Type.m_Methods.back().timedCall = static_cast<void (Component::*)()>(method);
}

template <class T>
void TypeBuilder<T>::Values(std::string_view names, std::initializer_list<T> values)
{
    std::vector<std::int64_t> numbers;
    for (const T value : values)
        numbers.push_back(static_cast<std::int64_t>(value));
    AddValues(names, numbers);
}

template <class... Arguments>
void Listeners<Arguments...>::AddMethod(Object& owner, const Method& method)
{
    Entry entry;
    entry.owner  = dynamic_cast<void*>(&owner);
    entry.id     = owner.GetId();
    entry.object = &owner;
    entry.call   = [call = method.call](void* target, Arguments... arguments) {
        call(target, TypeFill::MakeArgument(arguments...));
    };
    m_Entries.push_back(std::move(entry));
}

template <class... Arguments>
void Listeners<Arguments...>::ReplaceOwners(const std::function<Object*(Object*)>& findCopy)
{
    for (Entry& entry : m_Entries)
    {
        Object* copy = entry.object ? findCopy(entry.object) : nullptr;
        if (!copy)
            continue;

        // The method may belong to a base that doesn't start where the whole object does.
        const std::ptrdiff_t offset =
            static_cast<std::byte*>(entry.owner) - static_cast<std::byte*>(dynamic_cast<void*>(entry.object));
        entry.owner  = static_cast<std::byte*>(dynamic_cast<void*>(copy)) + offset;
        entry.id     = copy->GetId();
        entry.object = copy;
    }
}
