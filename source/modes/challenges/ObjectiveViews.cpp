#include "modes/challenges/ObjectiveViews.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchVisibility.h"
#include "modes/challenges/ChallengeMode.h"
#include "modes/challenges/ChallengeTexts.h"
#include "ui/SceneParts.h"
#include "ui/animation/Blinkers.h"

REFLECT(HUDObjectivesItem)
{
    FIELD(m_Description);
    FIELD(m_UntickIcon);
    FIELD(m_TickIcon);
}

REFLECT(UIObjectivesListView)
{
    FIELD(m_Button);
    FIELD(m_List);
    FIELD(m_Items);
    METHOD(Toggle);
}

REFLECT(PauseObjectiveProgressCard)
{
    FIELD(m_Heading);
    FIELD(m_Titles);
    FIELD(m_Values);
}

REFLECT(UIChallengePauseView)
{
    FIELD(m_Cards);
    FIELD(m_Panel);
    FIELD(m_RestartIcon);
}

void HUDObjectivesItem::Set(const std::string& words, bool isAchieved)
{
    m_Description.Get()->SetPlainText(words);
    SetShown(m_TickIcon, isAchieved);
    SetShown(m_UntickIcon, !isAchieved);
}

void UIObjectivesListView::OnStart()
{
    const bool isChallenge = FindChallengeMode() != nullptr;
    SetShown(m_List, false);
    SetShown(m_Button, isChallenge);
    if (!isChallenge)
        return;
    GamePlayController::Instance()->GetVisibility().Attach(Sight::Panels, *m_Button.Get());
    MatchEvents::Get().onActorsPlaced.Add(this, &UIObjectivesListView::MakeRoom);
    MatchEvents::Get().onBookChanged.Add(*this, [this](const MatchInfo&) { Fill(); });
}

// At first the button pulses, until the player opens the list.
void UIObjectivesListView::HighlightButton()
{
    if (m_HighlightSeconds <= 0 || !m_Button.Get()->GetIsActive())
        return;
    m_HighlightSeconds = m_List.Get()->GetIsActive() ? 0 : m_HighlightSeconds - Clock::Get().GetFrameSeconds();
    m_Button.Get()->Get<Pulse>()->SetEnabled(m_HighlightSeconds > 0);
}

void UIObjectivesListView::OnFrame()
{
    HighlightButton();
    if (m_List.Get()->GetIsActive() && !m_Button.Get()->GetIsActive())
        ShowList(false);
}

void UIObjectivesListView::Toggle()
{
    ShowList(!m_List.Get()->GetIsActive());
}

void UIObjectivesListView::ShowList(bool isShown)
{
    SetShown(m_List, isShown);
    MakeRoom();
    if (isShown)
        Fill();
}

// Hides the field map while a long list covers it. The map returns for each ball.
void UIObjectivesListView::MakeRoom()
{
    GamePlayController::Instance()->GetVisibility().Hide(*this, m_List.Get()->GetIsActive() ? Sight::FieldMap : Sight::None);
}

void UIObjectivesListView::OnPointerDown(const PointerEvent&)
{
    ShowList(false);
}

void UIObjectivesListView::Fill()
{
    const ChallengeMode&              mode   = *FindChallengeMode();
    const MatchInfo&                  match  = *GamePlayController::Instance()->GetMatchInfo();
    const std::vector<ObjectiveGroup> groups = mode.GetTracker().GetObjectives();
    for (std::size_t i = 0; i < m_Items.size(); ++i)
    {
        m_Items[i].Get()->GetGameObject().SetActive(i < groups.size());
        if (i < groups.size())
            m_Items[i].Get()->Set(groups[i].GetIsAchieved() ? TranslateGoal(groups[i].description)
                                                            : GetHUDObjectiveStringFor(groups[i], mode.GetChallenge(), match),
                                  groups[i].GetIsAchieved());
    }
}

void UIChallengePauseView::OnEnable()
{
    constexpr Color Achieved{ 0.49f, 0.94f, 0.56f, 1 }, Open{ 1, 1, 1, 1 };

    const ChallengeMode* mode = FindChallengeMode();
    SetShown(m_Panel, mode != nullptr);
    m_RestartIcon.Get()->SetIcon(mode && !mode->GetIsRestartForVideo() ? "energy" : "video");
    const std::vector<ObjectiveGroup> groups = mode ? mode->GetTracker().GetObjectives() : std::vector<ObjectiveGroup>();
    for (std::size_t i = 0; i < m_Cards.size(); ++i)
    {
        PauseObjectiveProgressCard& card = *m_Cards[i].Get();
        card.GetGameObject().SetActive(i < groups.size());
        if (i >= groups.size())
            continue;
        card.m_Heading.Get()->SetPlainText(TranslateGoal(groups[i].description));
        for (std::size_t line = 0; line < card.m_Titles.size(); ++line)
        {
            const bool isUsed = line < groups[i].objectives.size();
            card.m_Titles[line].Get()->GetGameObject().GetParent()->SetActive(isUsed);
            if (!isUsed)
                continue;
            const ObjectivesProgressData& objective = groups[i].objectives[line];
            SetWords(card.m_Titles[line], GetObjectiveTitle(objective));
            SetWords(card.m_Values[line], GetPauseCardStringFormat(objective));
            card.m_Values[line].Get()->SetColor(objective.achieved ? Achieved : Open);
        }
    }
}
