/*
 * Leads from any component of a menu to another screen by way of the state machine above it.
 * OpenStore() chooses the store's tab first and then opens the store like any other screen,
 * through OpenScreen().
 */
#include "user/bars/StoreEntry.h"

#include "engine/Log.h"
#include "engine/scenes/Component.h"
#include "engine/scenes/GameObject.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/framework/StateMachine.h"

void OpenStore(const Component& from, StoreBundleType tab)
{
    ResuableUIContainer::HideAllOfScene();  // the way may begin in a window, which would cover the store
    auto* machine = from.GetGameObject().GetInParents<Orvel::UI::StateMachine>();
    // A missing machine or a screen of another type only skips the choice of the tab. OpenScreen()
    // still runs and logs the warning if there is nowhere to go.
    if (IStoreScreen* store = machine ? dynamic_cast<IStoreScreen*>(machine->GetScreen("UIStorePanelView")) : nullptr)
        store->EnableStoreTab(tab);
    OpenScreen(from, "UIStorePanelView");
}

void OpenScreen(const Component& from, const std::string& screen)
{
    auto* machine = from.GetGameObject().GetInParents<Orvel::UI::StateMachine>();
    if (machine && machine->GetHasScreen(screen))
        machine->Open(screen);
    else
        Log::Warning("This menu has no screen " + screen + ": the player stays where he is.");
}
