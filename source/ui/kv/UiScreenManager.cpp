#include "ui/kv/UiScreenManager.h"

#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"

REFLECT(kv::UiScreenManager)
{}

namespace kv
{
namespace
{
constexpr int         CanvasOrder = 900;  // over overlays, below the popup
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
    UiDialog* dialog = ShowPopup(Generic, {}, canBeDismissed);
    if (dialog)
        dialog->Show(title, message, type, std::move(onPress));
    return dialog;
}

UiDialog* UiScreenManager::GetTopDialog() const
{
    const std::vector<UiDialog*> dialogs = GetGameObject().GetAllBelow<UiDialog>();
    return dialogs.empty() ? nullptr : dialogs.back();
}

void UiScreenManager::ClearStack()
{
    for (const UiDialog* dialog : GetGameObject().GetAllBelow<UiDialog>(true))
        dialog->GetGameObject().Destroy();
}
}
