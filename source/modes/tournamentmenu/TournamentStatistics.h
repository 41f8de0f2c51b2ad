#pragma once

#include "engine/Handle.h"
#include "modes/tournaments/Leaders.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ChoiceRow;
class GameObject;
class PlayerFigure;
class Text;

// The ten leaders in batting or bowling, one list at a time, beside the records of the player's side.
class TournamentStatistics : public Orvel::UI::AnimatableState
{
    REFLECTED(TournamentStatistics);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void onArrowSubCategories(int step);
    void ShowStats();
    void ShowRecords();

    Handle<ChoiceRow>                 m_Tabs;  // batting, bowling
    Handle<Text>                      m_SubcategoryText;
    std::vector<Handle<PlayerFigure>> m_Leaders;
    Handle<GameObject>                m_Nobody;
    Handle<Text>                      m_WhyNobody;  // fifties and centuries are rare in short matches

    Handle<Text>       m_TotalRuns;
    Handle<Text>       m_ConsecutiveWins;
    Handle<GameObject> m_NotOfTests;  // the records below, which aren't kept for Tests
    Handle<Text>       m_TotalWickets;
    Handle<Text>       m_BestPartnerShip;
    Handle<Text>       m_BestOpening;
    Handle<Text>       m_OpeningAverage;

    TournamentFactory::StatsSubCategories m_SubCategory = TournamentFactory::StatsSubCategories::MOST_RUNS;
};
