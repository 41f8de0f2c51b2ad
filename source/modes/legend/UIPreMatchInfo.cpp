#include "modes/legend/UIPreMatchInfo.h"

#include "core/defines/AdPlacement.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/LegendaryCampaign.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "modes/legend/LegendProgress.h"
#include "modes/legend/LegendReports.h"
#include "modes/legend/LegendScenario.h"
#include "modes/legend/LegendTexts.h"
#include "modes/legend/PrematchVideos.h"
#include "setup/options/Costs.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(UIPreMatchInfo)
{
    Base<OpeningScreen>();
    FIELD(m_TextMatchName);
    FIELD(m_TextStadiumName);
    FIELD(m_TextDate);
    FIELD(m_TextMatchInfo);
    FIELD(m_TextScoreTeamName);
    FIELD(m_TextCurrentScore);
    FIELD(m_TextTargetScore);
    FIELD(m_ObjWatchAdPanel);
    FIELD(m_TickBox);
    FIELD(m_GetGemsCountText);
    METHOD(OnPlay);
}

namespace
{
int GetGemsForVideo()
{
    return GameDataReader::Instance().GetGlobalData()._RewardAmountAfterWatchAdLegendary;
}
}

bool UIPreMatchInfo::GetIsDue() const
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetGameMode() == Defines::GameMode::LEGEND_MODE && !game->GetMatchTerms().isHighlightMatch;
}

void UIPreMatchInfo::OnShow()
{
    OpeningScreen::OnShow();
    const LegendaryMatchInfo& scenario = GetCurrentScenario();
    const MatchInfo&          match    = *GamePlayController::Instance()->GetMatchInfo();
    const InningsData&        innings  = match.GetInnings();
    SetWords(m_TextMatchName, scenario.matchName);
    SetWords(m_TextStadiumName, scenario.stadiumName);
    SetWords(m_TextDate, FormatMatchDate(scenario.dateTime));
    SetWords(m_TextMatchInfo, scenario.description);
    if (const LegendaryTeamInfo* own = GameDataReader::Instance().GetLegendaryTeamInfo(scenario.playerTeamId))
        SetWords(m_TextScoreTeamName, own->displayName);
    // What is left to do now: the player may have saved the match after some balls.
    SetWords(m_TextCurrentScore, fmt::format("{}/{}", innings.TotalRuns, innings.TeamWickets));
    SetWords(m_TextTargetScore, fmt::format("{} ({})", GetMissingRuns(match, scenario), GetBallsLeft(match)));

    m_TickBox.Get()->SetIsOn(false);
    SetWords(m_GetGemsCountText, std::to_string(GetGemsForVideo()));
    SetShown(m_ObjWatchAdPanel, GetPrematchVideosLeft() > 0);
}

// Needs no connection: the match and the adverts are on this device.
void UIPreMatchInfo::OnPlay()
{
    if (!m_TickBox.Get()->GetIsOn() || GetPrematchVideosLeft() == 0)
        return GoToGamePlay();
    AskForVideo(*this, ToText(AdPlacement::Prematchreward_Legendary), [this] {
        CountPrematchVideo();
        ReportLegendPrematchVideo();
        PurchaseManager::Instance().GiveRewards({ MakeCurrency(Wallet::Gems, GetGemsForVideo()) });
        GoToGamePlay();
    });
}

void UIPreMatchInfo::GoToGamePlay()
{
    const GameManager&               game = *GameManager::Instance();
    LegendaryUserProgressionData     all  = LoadLegendProgress();
    const LegendaryMatchProgression* progress =
        all.Find(game.GetMatchKind().legendaryCampaignID, game.GetMatchKind().legendaryMatchID);
    if (progress)
    {
        ReportGuideBeforeMatch(*progress);
        ReportLegendMatchStart(*progress);
    }
    Finish();
}
