#pragma once

#include "core/util/MonobehaviourPool.h"
#include "economy/rewards/UIRewardItem.h"

#include <optional>
#include <vector>

// Shows rewards as tiles, in rows of equal length.
class RewardList : public Component
{
    REFLECTED(RewardList);

public:
    void Show(const std::vector<ItemAttributes>& rewards);  // rewards with an amount of 0 are left out
    void PlayAnimationEffects();                            // currencies fly to their counters
    void PlayAnimationEffectsWhenOpen();                    // the same, as soon as the window around the list stands still

private:
    int                                                  m_MostColumns = 3;
    Handle<UIRewardItem>                                 m_RewardItem;  // copied for each reward
    std::optional<Pool::MonobehaviourPool<UIRewardItem>> m_Pool;
};
