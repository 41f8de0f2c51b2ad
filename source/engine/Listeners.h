#pragma once

#include "engine/Object.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <vector>

struct Method;

// Who wants to hear of something, in the order of asking. A listener is an object and one of its methods, so it can be
// found again and taken off. A call goes to those who listened when it began; an exception ends it and reaches the caller.
template <class... Arguments>
class Listeners
{
public:
    template <class Owner, class Base>
    void Add(Owner* owner, void (Base::*method)(Arguments...))
    {
        m_Entries.push_back(MakeEntry(owner, method));
    }

    // Unless it listens already.
    template <class Owner, class Base>
    void AddOnce(Owner* owner, void (Base::*method)(Arguments...))
    {
        Entry entry = MakeEntry(owner, method);
        if (std::ranges::find(m_Entries, entry) == m_Entries.end())
            m_Entries.push_back(std::move(entry));
    }

    // For an owner without a fitting method. Only RemoveAll finds it again.
    void Add(void* owner, std::function<void(Arguments...)> function) { AddFunction(owner, {}, std::move(function)); }

    // As above; silent once the object is destroyed.
    void Add(Object& owner, std::function<void(Arguments...)> function)
    {
        AddFunction(&owner, owner.GetId(), std::move(function));
    }

    // Takes off the one added last, if the same was added more than once.
    template <class Owner, class Base>
    void Remove(Owner* owner, void (Base::*method)(Arguments...))
    {
        const Entry wanted = MakeEntry(owner, method);
        for (std::size_t i = m_Entries.size(); i-- > 0;)
            if (m_Entries[i] == wanted)
            {
                m_Entries.erase(m_Entries.begin() + static_cast<std::ptrdiff_t>(i));
                return;
            }
    }

    void RemoveAll(const void* owner)
    {
        std::erase_if(m_Entries, [owner](const Entry& entry) { return entry.owner == owner; });
    }

    void Clear() { m_Entries.clear(); }
    bool GetIsEmpty() const { return m_Entries.empty(); }

    void Call(Arguments... arguments)
    {
        std::erase_if(m_Entries, [](const Entry& entry) { return entry.GetIsOwnerDestroyed(); });
        const std::vector<Entry> snapshot = m_Entries;
        for (const Entry& entry : snapshot)
            if (!entry.GetIsOwnerDestroyed())
                entry.call(entry.owner, arguments...);
    }

    // A method that a scene file names. Defined where types are reflected, in reflection/TypeBuilder.inl.
    void AddMethod(Object& owner, const Method& method);

    // Copied objects listen in place of their originals.
    void ReplaceOwners(const std::function<Object*(Object*)>& findCopy);

private:
    // Large enough for a pointer to a member function.
    using MethodBytes = std::array<std::byte, 2 * sizeof(void*)>;

    struct Entry
    {
        void*                                          owner = nullptr;
        ObjectId                                       id;  // none for an owner that no scene owns
        MethodBytes                                    method{};
        std::function<void(void* owner, Arguments...)> call;
        Object*                                        object = nullptr;  // the owner, as what scenes own

        bool GetIsOwnerDestroyed() const { return id != ObjectId{} && !id.GetIsAlive(); }
        // By the id too: a new object may stand at the address of a destroyed one.
        bool operator==(const Entry& other) const { return owner == other.owner && id == other.id && method == other.method; }
    };

    template <class Owner, class Base>
    static Entry MakeEntry(Owner* owner, void (Base::*method)(Arguments...))
    {
        static_assert(sizeof(method) <= sizeof(MethodBytes));
        Entry entry;
        entry.owner = owner;
        if constexpr (std::is_base_of_v<Object, Owner>)
        {
            entry.id     = owner->GetId();
            entry.object = owner;
        }
        std::memcpy(entry.method.data(), &method, sizeof(method));
        entry.call = [method](void* target, Arguments... arguments) { (static_cast<Owner*>(target)->*method)(arguments...); };
        return entry;
    }

    void AddFunction(void* owner, ObjectId id, std::function<void(Arguments...)> function)
    {
        Entry entry;
        entry.owner = owner;
        entry.id    = id;
        entry.call  = [function = std::move(function)](void*, Arguments... arguments) { function(arguments...); };
        m_Entries.push_back(std::move(entry));
    }

    std::vector<Entry> m_Entries;
};
