#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/lite/DialogWindow.h"

#include <functional>

namespace KeltraLite::UI
{
// Shows a dialog over any screen, one at a time:
//
//     DialogManager::Instance().ShowDialog(DialogWindowData::GetConfirmationDialogData("Leave?", "The match goes on."),
//                                          [](const std::string& option) { ... });
//
// The dialogs are in content/UI/DialogCanvas.scene.
class DialogManager : public MonoSingleton<DialogManager>
{
    REFLECTED(DialogManager);

public:
    // Replaces the current dialog; nothing changes if it is the same.
    void ShowDialog(const Data::DialogWindowData& data, std::function<void(const std::string& option)> onOption = {});
    void HideDialog(const Data::DialogWindowData& data);  // only if this one is shown

protected:
    void OnCreate() override;

private:
    void OnOption(const std::string& option);

    std::vector<Handle<DialogWindow>>       m_Windows;  // by type
    Handle<DialogWindow>                    m_Shown;
    Data::DialogWindowData                  m_CurrentDialogData;
    std::function<void(const std::string&)> m_CurrentWindowListner;
};
}
