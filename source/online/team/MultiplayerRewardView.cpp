#include "online/team/MultiplayerRewardView.h"

#include "economy/rewards/RewardList.h"
#include "economy/store/Goods.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"

REFLECT(MultiplayerRewardView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Rewards);
    FIELD(m_Pointer);
    METHOD(OnClickStartButton);
}

namespace
{
constexpr const char* WelcomeKey = "multiplayer/welcome";

std::vector<ItemAttributes> GetWelcomeGift()
{
    constexpr int Tickets = 500, Coins = 5000;
    return { MakeCurrency(Wallet::Coins, Coins), MakeCurrency(Wallet::Tickets, Tickets) };
}
}

bool MultiplayerRewardView::ShowOnce(std::function<void()> onStart)
{
    if (PurchaseManager::Instance().GetWasGiven(WelcomeKey))
        return false;
    MultiplayerRewardView& view = *ResuableUIContainer::Show<MultiplayerRewardView>();
    view.m_Rewards.Get()->Show(GetWelcomeGift());
    SetShown(view.m_Pointer,
             GameManager::Instance()->GetUserProfile().multiplayerFTUEState == FTUEState::Multiplayer_WelcomeScreen);
    view.m_OnStart = std::move(onStart);
    return true;
}

void MultiplayerRewardView::OnHardwareBackClick()
{
    CommonUIHandler::Instance().ShowMessage("Back key functionality is not available here", false);
}

void MultiplayerRewardView::OnClickStartButton()
{
    const std::vector<ItemAttributes> gift = GetWelcomeGift();
    if (PurchaseManager::Instance().GiveOnce(WelcomeKey, gift))
    {
        m_Rewards.Get()->PlayAnimationEffects();
        AnalyticsEvent::Instance().MultiplayerStartClick(true, gift);
    }
    if (FTUEState& step = GameManager::Instance()->GetUserProfile().multiplayerFTUEState;
        step == FTUEState::Multiplayer_WelcomeScreen)
    {
        step = FTUEState::Multiplayer_CreateTeam;
        GameManager::Instance()->SaveUserProfileData();
    }
    Close();
    if (const std::function<void()> onStart = std::exchange(m_OnStart, {}))
        onStart();
}
