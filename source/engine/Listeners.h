#pragma once

#include "engine/Object.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <vector>

struct Method;

// The listeners for an event, in the order of Add. A listener is an object and one of its methods, so that it can be removed
// again. A call reaches those who were listening when it began; an exception ends it and reaches the caller.
template <class... Arguments>
class Listeners
{
public:
    template <class Owner, class Base>
    void Add(Owner* owner, void (Base::*method)(Arguments...))
    {
        m_Entries.push_back(MakeEntry(owner, method));
    }

    // Does nothing if it is listening already.
    template <class Owner, class Base>
    void AddOnce(Owner* owner, void (Base::*method)(Arguments...))
    {
        Entry entry = MakeEntry(owner, method);
        if (std::ranges::find(m_Entries, entry) == m_Entries.end())
            m_Entries.push_back(std::move(entry));
    }

    // For owners without a suitable method. Only RemoveAll can remove it.
    void Add(void* owner, std::function<void(Arguments...)> function) { AddFunction(owner, {}, std::move(function)); }

    // The same, but it isn't called after the object is destroyed.
    void Add(Object& owner, std::function<void(Arguments...)> function)
    {
        AddFunction(&owner, owner.GetId(), std::move(function));
    }

    // If the same was added more than once, this removes the latest one.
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

    // For a method named in a scene file. Defined in reflection/TypeBuilder.inl, where types are reflected.
    void AddMethod(Object& owner, const Method& method);

    // For cloned objects: replaces the originals with their copies.
    void ReplaceOwners(const std::function<Object*(Object*)>& findCopy);

private:
    // Large enough for a pointer to a member function.
    using MethodBytes = std::array<std::byte, 2 * sizeof(void*)>;

    struct Entry
    {
        void*                                          owner = nullptr;
        ObjectId                                       id;  // none if the owner doesn't belong to a scene
        MethodBytes                                    method{};
        std::function<void(void* owner, Arguments...)> call;
        Object*                                        object = nullptr;  // the owner, as what scenes own

        bool GetIsOwnerDestroyed() const { return id != ObjectId{} && !id.GetIsAlive(); }
        // Also compares the id, because a new object may have the address of a destroyed one.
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
