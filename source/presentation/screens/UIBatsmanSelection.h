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
    void ShowPlayer(const MatchInfo& match, int place) override;
    void CompleteChoice() override;

    const char* GetDefaultChoice() const override { return mb_OpenersSelected ? "BATSMAN" : "BATSMEN"; }

private:
    void ShowChoice();

    Handle<Text>     m_Title;
    bool             mb_OpenersSelected = false;
    OpenersChoice    m_Openers;
    const char*      m_Request = "";  // while neither opener is chosen
    std::vector<int> m_Places;        // of the players who can be chosen, in the order of the list
};
