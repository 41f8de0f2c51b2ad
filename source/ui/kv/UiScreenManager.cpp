/*
 * Keeps the open screens in a stack whose last entry is the current one, and creates dialogs from
 * templates as children of its own object. Screens enter and leave through ShowScreen and
 * RemoveScreen, which also add and remove them as back key listeners, so both lists change
 * together. PopScreen only destroys or deactivates the object and leaves the stack entry to the
 * screen's OnDisable.
 */
#include "ui/kv/UiScreenManager.h"

#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/HardwareBackButtonController.h"

#include <fmt/format.h>

REFLECT(kv::UiScreenManager)
{}

namespace kv
{
namespace
{
constexpr int         CanvasOrder = 900;  // above overlays, below the popup
constexpr const char* Folder      = "UI/Popup/";
constexpr const char* Generic     = "PfGenericPopup";
}

void UiScreenManager::OnCreate()
{
    MonoSingleton::OnCreate();
    if (GetIsInstance())
        GetGameObject().GetOrAdd<Canvas>().SetOrder(CanvasOrder);
}

UiDialog* UiScreenManager::ShowPopup(const std::string& name, UiDialog::ButtonPress onPress, bool canBeDismissed)
{
    const std::shared_ptr<Template> look   = Resources::Get().Load<Template>(Folder + name);
    UiDialog*                       dialog = look ? look->Instantiate(&GetGameObject()).Get<UiDialog>() : nullptr;
    if (!dialog)
        return nullptr;
    dialog->SetOnPress(std::move(onPress));
    dialog->SetIsHiddenByBack(canBeDismissed);
    return dialog;
}

UiDialog* UiScreenManager::ShowGenericPopup(UiDialog::ButtonPress onPress, std::string_view title, std::string_view message,
                                            UiDialog::Type type, bool canBeDismissed)
{
    // The handler is held back here, because Show takes it together with the texts and the type.
    UiDialog* dialog = ShowPopup(Generic, {}, canBeDismissed);
    if (dialog)
        dialog->Show(title, message, type, std::move(onPress));
    return dialog;
}

UiScreen* UiScreenManager::pCurrentScreen() const
{
    return m_ScreenStack.empty() ? nullptr : m_ScreenStack.back().Get();
}

UiDialog* UiScreenManager::GetTopDialog() const
{
    return dynamic_cast<UiDialog*>(pCurrentScreen());
}

void UiScreenManager::ShowScreen(UiScreen& screen)
{
    // Removing first keeps one entry per screen: with A and B open, showing A again gives B, A. It
    // also makes A the newest listener of the back key.
    RemoveScreen(screen);
    m_ScreenStack.emplace_back(&screen);
    LoggerUtil::Log(fmt::format(" Stack size = {} {}", screen.GetGameObject().GetName(), m_ScreenStack.size()));
    Orvel::HardwareBackButtonController::AddListener(screen);
}

void UiScreenManager::RemoveScreen(UiScreen& screen)
{
    // Handles whose screen is gone are dropped on the way, so the logged size counts only living
    // screens.
    if (std::erase_if(m_ScreenStack, [&screen](const Handle<UiScreen>& other) { return !other || other == &screen; }) > 0)
        LoggerUtil::Log(fmt::format(" Stack size = {}", m_ScreenStack.size()));
    Orvel::HardwareBackButtonController::RemoveListener(screen);
}

bool UiScreenManager::PopScreen()
{
    const UiScreen* screen = pCurrentScreen();
    if (!screen)
        return false;
    if (screen->DestroyOnBack())
        screen->GetGameObject().Destroy();
    else
        screen->GetGameObject().SetActive(false);
    return true;
}

}
