#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/kv/UiDialog.h"

namespace kv
{
// The older dialogs. Unlike the popup of PopupBuilder, several may lie over each other, and each has a look of its own.
class UiScreenManager : public MonoSingleton<UiScreenManager>
{
    REFLECTED(UiScreenManager);

public:
    // Of content/UI/Popup/NAME.scene; none if there is no such template. Not to be dismissed: the back key is only reported.
    UiDialog* ShowPopup(const std::string& name, UiDialog::ButtonPress onPress, bool canBeDismissed);
    UiDialog* ShowGenericPopup(UiDialog::ButtonPress onPress, std::string_view title, std::string_view message,
                               UiDialog::Type type, bool canBeDismissed);

    UiDialog* GetTopDialog() const;  // none if no dialog is open
    void      ClearStack();          // all at once, without a movement

protected:
    void OnCreate() override;
};
}
