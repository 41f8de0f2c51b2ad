#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

// Creates copies of an object when its scene loads, before play needs them. For rows of lists, see MonobehaviourPool.
class ObjectPool : public Component
{
    REFLECTED(ObjectPool);

public:
    void AddAmount(int amount);

    const std::vector<Handle<GameObject>>& GetPooledObjects() const { return m_PooledObjects; }

protected:
    void OnStart() override { AddAmount(m_PreloadAmount); }

private:
    Handle<GameObject>              m_Prefab;
    int                             m_PreloadAmount = 5;
    std::vector<Handle<GameObject>> m_PooledObjects;
};
