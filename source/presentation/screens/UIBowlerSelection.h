#pragma once

#include "presentation/screens/AbstractPlayerSelection.h"

struct BowlerStats;

// The player chooses the bowler of the next over.
class UIBowlerSelection : public AbstractPlayerSelection
{
    REFLECTED(UIBowlerSelection);

public:
    void OnButtonClick() override;

protected:
    void Fill(MatchInfo& match) override;
    void OnSelectionRowClick(int place) override;
    void ShowPlayer(const MatchInfo& match, int place) override;

    const char* GetDefaultChoice() const override { return "BOWLER"; }

private:
    void ShowChoice();
    void ShowFigures(const BowlerStats& bowler);

    std::vector<Handle<Text>> m_Figures;  // overs, maidens, runs, wickets, economy
};
