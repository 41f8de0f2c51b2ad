/*
 * Grants the rewards of new levels and shows them in a popup that tells its caller when it is
 * closed. The granting comes before the showing, so the popup only displays what has already been
 * given. HidePopup, reached by the button or the back key, runs the stored callback, reports the
 * first level-up and closes.
 */
#include "frontend/profile/PlayerLevelUpView.h"

#include "core/defines/Constants.h"
#include "data/saves/CachedData.h"
#include "economy/gifts/LevelRewards.h"
#include "economy/rewards/RewardList.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(PlayerLevelUpView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_LevelNumber);
    FIELD(m_RewardContentPanel);
    METHOD(HidePopup);
}

namespace
{
void ReportFirstLevelUp()
{
    if (CachedData::Get<int>(Defines::kFTUEFirstLevelUpPrefsKey) != 0)
        return;
    // The mark is saved before the event is sent, so later closings return early and don't report
    // it again.
    CachedData::Set(Defines::kFTUEFirstLevelUpPrefsKey, 1);
    AnalyticsEvent::Instance().FTUEEvents("step_33", "FTUE", false, "", "");
}
}

void PlayerLevelUpView::ShowLevelUpPopup(std::function<void()> onClosed)
{
    const std::vector<ItemAttributes> rewards = GrantLevelUpRewards();
    if (rewards.empty())
        return onClosed ? onClosed() : void();

    const int          level = GameManager::Instance()->GetUserProfile().playerLevel;
    PlayerLevelUpView& view  = *ResuableUIContainer::Show<PlayerLevelUpView>();
    view.m_OnClosed          = std::move(onClosed);
    view.SetBodyText(fmt::format("Congrats! You have Reached Level {} ", level));
    SetWords(view.m_LevelNumber, std::to_string(level));
    view.m_RewardContentPanel.Get()->Show(rewards);
    view.m_RewardContentPanel.Get()->PlayAnimationEffectsWhenOpen();
    AnalyticsEvent::Instance().LevelUpRewards(rewards);
}

void PlayerLevelUpView::HidePopup()
{
    // The exchange empties the member before the call, so a second press can't run the same
    // callback twice.
    if (const std::function<void()> onClosed = std::exchange(m_OnClosed, {}))
        onClosed();
    ReportFirstLevelUp();
    Close();
}
