#include "presentation/screens/UIMatchReward.h"

#include "core/events/Toasts.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/commentary/CommentaryManager.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/profile/InternetStatus.h"

#include <fmt/format.h>

REFLECT(UIMatchReward)
{
    Base<MatchScreen>();
    FIELD(rewardMultiplier);
    FIELD(m_CollectBtn);
    FIELD(m_DoubleRewardBtn);
    FIELD(m_CoinsText);
    FIELD(m_ExpText);
    METHOD(OnCollectClicked);
    METHOD(ShowPopUp);
    METHOD(OnNextButton);
}

namespace
{
int GetPaidAmount(std::string_view currency)
{
    int amount = 0;
    if (const Settlement* settlement = GamePlayController::Instance()->GetFlow().GetSettlement())
        for (const ItemAttributes& reward : settlement->rewards)
            amount += reward.subType == currency ? reward.value : 0;
    return amount;
}
}

void UIMatchReward::Fill(MatchInfo& match)
{
    CountInternetConnection();
    SetWords(m_CoinsText, std::to_string(GetPaidAmount("Coins")));
    SetWords(m_ExpText, std::to_string(GetPaidAmount("XP")));
    const bool isEvent = rewardMultiplier > 1;
    if (Control* doubling = m_DoubleRewardBtn.Get())
        doubling->GetGameObject().SetActive(!(match.laws.isTest && isEvent));
    if (isEvent)
        Toasts::Raise(
            fmt::format("ADDITIONAL REWARDS EARNED {:g}X ENVENT IN PROGRESS", std::round(rewardMultiplier * 100) / 100));
}

void UIMatchReward::OnCollectClicked()
{
    m_CollectBtn.Get()->SetIsInteractable(false);
}

void UIMatchReward::ShowPopUp()
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("Double rewards")
        .SetDescription("Watch a video to double your rewards?")
        .SetButton("OK", WhileAlive(*this, [this] { OnRewardDoubleBtnClicked(); }))
        .SetButton("CANCEL")
        .Show();
}

void UIMatchReward::OnRewardDoubleBtnClicked()
{
    m_DoubleRewardBtn.Get()->SetIsInteractable(false);
    if (!isInternetConnectionAvailable(false))
        Toasts::Raise("PLEASE CHECK YOUR INTERNET CONNECTION AND TRY AGAIN.");
}

void UIMatchReward::OnNextButton()
{
    CommentaryManager::Instance().StopSound();
    GamePlayController::Instance()->GetFlow().LeaveMatch();
}
