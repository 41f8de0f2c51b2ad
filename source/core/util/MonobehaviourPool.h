#pragma once

#include "engine/Handle.h"
#include "engine/scenes/GameObject.h"

#include <deque>
#include <utility>
#include <vector>

namespace Pool
{
// Keeps unused rows of a list, instead of destroying and creating them. T is a component of the row, and the first row is the
// sample to copy. Rows that other code destroys are forgotten.
template <class T>
class MonobehaviourPool
{
public:
    // Creates `size` unused copies of the sample below the parent. The sample itself is never returned.
    MonobehaviourPool(T& sample, GameObject& parent, int size = 0)
        : m_MonoObject(&sample)
        , m_Parent(&parent)
    {
        for (int i = 0; i < size; ++i)
            if (T* copy = MakeCopy())
                PutBack(*copy);
    }

    // Returns the row that was unused for longest, or a new one, and places it last in the list. Null if sample or parent no
    // longer exist.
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

    // Ignores rows that aren't in use.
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
        const std::size_t place = static_cast<std::size_t>(index);  // a negative index becomes too large
        return place < m_ItemsOutFromPool.size() ? m_ItemsOutFromPool[place].Get() : nullptr;
    }
    int                           GetCount() const { return static_cast<int>(m_PoolItems.size()); }  // unused rows
    const std::vector<Handle<T>>& GetAllExtractedItems() const { return m_ItemsOutFromPool; }        // in the order of the list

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
