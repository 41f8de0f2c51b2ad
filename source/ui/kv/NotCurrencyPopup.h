#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <string_view>

class GameObject;
class Graphic;
class Icon;
class Text;

// Beside the dialog "PfNotCurrencyPopup": says what is missing or has failed, with an icon. While something is being synced, it
// can show a spinner in place of the whole dialog.
class NotCurrencyPopup : public Component
{
    REFLECTED(NotCurrencyPopup);

public:
    struct Content
    {
        // Terms of the language files. "#amount#" in the text stands for the amount; no second term, no second button.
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
