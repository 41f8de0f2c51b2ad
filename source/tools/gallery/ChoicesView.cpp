/*
 * Opens two sample dialogs and sends a copy of a card on its way. Ask reports the answer in a
 * toast, Tell just informs, and KeepCard works on a clone so that it can be repeated with the same
 * card.
 */
#include "tools/gallery/ChoicesView.h"

#include "economy/rewards/UiAnimation.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/lite/DialogManager.h"
#include "ui/notices/ToastView.h"

REFLECT(ChoicesView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Card);
    METHOD(Ask);
    METHOD(Tell);
    METHOD(KeepCard);
}

using KeltraLite::Data::DialogWindowData;
using KeltraLite::Data::DialogWindowType;
using KeltraLite::UI::DialogManager;

void ChoicesView::Ask()
{
    DialogManager::Instance().ShowDialog(
        DialogWindowData::GetConfirmationDialogData("Declare?", "You lead by 312 runs, and there is a day to go."),
        [](const std::string& option) {
            // The answer comes as the option's text, and anything other than "YES" counts as
            // batting on.
            ResuableUIContainer::Show<Orvel::UI::ToastView>()->UpdateMessage(option == "YES" ? "Declared." : "Bat on.");
        });
}

void ChoicesView::Tell()
{
    DialogManager::Instance().ShowDialog({ .type           = DialogWindowType::Type2,
                                           .title          = "Rain",
                                           .description    = "The covers are on. Play goes on below.",
                                           .hasCloseButton = true });
}

void ChoicesView::KeepCard()
{
    if (UiRect* card = m_Card.Get())
    {
        // The clone gets the same parent as the card, so the card's position and the offset of
        // (560, 220) are in the same coordinates.
        UiRect& copy = UiRect::Of(card->GetGameObject().Clone(card->GetGameObject().GetParent()));
        UiAnimation::MoveCardAnimation(copy, copy.GetPosition() + Vector2(560, 220));
    }
}
