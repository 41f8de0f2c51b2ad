#include "presentation/screens/UIMatchResult.h"

#include "core/sound/SoundManager.h"
#include "data/tables/GameDataReader.h"
#include "economy/items/MatchRewards.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/commentary/CommentaryManager.h"
#include "presentation/scoreboard/InningsCard.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

using Defines::GameMode;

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
MatchResult GetResultOfUser(const MatchInfo& match)
{
    const int winner = GetFinalResult(match).winner;
    if (winner < 0)
        return MatchResult::Draw;
    return winner == match.userTeam ? MatchResult::Won : MatchResult::Lose;
}

std::string_view GetStatus(MatchResult result)
{
    switch (result)
    {
    case MatchResult::Won: return "YOU WON";
    case MatchResult::Lose: return "YOU LOST";
    default: return "MATCH DRAWN";
    }
}

std::vector<ItemAttributes> GetRewards(const GameManager& game, const MatchInfo& match, MatchResult result)
{
    GameDataReader& tables = GameDataReader::Instance();
    if (!game.matchSettings || !tables.InitSingleMatchInfo(game.GetGameMode()))
        return {};
    const auto difficulty = static_cast<GameDifficulty>(game.matchSettings->getDifficultyIndex());
    return GetRewardsForSingleMatch(*tables.mSingleMatchRewardData, result, match.laws.isTest ? 0 : match.laws.overs,
                                    difficulty, MatchResult::None);
}
}

void UIMatchResult::Fill(MatchInfo& match)
{
    const MatchResult result = GetResultOfUser(match);
    SetWords(m_MatchStatus, GetStatus(result));
    SetWords(m_MatchResult, GetStandingText(match));
    if (InningsCards* innings = m_Innings.Get())
        innings->Show(match);

    GameManager* game = GameManager::Instance();
    if (!game)
        return;
    if (result == MatchResult::Won)
        game->GetUserProfile().userStatsManager.UpdateStats(UserStatType::TotalMatchesWon, 1);
    rewardsList_ = GetRewards(*game, match, result);
    SetShown(getRewardButton, !rewardsList_.empty());
    SetShown(nextBtn, rewardsList_.empty());
    if (game->GetGameMode() == GameMode::QUICK_MATCH || game->GetGameMode() == GameMode::SUPER_OVER)
        game->Reset();
}

void UIMatchResult::OnGetRewardClick()
{
    const std::vector<ItemAttributes> rewards = std::exchange(rewardsList_, {});
    const GameManager*                game    = GameManager::Instance();
    if (rewards.empty() || !game)
        return;
    for (const ItemAttributes& reward : rewards)
        PurchaseManager::Instance().AddItemToInventory(reward);
    AnalyticsEvent::Instance().MatchWinAnalyticsReward(game->GetGameMode(), game->GetMatchType(), rewards);
    Orvel::UI::PopupBuilder::ShowRewardsPopup("REWARDS", rewards, "OK", false, false);
    SetShown(getRewardButton, false);
    SetShown(nextBtn, true);
}

void UIMatchResult::OnNextButton()
{
    GameManager* game = GameManager::Instance();
    if (!game)
        return;
    SetShown(nextBtn, false);
    CommentaryManager::Instance().StopSound();
    SoundManager::Instance().StopAllSound();
    game->SetTimeScale(1);
    game->LoadLevelAsync(game->GetGameMode() == GameMode::TOURNAMENT ? Defines::SceneID::UI_TOURNAMENT_MENU
                                                                     : Defines::SceneID::MAIN_MENU);
}
