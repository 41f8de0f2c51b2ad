#include "frontend/menu/NewFeaturesView.h"

#include "core/settings/Release.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "frontend/menu/HomePanelView.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/bars/StoreEntry.h"

REFLECT(NewFeaturesView)
{
    Base<AbstractAnimatableResuableUI>();
    METHOD(GoToCard);
    METHOD(GoToScreen);
}

bool NewFeaturesView::ShowOncePerVersion()
{
    constexpr std::string_view SeenVersionKey = "NewFeaturesVersion";

    const std::string version = Release::Load().version;
    const bool        isNew   = Preferences::Get().GetText(SeenVersionKey, version) != version;
    Preferences::Get().SetText(SeenVersionKey, version);
    return isNew && ResuableUIContainer::Show<NewFeaturesView>();
}

void NewFeaturesView::GoToCard(const std::string& card)
{
    Close();
    GetStateMachine()->GetStateOfType<Orvel::UI::HomePanelView>()->OnClickButton(card);
}

void NewFeaturesView::GoToScreen(const std::string& screen)
{
    Close();
    OpenScreen(*Orvel::UI::MainMenuStateMachine::Instance(), screen);
}
