#include "presentation/graphs/GraphScreen.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Control.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/UIStatisticsPanel.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "ui/SceneParts.h"

REFLECT(GraphScreen)
{
    Base<MatchScreen>();
    FIELD(backButton);
    FIELD(nextButton);
    OPTIONAL_FIELD(m_PanelOnly);
    FIELD(m_HeaderNote);
    METHOD(onNextClicked);
}

void GraphScreen::Fill(MatchInfo& match)
{
    m_Done.reset();
    ShowButtons();
    SetWords(m_HeaderNote, GetInningsTitle(match, match.currentInningsIndex));
    if (StatsManager* statistics = StatsManager::Instance())
        FillGraph(match, *statistics);
}

void GraphScreen::ShowAtOverEnd(Resume done)
{
    m_Done = done;
    ShowButtons();
}

void GraphScreen::ShowButtons()
{
    SetShown(m_PanelOnly, !m_Done);
    if (!backButton || !nextButton)
        return;
    backButton.Get()->GetGameObject().SetActive(!m_Done);
    nextButton.Get()->GetGameObject().SetActive(m_Done.has_value());
    Ui::Get().focus.Set((m_Done ? nextButton : backButton).Get());
}

void GraphScreen::onNextClicked()
{
    if (m_Done)
        (*m_Done)();
}

void GraphScreen::OnClickBack()
{
    if (m_Done)
        MatchScreen::OnClickBack();
    else
        UIStatisticsPanel::Open();
}
