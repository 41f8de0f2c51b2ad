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

    const char* GetDefaultChoice() const override { return "BOWLER"; }

private:
    void ShowBowler(const MatchInfo& match);
    void ShowFigures(const BowlerStats& bowler);

    std::vector<Handle<Text>> m_Figures;      // overs, maidens, runs, wickets, economy
    int                       m_Chosen = -1;  // the chosen bowler's place
};
