#pragma once

#include "presentation/screens/AbstractPlayerSelection.h"

// Who bowls the next over.
class UIBowlerSelection : public AbstractPlayerSelection
{
    REFLECTED(UIBowlerSelection);

public:
    void OnButtonClick() override;

protected:
    void Fill(MatchInfo& match) override;
    void OnSelectionRowClick(int place) override;

private:
    void ShowBowler(const MatchInfo& match);

    int m_Chosen = -1;  // his place
};
