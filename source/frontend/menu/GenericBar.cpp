#include "frontend/menu/GenericBar.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "frontend/menu/HomePanelView.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "frontend/settings/SettingView.h"
#include "ui/guide/GuidedTour.h"
#include "user/bars/UiHomeBottomBar.h"
#include "user/manager/GameManager.h"

REFLECT(GenericBar)
{
    FIELD(m_OwnTab);
}

void GenericBar::OnCreate()
{
    GetComponent<UiHomeBottomBar>()->onTabChosen.Add(this, &GenericBar::OnTabChosen);
}

void GenericBar::ShowOwnTab()
{
    GetComponent<UiHomeBottomBar>()->OnBottomClick(m_OwnTab);
}

void GenericBar::OnTabChosen(Defines::BottomTextSequence tab)
{
    using namespace Orvel::UI;
    using Tab = Defines::BottomTextSequence;

    ShowOwnTab();  // selects only this screen's tab, so that the others can be pressed again after a return
    MainMenuStateMachine* menu = MainMenuStateMachine::Instance();
    if (!menu || GuidedTour::isFTUEPlaying())
        return;
    if (tab == Tab::eHome)
        menu->SwitchScreen<HomePanelView>();
    else if (tab == Tab::support)
    {
        menu->GetStateOfType<SettingView>()->OnClickSupport();
        menu->SwitchScreen<SettingView>();
    }
    else
        menu->GetStateOfType<HomePanelView>()->OnClickButton(tab == Tab::ePractice ? "Nets" : "LEGEND");
}
