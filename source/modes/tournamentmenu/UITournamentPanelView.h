#pragma once

#include "core/defines/ScreenDefines.h"
#include "core/defines/TournamentType.h"
#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class ScrollView;
class TrophyCollection;
class UiHomeBottomBar;
class UITournamentItem;

// All tournaments as cards, in five tabs. The last one shows the trophies.
class UITournamentPanelView : public Orvel::UI::AnimatableState
{
    REFLECTED(UITournamentPanelView);

public:
    static void Open(IUIStateMachine& menu, Defines::BottomTextSequence tab);

    void OnTournamentTabsClicked(Defines::BottomTextSequence tab);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    std::vector<TournamentType> ListTournaments() const;  // of the tab, in the order of their cards

    Handle<UiHomeBottomBar>  m_BottomBar;
    Handle<ScrollView>       m_Window;
    Handle<UITournamentItem> m_SampleItem;
    Handle<TrophyCollection> m_TrophyPanel;

    Defines::BottomTextSequence           m_Tab      = Defines::BottomTextSequence::eWhatsHot;
    Defines::BottomTextSequence           m_FirstTab = Defines::BottomTextSequence::eWhatsHot;  // of the next showing
    std::vector<Handle<UITournamentItem>> m_Items;
};
