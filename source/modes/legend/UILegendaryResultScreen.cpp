#include "modes/legend/UILegendaryResultScreen.h"

#include "core/sound/SoundManager.h"
#include "data/tables/LegendaryCampaign.h"
#include "economy/rewards/RewardList.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "modes/legend/LegendMatch.h"
#include "modes/legend/LegendProgress.h"
#include "modes/legend/LegendReports.h"
#include "modes/legend/LegendScenario.h"
#include "modes/legend/LegendTexts.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UILegendaryResultScreen)
{
    Base<MatchScreen>();
    FIELD(m_TextTitle);
    FIELD(m_TextInfo);
    FIELD(m_WinBannerText);
    FIELD(m_Hero);
    FIELD(m_WinInfoPanel);
    FIELD(m_LoseInfoPanel);
    FIELD(m_AchievedScoreText);
    FIELD(m_TargetScoreText);
    FIELD(m_Rewards);
    FIELD(m_WinLossText);
    FIELD(m_TapToContinueObj);
    FIELD(m_Buttons);
    METHOD(OnContinueClick);
    METHOD(RetryButtonClick);
}

void UILegendaryResultScreen::OnInitialize()
{
    constexpr int BeforeAdverts = -1;

    GamePlayController* play = GamePlayController::Instance();
    if (!play)
        return;
    const auto show = [this](Resume resume) {
        const GameManager* game = GameManager::Instance();
        if (!game || game->GetGameMode() != Defines::GameMode::LEGEND_MODE)
            return resume();
        m_Resume = resume;
        GamePlayUIController::Instance()->SwitchScreen<UILegendaryResultScreen>();
    };
    play->GetStages().Add(Stage::MatchEnd, *this, show, BeforeAdverts);
}

void UILegendaryResultScreen::Fill(MatchInfo& match)
{
    const Settlement* settlement = GamePlayController::Instance()->GetFlow().GetSettlement();
    if (!settlement)
        return;
    m_IsWon = settlement->userResult == MatchResult::Won;
    SetShown(m_TapToContinueObj, false);
    SetShown(m_Buttons, false);
    SetInfo(match, *settlement);
    m_Rewards.Get()->Show(settlement->rewards);
    StartRoutine(OnMatchComplete());
}

void UILegendaryResultScreen::SetInfo(const MatchInfo& match, const Settlement& settlement)
{
    constexpr Color Gold{ 1, 0.827f, 0.4f, 1 }, Plain{ 1, 1, 1, 1 };
    constexpr float Close = 0.8f;  // of the runs that were needed

    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    const int                 runs     = std::max(match.GetInnings().TotalRuns - scenario.matchStartScore(), 0);
    const int                 balls    = std::max(match.GetInnings().TeamBallsFaced - scenario.totalBallsPlayedByTeam, 0);
    SetWords(m_TextTitle, m_IsWon ? "You won" : "You lost");
    m_TextTitle.Get()->SetColor(m_IsWon ? Gold : Plain);
    SetWords(m_TextInfo, m_IsWon ? scenario.matchName
                         : static_cast<float>(runs) >= Close * static_cast<float>(scenario.targetScore())
                             ? "So close. Try again!"
                             : "Not this time. Try again!");
    SetWords(m_WinBannerText, fmt::format("{}({})", runs, balls));
    SetWords(m_AchievedScoreText, std::to_string(runs));
    SetWords(m_TargetScoreText, std::to_string(scenario.targetScore()));
    SetWords(m_WinLossText, settlement.rewards.empty() ? "" : "You earned");
    ShowLegend(m_Hero, scenario);
    SetShown(m_WinInfoPanel, m_IsWon);
    SetShown(m_LoseInfoPanel, !m_IsWon);
}

Routine UILegendaryResultScreen::OnMatchComplete()
{
    constexpr float SecondsToSound = 1, SecondsToButtons = 0.5f;

    co_await RealSeconds(SecondsToSound);
    SoundManager::Instance().PlayEventSound(m_IsWon ? SoundEventID::SFX_Legendary_Win : SoundEventID::SFX_Legendary_Lose);
    co_await RealSeconds(SecondsToButtons);
    SetShown(m_TapToContinueObj, m_IsWon);
    SetShown(m_Buttons, !m_IsWon);
    if (const std::optional<Resume> resume = std::exchange(m_Resume, std::nullopt))
        (*resume)();
}

// Like the buttons, the key works as soon as the result has been seen and the adverts have had their turn.
void UILegendaryResultScreen::OnClickBack()
{
    if (!m_Resume)
        OnContinueClick();
}

void UILegendaryResultScreen::OnContinueClick()
{
    if (m_IsWon)
        ReportGuideAfterWin(true);
    SoundManager::Instance().StopAllSound();
    GamePlayController::Instance()->GetFlow().LeaveMatch();
}

void UILegendaryResultScreen::RetryButtonClick()
{
    const int                    era      = GameManager::Instance()->GetMatchKind().legendaryCampaignID;
    const int                    match    = GameManager::Instance()->GetMatchKind().legendaryMatchID;
    LegendaryUserProgressionData progress = LoadLegendProgress();
    if (LegendaryMatchProgression* entry = progress.Find(era, match))
        ++entry->totalRetrys;
    SaveLegendProgress(progress);
    SoundManager::Instance().StopAllSound();
    PlayLegendMatch(era, match, LegendStart::Anew);
}
