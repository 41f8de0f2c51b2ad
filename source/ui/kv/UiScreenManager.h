#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/kv/UiDialog.h"

namespace kv
{
// The older screens and dialogs. Unlike the popup of PopupBuilder, several may lie over each other, and each has a look of its
// own.
class UiScreenManager : public MonoSingleton<UiScreenManager>
{
    REFLECTED(UiScreenManager);

public:
    // Of content/UI/Popup/NAME.scene; none if there is no such template. Not to be dismissed: the back key is only reported.
    UiDialog* ShowPopup(const std::string& name, UiDialog::ButtonPress onPress, bool canBeDismissed);
    UiDialog* ShowGenericPopup(UiDialog::ButtonPress onPress, std::string_view title, std::string_view message,
                               UiDialog::Type type, bool canBeDismissed);

    UiScreen* pCurrentScreen() const;  // the one shown last that is still open; none without any
    UiDialog* GetTopDialog() const;    // the same, if it is a dialog
    bool      PopScreen();             // closes it at once; false if there is none

    // For the screens: they come and go here as they are switched on and off.
    void ShowScreen(UiScreen& screen);
    void RemoveScreen(UiScreen& screen);

protected:
    void OnCreate() override;

private:
    std::vector<Handle<UiScreen>> m_ScreenStack;  // the last lies on top
};
}
