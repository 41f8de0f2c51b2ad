#include "economy/rewards/RewardList.h"

#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/LayoutGroup.h"

REFLECT(RewardList)
{
    FIELD(m_RewardItem);
    FIELD(m_MostColumns);
}

void RewardList::Show(const std::vector<ItemAttributes>& rewards)
{
    UIRewardItem* sample = m_RewardItem.Get();
    if (!sample)
        return;
    sample->GetGameObject().SetActive(false);
    if (!m_Pool)
        m_Pool.emplace(*sample, GetGameObject());
    m_Pool->ReturnAllItemsToPool();
    for (const ItemAttributes& reward : rewards)
        if (UIRewardItem* tile = reward.value != 0 ? m_Pool->GetItemFromPool() : nullptr)
            tile->Init(reward);

    const int count = static_cast<int>(m_Pool->GetAllExtractedItems().size());
    const int rows  = std::max((count + m_MostColumns - 1) / m_MostColumns, 1);
    if (GridLayout* grid = GetComponent<GridLayout>())
        grid->SetColumns(std::max((count + rows - 1) / rows, 1));
}

void RewardList::PlayAnimationEffects()
{
    if (m_Pool)
        for (const Handle<UIRewardItem>& tile : m_Pool->GetAllExtractedItems())
            if (tile)
                tile.Get()->PlayAnimationEffects();
}

void RewardList::PlayAnimationEffectsWhenOpen()
{
    constexpr float WindowSeconds = 0.2f;
    Scheduler::Get().AfterReal(WindowSeconds, WhileAlive(*this, [this] { PlayAnimationEffects(); }));
}
