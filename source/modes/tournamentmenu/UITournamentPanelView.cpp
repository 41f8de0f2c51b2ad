#include "modes/tournamentmenu/UITournamentPanelView.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "modes/tournamentmenu/TrophyCollection.h"
#include "modes/tournamentmenu/UITournamentItem.h"
#include "modes/tournaments/Tournaments.h"
#include "ui/framework/StateMachine.h"
#include "user/bars/UiHomeBottomBar.h"
#include "user/home/ModeEntry.h"

#include <fmt/format.h>

REFLECT(UITournamentPanelView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_BottomBar);
    FIELD(m_Window);
    FIELD(m_SampleItem);
    FIELD(m_TrophyPanel);
}

namespace
{
using Tab = Defines::BottomTextSequence;

int CountRunning()
{
    const auto isRunning = [](const TournamentData& row) { return Tournaments::Instance().Get(row.config.ID).isStarted; };
    return static_cast<int>(std::ranges::count_if(GameDataReader::Instance().GetTournamentData(), isRunning));
}

// "2 cups running"
std::string GetNote()
{
    const int running = CountRunning();
    return running == 0 ? "" : running == 1 ? "1 cup running" : fmt::format("{} cups running", running);
}

void OpenTab(Orvel::UI::StateMachine& menu, const std::string& tab)
{
    UITournamentPanelView::Open(menu, FromText<Tab>(tab).value_or(Tab::eWhatsHot));
}

const ModeEntry s_Tournaments({ .card      = "TOURNAMENT",
                                .open      = [](Orvel::UI::StateMachine& menu) { menu.Open("UITournamentPanelView"); },
                                .getNote   = &GetNote,
                                .getRibbon = [] { return std::string(CountRunning() > 0 ? "Resume" : ""); },
                                .openTab   = &OpenTab });
}

void UITournamentPanelView::Open(IUIStateMachine& menu, Tab tab)
{
    menu.SwitchState<UITournamentPanelView>([tab](UITournamentPanelView& view) { view.m_FirstTab = tab; });
}

void UITournamentPanelView::OnInitialize()
{
    m_BottomBar.Get()->onTabChosen.Add(this, &UITournamentPanelView::OnTournamentTabsClicked);
}

void UITournamentPanelView::OnShow()
{
    m_BottomBar.Get()->EnableDisableButton(
        Tab::eUnlocked, std::ranges::any_of(GameDataReader::Instance().GetTournamentData(), &UITournamentItem::GetIsUnlocked));
    OnTournamentTabsClicked(std::exchange(m_FirstTab, Tab::eWhatsHot));
    if (m_Tab == Tab::eTrophyCollection)
        return;

    // Keys and gamepads begin on a tournament that can be played, not on the first one's list of prizes.
    const auto playable = std::ranges::find_if(m_Items, [](const Handle<UITournamentItem>& item) {
        return item.Get()->GetGameObject().GetIsActive() && item.Get()->GetIsPlayable();
    });
    Ui::Get().focus.Reach(*(playable == m_Items.end() ? m_Items.front() : *playable).Get()->GetButton());
}

void UITournamentPanelView::OnTournamentTabsClicked(Tab tab)
{
    m_Tab                  = tab;
    const bool areTrophies = tab == Tab::eTrophyCollection;
    m_BottomBar.Get()->OnBottomClick(tab);
    m_Window.Get()->GetGameObject().SetActive(!areTrophies);
    m_TrophyPanel.Get()->GetGameObject().SetActive(areTrophies);
    if (areTrophies)
        return m_TrophyPanel.Get()->UpdateTrophyCollectionPanel();

    const std::vector<TournamentType> shown = ListTournaments();
    while (m_Items.size() < shown.size())
        m_Items.emplace_back(
            m_SampleItem.Get()->GetGameObject().Clone(m_SampleItem.Get()->GetGameObject().GetParent()).Get<UITournamentItem>());
    // Four cards share the width of the screen. More are scrolled, and fewer would become too wide.
    const bool areFilling = shown.size() == 4;
    for (std::size_t i = 0; i < m_Items.size(); ++i)
    {
        GameObject& card = m_Items[i].Get()->GetGameObject();
        card.SetActive(i < shown.size());
        UiRect::Of(card).SetGrow(areFilling ? 1 : 0);
        if (i < shown.size())
            m_Items[i].Get()->InIt(shown[i]);
    }
    m_Window.Get()->Stop();
    m_Window.Get()->SetPosition({ 0, 0 });
}

std::vector<TournamentType> UITournamentPanelView::ListTournaments() const
{
    std::vector<const TournamentData*> rows;
    for (const TournamentData& row : GameDataReader::Instance().GetTournamentData())
    {
        const bool isListed = m_Tab == Tab::eWhatsHot        ? row.isWhatsHot
                              : m_Tab == Tab::eUnlocked      ? UITournamentItem::GetIsUnlocked(row)
                              : m_Tab == Tab::eInternational ? row.config.isInternational
                                                             : !row.config.isInternational;
        if (isListed)
            rows.push_back(&row);
    }
    // The most valuable first, or in the tab of unlocked tournaments the unfinished ones. Of equal ones, the latest of the
    // table.
    std::ranges::reverse(rows);
    std::ranges::stable_sort(rows, std::greater(), [&](const TournamentData* row) {
        return m_Tab == Tab::eUnlocked ? !Tournaments::Instance().Get(row->config.ID).isTournamentFinished
                                       : row->aspirationalValue;
    });

    std::vector<TournamentType> types;
    for (const TournamentData* row : rows)
        types.push_back(row->config.ID);
    return types;
}
