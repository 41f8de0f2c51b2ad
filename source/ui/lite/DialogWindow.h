#pragma once

#include "ui/framework/AbstractResuableUI.h"
#include "ui/lite/ButtonGroup.h"

class Text;

namespace KeltraLite::Data
{
struct DialogWindowData
{
    std::string             title;
    std::string             description;
    std::vector<ButtonData> dialogOptions;
    bool                    hasCloseButton       = true;
    bool                    hideOnOptionSelected = true;

    static DialogWindowData GetConfirmationDialogData(std::string title, std::string description);  // yes or no
};
}

namespace KeltraLite::UI
{
// A window that its screen owns and keeps up to date, such as what the search for an opponent says. The part DialogWindow of
// UI/Widgets.
class DialogWindow : public AbstractAnimatableView
{
    REFLECTED(DialogWindow);

public:
    // The id of the chosen option, or "CLOSE".
    Listeners<const std::string&> onDialogOptionSelected;

    void InitializeDialog(const Data::DialogWindowData& data);  // at any time, also while it is shown
    void Show();
    void Hide();

protected:
    void OnHideAnimationFinish() override;

private:
    void OnOption(const std::string& id);
    void OnClose();

    Handle<Text>        m_Title;
    Handle<Text>        m_Description;
    Handle<GameObject>  m_CloseButton;
    Handle<ButtonGroup> m_ButtonGroup;
    bool                m_HideOnOptionSelected = true;
};
}
