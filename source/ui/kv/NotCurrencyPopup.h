#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <string_view>

class GameObject;
class Graphic;
class Icon;
class Text;

// Stands on the dialog "PfNotCurrencyPopup": shows what is missing or has failed, with an icon. During a synchronisation it can
// show a spinner instead of the dialog.
class NotCurrencyPopup : public Component
{
    REFLECTED(NotCurrencyPopup);

public:
    struct Content
    {
        // Terms of the language files. "#amount#" in the text is replaced by the amount. If the second button is empty, it is
        // hidden.
        std::string title, text, firstButton, secondButton;
        std::string icon;  // of UI/Icons.json; empty: none
        int         amount = 0;
    };

    void SetIcon(const Content& content);
    void ShowSyncingOnly(bool isGreyedOut, std::string_view captionTerm);
    void ShowWholeDialogue();

private:
    Handle<GameObject> m_Box;
    Handle<Graphic>    m_Scrim;
    Handle<Icon>       m_Picture;
    Handle<GameObject> m_Syncing;
    Handle<Text>       m_SyncingCaption;
};
