#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/kv/UiDialog.h"

namespace kv
{
// Opens the older screens and dialogs. Unlike the popup of PopupBuilder, several can be open above each other, and each has its
// own look.
class UiScreenManager : public MonoSingleton<UiScreenManager>
{
    REFLECTED(UiScreenManager);

public:
    // Opens content/UI/Popup/NAME.scene; null if there is no such template. If `canBeDismissed` is false, the back key is only
    // reported.
    UiDialog* ShowPopup(const std::string& name, UiDialog::ButtonPress onPress, bool canBeDismissed);
    UiDialog* ShowGenericPopup(UiDialog::ButtonPress onPress, std::string_view title, std::string_view message,
                               UiDialog::Type type, bool canBeDismissed);

    UiScreen* pCurrentScreen() const;  // the last one opened that is still open; null if there is none
    UiDialog* GetTopDialog() const;    // the same, if it is a dialog
    bool      PopScreen();             // closes it at once; false if there is none

    // Called by the screens when they are activated and deactivated.
    void ShowScreen(UiScreen& screen);
    void RemoveScreen(UiScreen& screen);

protected:
    void OnCreate() override;

private:
    std::vector<Handle<UiScreen>> m_ScreenStack;  // the last one is on top
};
}
