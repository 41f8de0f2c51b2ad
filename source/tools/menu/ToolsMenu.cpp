#include "tools/menu/ToolsMenu.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Template.h"
#include "engine/time/Clock.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

REFLECT(ToolsMenu)
{
    METHOD(Open);
}

REFLECT(WayBack)
{
    METHOD(Leave);
}

void ToolsMenu::Open(const std::string& scene)
{
    if (GameManager* game = GameManager::Instance())
        game->BeginAnew();  // the last tool may have left a match behind
    WayBack::Show();
    Scenes::Get().Load(scene);
}

void WayBack::Show()
{
    if (const std::shared_ptr<Template> tab = Resources::Get().Load<Template>("UI/Tools/WayBack"))
        tab->Instantiate();
}

void WayBack::OnFrame()
{
    if (Input::Get().GetWentDown(Key::F12))
        Leave();
}

// Resets what the tool may have changed: it may have stopped the time, and left popups open.
void WayBack::Leave()
{
    Clock::Get().SetScale(1);
    if (Orvel::UI::PopupBuilder::IsPopupShown())
        Orvel::UI::PopupBuilder::ForceHide();
    GetGameObject().Destroy();
    Scenes::Get().Load(ToolsMenu::SceneName);
}
