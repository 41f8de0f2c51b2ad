#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

struct HighlightsSummary;

// The matches whose highlights are kept, the newest first.
class HighlightsMenuView : public Orvel::UI::AnimatableState
{
    REFLECTED(HighlightsMenuView);

protected:
    void OnShow() override { RefreshList(); }

private:
    void RefreshList();
    void AddCell(const HighlightsSummary& match);
    void AskToDelete(int number);

    Handle<GameObject> cellTemplate;
    Handle<GameObject> statusGo;  // says that there are none

    std::vector<Handle<GameObject>> m_Cells;
};
