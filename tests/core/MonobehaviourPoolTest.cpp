#include "core/util/MonobehaviourPool.h"

#include "engine/app/Engine.h"
#include "engine/ui/OpacityGroup.h"

#include <gtest/gtest.h>

// As a full chat does: its oldest line makes room, and comes back as the newest.
TEST(MonobehaviourPool, RowsStandInTheOrderInWhichTheyWereTaken)
{
    Engine        engine({});
    GameObject&   list   = GameObject::Create("List");
    OpacityGroup& sample = GameObject::Create("Row", &list).Add<OpacityGroup>();
    sample.GetGameObject().SetActive(false);

    Pool::MonobehaviourPool<OpacityGroup> pool(sample, list, 3);
    for (int i = 0; i < 3; ++i)
        pool.GetItemFromPool();
    pool.ReturnItemAtIndex(0);
    pool.ReturnItemAtIndex(2);  // there is none any more
    pool.GetItemFromPool();

    std::vector<GameObject*> taken, seen;
    for (const Handle<OpacityGroup>& row : pool.GetAllExtractedItems())
        taken.push_back(&row.Get()->GetGameObject());
    for (GameObject* row : list.GetChildren())
        if (row->GetIsActive())
            seen.push_back(row);
    EXPECT_EQ(taken.size(), 3u);
    EXPECT_EQ(seen, taken);
}
