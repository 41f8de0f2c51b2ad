#pragma once

#include "ui/framework/AbstractResuableUI.h"
#include "ui/lite/ButtonGroup.h"

class Text;

namespace KeltraLite::Data
{
enum class DialogWindowType {
    Type1,  // in the middle, over everything
    Type2,  // along the top; what lies below stays in use
};

struct DialogWindowData
{
    DialogWindowType        type = DialogWindowType::Type1;  // for DialogManager
    std::string             title;
    std::string             description;
    std::vector<ButtonData> dialogOptions;
    bool                    hasCloseButton       = true;
    bool                    hideOnOptionSelected = true;

    static DialogWindowData GetConfirmationDialogData(std::string title, std::string description);  // yes or no

    bool operator==(const DialogWindowData&) const = default;
};
}

namespace KeltraLite::UI
{
// A window that its screen owns and keeps up to date, such as what the search for an opponent says. The part DialogWindow of
// UI/Widgets. The back key closes it, or gives the last answer, which is the careful one.
class DialogWindow : public AbstractAnimatableView, public Orvel::IBackListener
{
    REFLECTED(DialogWindow);

public:
    // The id of the chosen option, or "CLOSE".
    Listeners<const std::string&> onDialogOptionSelected;

    void InitializeDialog(const Data::DialogWindowData& data);  // at any time, also while it is shown
    void Show();
    void Hide();

    bool OverrideBack() const override { return false; }
    int  Priority() const override { return 1000; }  // above screens and their overlays
    void OnBackEvent() override;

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
    bool                m_ListensToBack        = true;  // not one beside which the screen stays in use
    std::string         m_LastOption;
};
}
