/*
 * Fills a UiDialog on the same object with translated texts and an icon, and can replace its box
 * with a spinner while the game synchronises. ShowSyncingOnly and ShowWholeDialogue are opposites
 * that switch the same box, spinner and scrim.
 */
#include "ui/kv/NotCurrencyPopup.h"

#include "core/util/Terms.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/kv/UiDialog.h"

REFLECT(NotCurrencyPopup)
{
    FIELD(m_Box);
    FIELD(m_Scrim);
    FIELD(m_Picture);
    FIELD(m_Syncing);
    FIELD(m_SyncingCaption);
}

void NotCurrencyPopup::SetIcon(const Content& content)
{
    const Language& language = Language::Get();
    kv::UiDialog&   dialog   = *GetComponent<kv::UiDialog>();
    dialog.SetTitleText(content.title, true);
    dialog.SetBodyText(TranslateTerm(content.text, "#amount#", content.amount));
    dialog.SetButtonText(kv::UiDialog::BTN_OK, language.Translate(content.firstButton));
    // Hidden first, because SetButtonText below shows the button again if there is a second
    // caption.
    dialog.ShowButton(kv::UiDialog::BTN_CANCEL, false);
    if (!content.secondButton.empty())
        dialog.SetButtonText(kv::UiDialog::BTN_CANCEL, language.Translate(content.secondButton));

    // Set in both cases, so that the picture of an earlier call doesn't remain.
    m_Picture.Get()->GetGameObject().SetActive(!content.icon.empty());
    if (!content.icon.empty())
        m_Picture.Get()->SetIcon(content.icon);
}

void NotCurrencyPopup::ShowSyncingOnly(bool isGreyedOut, std::string_view captionTerm)
{
    SetShown(m_Box, false);
    // As dark as behind the game's other windows, or not at all
    m_Scrim.Get()->SetColor({ 1, 1, 1, isGreyedOut ? 1.0f : 0.0f });
    // Box and scrim already follow the new call at this point; only the caption stays that of the
    // first wait.
    if (m_Syncing.Get()->GetIsActive())
        return;  // a second wait joins the first
    SetShown(m_Syncing, true);
    m_SyncingCaption.Get()->SetTerm(captionTerm);
}

void NotCurrencyPopup::ShowWholeDialogue()
{
    SetShown(m_Box, true);
    SetShown(m_Syncing, false);
    m_Scrim.Get()->SetColor({ 1, 1, 1, 1 });
}
