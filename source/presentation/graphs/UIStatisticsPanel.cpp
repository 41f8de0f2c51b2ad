/*
 * Offers the graphs of the match and decides which of them can open now. Clicks arrive in
 * OnStatsClick as a number, which becomes a StatisticsTag and selects a screen. The wagon wheel
 * and Hawk-eye have conditions, and a popup gives the reason when they aren't met. Fill picks the
 * card that fits the kind of match.
 */
#include "presentation/graphs/UIStatisticsPanel.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/UIHawkeye.h"
#include "presentation/graphs/UILineGraph.h"
#include "presentation/graphs/UIManhattan.h"
#include "presentation/graphs/UIPartnership.h"
#include "presentation/graphs/UIWagonwheel.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/UIPauseScreen.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(UIStatisticsPanel)
{
    Base<MatchScreen>();
    FIELD(m_ManhattanCard);
    FIELD(m_RunRateCard);
    METHOD(OnStatsClick);
}

namespace
{
template <class Graph>
void OpenGraphOrExplain(bool canOpen, const char* title, const char* reason)
{
    if (canOpen)
        GamePlayUIController::Instance()->SwitchScreen<Graph>();
    else
        Orvel::UI::PopupBuilder::Reset().SetTitle(title).SetDescription(reason).SetButton("OK").Show();
}

bool GetHasDeliveriesToShow()
{
    const StatsManager* statistics = StatsManager::Instance();
    // A bowlerType of 0 marks an entry without a delivery, so one entry with another value is
    // enough. While a ball is in play the answer is no.
    return statistics && !statistics->GetIsBallInPlay() &&
           std::ranges::any_of(statistics->GetHawkEyeOver(), [](const HawkEyeData& ball) { return ball.bowlerType != 0; });
}
}

void UIStatisticsPanel::Open()
{
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->SwitchScreen<UIStatisticsPanel>();
}

void UIStatisticsPanel::Fill(MatchInfo& match)
{
    // Exactly one of the two cards is visible, and it matches the screen that kLineGraph opens in
    // OnStatsClick.
    SetShown(m_ManhattanCard, !match.laws.isTest);
    SetShown(m_RunRateCard, match.laws.isTest);
}

void UIStatisticsPanel::OnStatsClick(int tag)
{
    GamePlayUIController* screens = GamePlayUIController::Instance();
    const MatchInfo*      match   = FindMatch();
    if (!screens || !match)
        return;

    // False before the first ball and whenever an over has just been completed: with six balls an
    // over, 12 balls leave 0, while 13 leave 1.
    const bool isInOver = match->GetInnings().TeamBallsFaced % BallsPerOver != 0;
    // The tag is the enumerator's position, counted from 0, so a new order in StatisticsTag
    // changes what a given number opens. A number outside the enum matches no case and does
    // nothing.
    switch (static_cast<StatisticsTag>(tag))
    {
    case StatisticsTag::kStatisticsMenu: return Open();
    case StatisticsTag::kPartnership: screens->SwitchScreen<UIPartnership>(); return;
    case StatisticsTag::kLineGraph:
        // In limited-overs matches the line graph is reached from the Manhattan screen, through
        // ShowRunRate.
        if (match->laws.isTest)
            screens->SwitchScreen<UILineGraph>();
        else
            screens->SwitchScreen<UIManhattan>();
        return;
    case StatisticsTag::kWagonWheel:
        return OpenGraphOrExplain<UIWagonwheel>(isInOver && match->GetInnings().TotalRuns > 0, "Wagon wheel",
                                                "The wagon wheel opens once a run is scored and an over is under way.");
    case StatisticsTag::kHawkEye:
        return OpenGraphOrExplain<UIHawkeye>(isInOver && GetHasDeliveriesToShow(), "Hawk-eye",
                                             "Hawk-eye opens between two balls of an over.");
    case StatisticsTag::kStatisticsBack: screens->SwitchScreen<UIPauseScreen>(); return;
    }
}

// Uses the same case as the tag kStatisticsBack, so both ways out lead to the same screen.
void UIStatisticsPanel::OnClickBack()
{
    OnStatsClick(static_cast<int>(StatisticsTag::kStatisticsBack));
}
