/*
 * Clones the prefab as often as asked and keeps handles to the copies; without a prefab it creates
 * nothing.
 */
#include "core/util/ObjectPool.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(ObjectPool)
{
    FIELD(m_Prefab);
    FIELD(m_PreloadAmount);
}

void ObjectPool::AddAmount(int amount)
{
    const GameObject* sample = m_Prefab.Get();
    for (int i = 0; i < amount && sample; ++i)
        m_PooledObjects.emplace_back(&sample->Clone());
}
