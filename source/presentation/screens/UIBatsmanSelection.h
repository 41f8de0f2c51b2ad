#pragma once

#include "presentation/screens/AbstractPlayerSelection.h"
#include "presentation/screens/OpenersChoice.h"

// The player chooses the openers, or the next batsman after a wicket.
class UIBatsmanSelection : public AbstractPlayerSelection
{
    REFLECTED(UIBatsmanSelection);

public:
    void OnButtonClick() override;

protected:
    void Fill(MatchInfo& match) override;
    void OnSelectionRowClick(int place) override;
    void CompleteChoice() override;

    const char* GetDefaultChoice() const override { return mb_OpenersSelected ? "BATSMAN" : "BATSMEN"; }

private:
    void ShowChoice();
    void ShowBatsman(const MatchInfo& match, int place);

    Handle<Text>  m_Title;
    bool          mb_OpenersSelected = false;
    OpenersChoice m_Openers;
    int           m_Next = -1;  // the next batsman, if only one is missing
};
