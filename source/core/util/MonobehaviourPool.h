#pragma once

#include "engine/Handle.h"
#include "engine/scenes/GameObject.h"

#include <deque>
#include <utility>
#include <vector>

namespace Pool
{
// Keeps the rows of a list for their next use, instead of making and destroying them. T is a component of the row, and the
// first one is its sample. Rows that somebody else destroys are forgotten.
template <class T>
class MonobehaviourPool
{
public:
    // `size` idle copies of the sample below the parent; the sample itself is never handed out.
    MonobehaviourPool(T& sample, GameObject& parent, int size = 0)
        : m_MonoObject(&sample)
        , m_Parent(&parent)
    {
        for (int i = 0; i < size; ++i)
            if (T* copy = MakeCopy())
                PutBack(*copy);
    }

    // The one that has waited longest, or a new one; behind those that are out. None once sample or parent are gone.
    T* GetItemFromPool()
    {
        T* item = nullptr;
        while (!item && !m_PoolItems.empty())
        {
            item = m_PoolItems.front().Get();
            m_PoolItems.pop_front();
        }
        if (!item)
            item = MakeCopy();
        if (!item)
            return nullptr;
        item->GetGameObject().SetAsLastSibling();
        item->GetGameObject().SetActive(true);
        m_ItemsOutFromPool.emplace_back(item);
        return item;
    }

    // Nothing happens for one that isn't out.
    void ReturnItemToPool(T& item)
    {
        if (std::erase(m_ItemsOutFromPool, Handle<T>(&item)) > 0)
            PutBack(item);
    }
    void ReturnItemAtIndex(int index)
    {
        if (T* item = GetItemAtIndex(index))
            ReturnItemToPool(*item);
    }
    void ReturnAllItemsToPool()
    {
        for (const Handle<T>& item : std::exchange(m_ItemsOutFromPool, {}))
            if (item)
                PutBack(*item.Get());
    }

    T* GetItemAtIndex(int index) const
    {
        const std::size_t place = static_cast<std::size_t>(index);  // a negative one lies beyond every end
        return place < m_ItemsOutFromPool.size() ? m_ItemsOutFromPool[place].Get() : nullptr;
    }
    int                           GetCount() const { return static_cast<int>(m_PoolItems.size()); }  // of idle ones
    const std::vector<Handle<T>>& GetAllExtractedItems() const { return m_ItemsOutFromPool; }        // in their order

private:
    T* MakeCopy() const
    {
        const T* sample = m_MonoObject.Get();
        if (!sample || !m_Parent)
            return nullptr;
        return sample->GetGameObject().Clone(m_Parent.Get()).template Get<T>();
    }

    void PutBack(T& item)
    {
        item.GetGameObject().SetActive(false);
        m_PoolItems.emplace_back(&item);
    }

    std::deque<Handle<T>>  m_PoolItems;
    std::vector<Handle<T>> m_ItemsOutFromPool;
    Handle<T>              m_MonoObject;
    Handle<GameObject>     m_Parent;
};
}
