#pragma once

#include "match/gameplay/Stages.h"
#include "presentation/screens/MatchScreen.h"

#include <optional>

class StatsManager;
class Text;

// A graph of the match. From the statistics panel it has a Back button, at the end of an over a Next button.
class GraphScreen : public MatchScreen
{
    REFLECTED(GraphScreen);

public:
    // Call it right after switching to this screen. The Next button calls `done`.
    void ShowAtOverEnd(Resume done);

    void onNextClicked();
    void OnClickBack() override;

protected:
    void         Fill(MatchInfo& match) final;
    virtual void FillGraph(const MatchInfo& match, StatsManager& statistics) = 0;

private:
    void ShowButtons();

    Handle<Control>    backButton;
    Handle<Control>    nextButton;
    Handle<GameObject> m_PanelOnly;  // hidden at the end of an over
    Handle<Text>       m_HeaderNote;

    std::optional<Resume> m_Done;
};
