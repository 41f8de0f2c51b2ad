/*
 * Fills the popup of the week's rewards and passes the claim on to DailyRewards, which holds the
 * rules. OnShow notes the date and draws the tiles for it, OnFrame draws them again once a new
 * reward falls due, and OnClaim pays for the noted date.
 */
#include "economy/gifts/DailyReward.h"

#include "core/events/EventManager.h"
#include "core/util/Dates.h"
#include "economy/gifts/DailyRewards.h"
#include "economy/rewards/RewardList.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

REFLECT(DailyReward)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Days);
    FIELD(m_ClaimDaily);
    METHOD(OnClaim);
}

void DailyReward::OnShow()
{
    m_ShownDate                                = Utility::GetToday();
    const DailyRewardProgress&        progress = GameManager::Instance()->GetUserProfile().dailyReward;
    const std::optional<int>          due      = DailyRewards::FindDueDay(progress, m_ShownDate);
    const std::vector<DailyRewardDay> week     = DailyRewards::LoadWeek();
    for (std::size_t i = 0; i < m_Days.size(); ++i)
    {
        // LoadWeek returns seven days, so the scene must not list more tiles than that.
        GameObject& tile = *m_Days[i].Get();
        const int   day  = static_cast<int>(i);
        // An empty due equals no day, so no tile stands out when there is nothing to claim.
        tile.Get<Image>()->SetLook(day == due ? "CardTeal" : "Inset");
        tile.GetBelow<RewardList>(true)->Show(week[i].rewardList);
        tile.FindBelow("Today")->SetActive(day == due);
        // With day 3 due, tiles 0 to 2 are ticked. With nothing due, claimedDays decides: 4 ticks
        // tiles 0 to 3.
        tile.FindBelow("Claimed")->SetActive(day < due.value_or(progress.claimedDays));
    }
    m_HasReward = due.has_value();
    m_ClaimDaily.Get()->SetUIButtonType(due ? "Claim" : "See you tomorrow", due ? ButtonType::GREEN : ButtonType::LIGHTBLUE);
}

void DailyReward::OnHide()
{
    EventManager::TriggerEvent(GameEvents::ON_DAILYREWARD_HIDDEN);
}

// "See you tomorrow" may still be open when tomorrow begins. If yesterday's reward is still there, it is paid first.
void DailyReward::OnFrame()
{
    // A reward on show is left alone, even past midnight, so m_ShownDate remains its date.
    if (!m_HasReward && DailyRewards::GetIsDue())
        OnShow();
}

void DailyReward::OnClaim()
{
    // Paying for the shown date rather than the current one leaves the reward of a day that has
    // begun since then still due.
    DailyRewards::Claim(m_ShownDate);
    Close();
}
