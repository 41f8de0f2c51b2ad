#include "presentation/screens/UIMatchResult.h"

#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/InningsCard.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

REFLECT(UIMatchResult)
{
    Base<MatchScreen>();
    FIELD(m_MatchStatus);
    FIELD(m_MatchResult);
    FIELD(m_Innings);
    FIELD(getRewardButton);
    FIELD(nextBtn);
    METHOD(OnGetRewardClick);
    METHOD(OnNextButton);
}

namespace
{
std::string_view GetStatus(MatchResult result)
{
    switch (result)
    {
    case MatchResult::Won: return "YOU WON";
    case MatchResult::Lose: return "YOU LOST";
    default: return "MATCH DRAWN";
    }
}

}

void UIMatchResult::Fill(MatchInfo& match)
{
    const Settlement* settlement = GamePlayController::Instance()->GetFlow().GetSettlement();
    if (!settlement)
        return;
    SetWords(m_MatchStatus, GetStatus(settlement->userResult));
    SetWords(m_MatchResult, GetStandingText(match));
    if (InningsCards* innings = m_Innings.Get())
        innings->Show(match);

    rewardsList_ = settlement->rewards;
    SetShown(getRewardButton, !rewardsList_.empty());
    SetShown(nextBtn, rewardsList_.empty());
}

void UIMatchResult::OnGetRewardClick()
{
    const std::vector<ItemAttributes> rewards = std::exchange(rewardsList_, {});
    const GameManager*                game    = GameManager::Instance();
    if (rewards.empty() || !game)
        return;
    AnalyticsEvent::Instance().MatchWinAnalyticsReward(game->GetGameMode(), game->GetMatchType(), rewards);
    Orvel::UI::PopupBuilder::ShowRewardsPopup("REWARDS", rewards, "OK", false, false);
    SetShown(getRewardButton, false);
    SetShown(nextBtn, true);
}

void UIMatchResult::OnNextButton()
{
    SetShown(nextBtn, false);
    CommentaryManager::Instance().StopSound();
    SoundManager::Instance().StopAllSound();
    GamePlayController::Instance()->GetFlow().LeaveMatch();
}
