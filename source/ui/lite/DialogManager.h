#pragma once

#include "core/singletons/MonoSingleton.h"
#include "ui/lite/DialogWindow.h"

#include <functional>

namespace KeltraLite::UI
{
// Shows a window over any screen, one at a time:
//
//     DialogManager::Instance().ShowDialog(DialogWindowData::GetConfirmationDialogData("Leave?", "The match goes on."),
//                                          [](const std::string& option) { ... });
//
// The windows stand in content/UI/DialogCanvas.scene.
class DialogManager : public MonoSingleton<DialogManager>
{
    REFLECTED(DialogManager);

public:
    // In place of another one; nothing changes if the same is shown already.
    void ShowDialog(const Data::DialogWindowData& data, std::function<void(const std::string& option)> onOption = {});
    void HideDialog(const Data::DialogWindowData& data);  // only if it is the one that is shown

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
