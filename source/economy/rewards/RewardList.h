#pragma once

#include "core/util/MonobehaviourPool.h"
#include "economy/rewards/UIRewardItem.h"

#include <optional>
#include <vector>

// Tiles of what is given, in rows that are as long as each other.
class RewardList : public Component
{
    REFLECTED(RewardList);

public:
    void Show(const std::vector<ItemAttributes>& rewards);  // what counts nothing is left out
    void PlayAnimationEffects();                            // money flies to its counters

private:
    int                                                  m_MostColumns = 3;
    Handle<UIRewardItem>                                 m_RewardItem;  // that all are copies of
    std::optional<Pool::MonobehaviourPool<UIRewardItem>> m_Pool;
};
