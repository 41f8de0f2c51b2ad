#include "modes/tournamentmenu/TournamentStatistics.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournamentmenu/PlayerFigure.h"
#include "modes/tournaments/Tournaments.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"

using namespace TournamentFactory;

REFLECT(TournamentStatistics)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Tabs);
    FIELD(m_SubcategoryText);
    FIELD(m_Leaders);
    FIELD(m_Nobody);
    FIELD(m_WhyNobody);
    FIELD(m_TotalRuns);
    FIELD(m_ConsecutiveWins);
    FIELD(m_NotOfTests);
    FIELD(m_TotalWickets);
    FIELD(m_BestPartnerShip);
    FIELD(m_BestOpening);
    FIELD(m_OpeningAverage);
    METHOD(onArrowSubCategories);
}

namespace
{
struct StatsTab
{
    int first, count;  // of the StatsSubCategories
};
constexpr StatsTab StatsTabs[] = { { 0, 5 }, { 5, 4 } };
}

void TournamentStatistics::OnInitialize()
{
    m_Tabs.Get()->onChosen.Add(*this, [this](int tab) {
        m_SubCategory = static_cast<StatsSubCategories>(StatsTabs[tab].first);
        ShowStats();
    });
}

void TournamentStatistics::OnShow()
{
    m_Tabs.Get()->SetChosen(0);
    m_SubCategory = StatsSubCategories::MOST_RUNS;
    ShowStats();
    ShowRecords();
    LogLeaders(GetShownRun());
}

// Steps through the lists of the present tab, from the last one back to the first.
void TournamentStatistics::onArrowSubCategories(int step)
{
    const StatsTab& tab = StatsTabs[m_Tabs.Get()->GetChosen()];
    m_SubCategory       = static_cast<StatsSubCategories>(
        tab.first + (static_cast<int>(m_SubCategory) - tab.first + step + tab.count) % tab.count);
    ShowStats();
}

void TournamentStatistics::ShowStats()
{
    const std::vector<PlayerStat> leaders = GetLeaders(GetShownRun(), m_SubCategory);
    SetWords(m_SubcategoryText, GetTitle(m_SubCategory));
    SetShown(m_Nobody, leaders.empty());
    const bool isPlayed = !GetLeaders(GetShownRun(), StatsSubCategories::BEST_ECONOMY_RATE).empty();
    SetWords(m_WhyNobody, isPlayed ? "No player is on this list yet." : "Play a match to see who leads.");
    ShowLeaders(m_Leaders, leaders, m_SubCategory);
}

void TournamentStatistics::ShowRecords()
{
    const TournamentPrefs& run     = GetShownRun();
    const UserRecords      records = GetUserRecords(run);
    SetWords(m_TotalRuns, std::to_string(records.totalRuns));
    SetWords(m_ConsecutiveWins, std::to_string(records.consecutiveWins));
    SetShown(m_NotOfTests, run.fixtures.front().matchType != Defines::MatchType::TEST_MATCH);
    SetWords(m_TotalWickets, std::to_string(records.totalWickets));
    SetWords(m_BestPartnerShip, std::to_string(records.bestPartnerShip));
    SetWords(m_BestOpening, std::to_string(records.bestOpeningPartnerShip));
    SetWords(m_OpeningAverage, std::to_string(records.openingPartnershipAverage));
}
