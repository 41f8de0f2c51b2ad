#include "presentation/screens/UIMatchResult.h"

#include "core/sound/SoundManager.h"
#include "economy/rewards/RewardFlight.h"
#include "economy/store/Goods.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/CaptionView.h"
#include "presentation/scoreboard/Captions.h"
#include "presentation/scoreboard/InningsCard.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "presentation/screens/MatchReports.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

REFLECT(UIMatchResult)
{
    Base<MatchScreen>();
    FIELD(m_MatchStatus);
    FIELD(m_MatchResult);
    FIELD(m_Innings);
    FIELD(m_Celebration);
    FIELD(m_Trophy);
    FIELD(m_WinnerCrest);
    FIELD(m_BestPlayer);
    FIELD(getRewardButton);
    FIELD(nextBtn);
    FIELD(m_Wallet);
    METHOD(OnGetRewardClick);
    METHOD(OnNextButton);
}

namespace
{
std::string GetStatus(const Settlement& settlement)
{
    if (settlement.result.winner < 0)
        return ToText(settlement.result, "");  // drawn or tied: level scores are no draw in cricket
    return settlement.userResult == MatchResult::Won ? "YOU WON" : "YOU LOST";
}
}

void UIMatchResult::Fill(MatchInfo& match)
{
    const Settlement* settlement = GamePlayController::Instance()->GetFlow().GetSettlement();
    if (!settlement)
        return;
    CommentaryManager::Instance().StopSound();
    ShowVerdict(match, *settlement);
    if (InningsCards* innings = m_Innings.Get())
        innings->Show(match);

    rewardsList_ = settlement->rewards;
    SetShown(getRewardButton, !rewardsList_.empty());
    SetShown(m_Wallet, false);
    SetShown(nextBtn, rewardsList_.empty());
    if (!GamePlayController::Instance()->isPlayedByComputer)
        ReportMatchEnd(match, settlement->result, GetStatus(*settlement));
}

void UIMatchResult::ShowVerdict(const MatchInfo& match, const Settlement& settlement)
{
    constexpr Color Gold{ 1, 0.827f, 0.4f, 1 }, Plain{ 1, 1, 1, 1 };
    const bool      isWon  = settlement.userResult == MatchResult::Won;
    const int       winner = settlement.result.winner;
    SetWords(m_MatchStatus, GetStatus(settlement));
    m_MatchStatus.Get()->SetColor(isWon ? Gold : Plain);
    // Without a winner the headline is enough, unless the super over was tied too.
    SetWords(m_MatchResult, winner >= 0 || match.isSuperOverInProgress ? GetStandingText(match) : "");
    SetShown(m_Celebration, isWon);
    SetShown(m_Trophy, isWon);
    ShowCrest(m_WinnerCrest, winner);
    m_WinnerCrest.Get()->GetGameObject().SetActive(winner >= 0);
    m_BestPlayer.Get()->Show(match.currentInningsIndex < 2 ? MakePlayerOfTheMatchCaption(match)
                                                           : Caption{});  // no room beside four cards
    if (isWon)
        SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_CrowdRoar);
}

// Only shows the rewards: SettleMatch has paid them, so they aren't lost if the game is closed before.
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
    SetShown(m_Wallet, true);
    // Waits a frame, until the counters are there.
    Scheduler::Get().AfterReal(0, [gains = MergeRewards(rewards)] {
        for (const ItemAttributes& gain : gains)
            if (RewardCounter* counter =
                    gain.type == ItemType::Wallet ? RewardCounter::FindInSight(GetCurrencyOf(gain)) : nullptr)
                counter->CountGain(gain.value);
    });
}

void UIMatchResult::OnNextButton()
{
    SetShown(nextBtn, false);
    CommentaryManager::Instance().StopSound();
    SoundManager::Instance().StopAllSound();
    GamePlayController::Instance()->GetFlow().LeaveMatch();
}
