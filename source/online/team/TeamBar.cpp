/*
 * Connects the bottom bar on the same object to the screens its tabs lead to. It subscribes to the
 * bar once on creation, and sets which tabs can be used on each enabling.
 */
#include "online/team/TeamBar.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Toggle.h"
#include "online/hub/LeaguePanel.h"
#include "online/team/MatchEntry.h"
#include "ui/framework/StateMachine.h"
#include "user/bars/StoreEntry.h"
#include "user/bars/UiHomeBottomBar.h"
#include "user/remote/RemoteConfigHandler.h"

using Tab = Defines::BottomTextSequence;

REFLECT(TeamBar)
{}

void TeamBar::OnCreate()
{
    GetComponent<UiHomeBottomBar>()->onTabChosen.Add(this, &TeamBar::OnTabChosen);
}

void TeamBar::OnEnable()
{
    UiHomeBottomBar& bar = *GetComponent<UiHomeBottomBar>();
    bar.EnableDisableButton(Tab::multiplayerTournament, false);  // there are no tournaments between players yet
    // The remote setting says what is disabled, so it is negated here.
    bar.EnableDisableButton(Tab::leaerboards, !RemoteConfigHandler::Instance().disableMPRankLeaderBoard);
}

void TeamBar::OnTabChosen(Tab tab)
{
    GetComponent<ToggleGroup>()->SetAllOff();  // none of them stands for the present screen
    // Only entering a match needs the state machine; without one, that tab does nothing. Every tab
    // other than the two named below takes that last branch.
    auto* menu = GetGameObject().GetInParents<Orvel::UI::StateMachine>();
    if (tab == Tab::jerseys)
        OpenScreen(*this, "MultiplayerJerseyCategories");
    else if (tab == Tab::leaerboards)
        OpenLeagueTable(*this);
    else if (menu)
        EnterMatch(*this, *menu, Defines::MatchType::RANKED_MULTIPLAYER, [this, menu] { OpenTours(*this, *menu); });
}
