#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Toggle;
struct HighlightsSummary;

// The list of saved highlights, the newest first.
class HighlightsMenuView : public Orvel::UI::AnimatableState
{
    REFLECTED(HighlightsMenuView);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void RefreshList(bool friendsOnly);
    void FocusNewest();
    void AddCell(const HighlightsSummary& match);
    void AskToDelete(int number);

    Handle<GameObject> cellTemplate;
    Handle<GameObject> statusGo;  // shown if the list is empty
    Handle<Toggle>     friendsFilter;

    std::vector<Handle<GameObject>> m_Cells;
};
