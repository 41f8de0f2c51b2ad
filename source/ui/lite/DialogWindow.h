#pragma once

#include "ui/framework/AbstractResuableUI.h"
#include "ui/lite/ButtonGroup.h"

class Text;

namespace KeltraLite::Data
{
enum class DialogWindowType {
    Type1,  // in the middle, over everything
    Type2,  // along the top; the screen below can still be used
};

struct DialogWindowData
{
    DialogWindowType        type        = DialogWindowType::Type1;  // used by DialogManager
    std::string             title       = "TITLE";
    std::string             description = "DESCRIPTION";
    std::vector<ButtonData> dialogOptions;
    bool                    hasCloseButton       = true;
    bool                    hideOnOptionSelected = true;

    static DialogWindowData GetConfirmationDialogData(std::string title, std::string description);  // yes or no

    bool operator==(const DialogWindowData&) const = default;
};
}

namespace KeltraLite::UI
{
// A dialog that belongs to a screen and can change while it is open, like the progress of a search for an opponent. The part
// DialogWindow of UI/Widgets. The back key closes it, or chooses the last answer, which is the harmless one.
class DialogWindow : public AbstractAnimatableView, public Orvel::IBackListener
{
    REFLECTED(DialogWindow);

public:
    // The id of the chosen option, or "CLOSE".
    Listeners<const std::string&> onDialogOptionSelected;

    void InitializeDialog(const Data::DialogWindowData& data);  // also possible while it is shown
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
    bool                m_ListensToBack        = true;  // false if the screen below can still be used
    std::string         m_LastOption;
};
}
