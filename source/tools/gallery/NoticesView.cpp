/*
 * Opens one sample of each kind of notice, with a method for each that is registered by name.
 * Question popups are put together with PopupBuilder, while most others are shown through
 * ResuableUIContainer and then given their texts. The methods don't depend on one another, except
 * that ShowFloatingButton leads away to ButtonsView.
 */
#include "tools/gallery/NoticesView.h"

#include "engine/reflection/Reflect.h"
#include "engine/time/Scheduler.h"
#include "tools/gallery/ButtonsView.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/CommonUIHandler.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/notices/ServerNotificationView.h"
#include "ui/notices/SpecialCasePopup.h"
#include "ui/notices/SwitchStateButton.h"
#include "ui/notices/ToastView.h"
#include "ui/popup/PopupBuilder.h"
#include "user/downloads/DLCPopView.h"

REFLECT(NoticesView)
{
    Base<Orvel::UI::AnimatableState>();
    METHOD(AskToExit);
    METHOD(TellLongStory);
    METHOD(OfferThreeWays);
    METHOD(OfferDownload);
    METHOD(WarnOfMaintenance);
    METHOD(Explain);
    METHOD(ToastTwice);
    METHOD(ShowStrip);
    METHOD(Block);
    METHOD(ShowMessage);
    METHOD(ShowFloatingButton);
}

using namespace Orvel::UI;

namespace
{
// Shared by ShowStrip and Block.
constexpr float NoticeSeconds = 3;
}

void NoticesView::AskToExit()
{
    // Each popup begins with Reset, so that nothing from the one before carries over, and ends
    // with Show. Here "Yes" answers with a toast, while "No" has no action of its own.
    PopupBuilder::Reset()
        .SetTitle("Exit tournament")
        .SetDescription("Do you want to exit this tournament ?", true)
        .SetButton("Yes", [] { ResuableUIContainer::Show<ToastView>()->UpdateMessage("You have left the tournament."); })
        .SetButton("No")
        .Show();
}

void NoticesView::TellLongStory()
{
    // The button has an empty action and Stays, so a click leaves the popup open, as for a notice
    // that the player can't dismiss.
    PopupBuilder::Reset()
        .SetTitle("Server under maintenance")
        .SetDescription("Our server will be under maintenance. We apologize for any inconvenience this may cause. We are in "
                        "the midst of improving the game.")
        .SetButton("Quit game", {}, PopupBuilder::AfterClick::Stays)
        .Show();
}

void NoticesView::OfferThreeWays()
{
    // Three buttons without actions, to show how the popup lays them out.
    PopupBuilder::Reset()
        .SetTitle("Resume quick match")
        .SetDescription("Do you want to resume the game?\nINDIA  v/s  ENGLAND", true)
        .SetButton("Resume")
        .SetButton("New")
        .SetButton("Cancel")
        .Show();
}

void NoticesView::OfferDownload()
{
    ResuableUIContainer::Show<DLCPopView>()->UpdateView(DLCPopView::popupType::Match, { StadiumTags::KV_Stadium_Lords });
}

void NoticesView::WarnOfMaintenance()
{
    ResuableUIContainer::Show<SpecialCasePopup>()->UpdateView({ .header      = "Connection lost",
                                                                .message     = "The match goes on for two more minutes.",
                                                                .messageType = PopupMessageType::Warning,
                                                                .button1Name = "Try again",
                                                                .button2Name = "Leave" });
}

void NoticesView::Explain()
{
    ResuableUIContainer::Show<InfoPopupView>()->UpdateMessage(
        "Follow-on", "The side that batted second and trails by 200 runs may be asked to bat again at once.");
}

void NoticesView::ToastTwice()
{
    // Both messages go to the same toast with no pause, which shows what it does with a second one
    // while the first is still fresh.
    ToastView* toast = ResuableUIContainer::Show<ToastView>();
    toast->UpdateMessage("Name saved. Nice to meet you, Ruan.");
    toast->UpdateMessage("Your team has a new captain.");
}

void NoticesView::ShowStrip()
{
    ResuableUIContainer::Show<ServerNotificationView>()->UpdateView("Syncing game files to the cloud...", false, NoticeSeconds);
}

void NoticesView::Block()
{
    ResuableUIContainer::Show<FullScreenRaycastBlocker>()->UpdateView("Please wait...", 0.5f);
    // Nothing else here takes the blocker away, so without this timer it would go on covering the
    // screen. The callback captures nothing and finds the blocker by type, so it doesn't need this
    // view to be still there.
    Scheduler::Get().AfterReal(NoticeSeconds, [] { ResuableUIContainer::Hide<FullScreenRaycastBlocker>(); });
}

void NoticesView::ShowMessage()
{
    CommonUIHandler::Instance().ShowMessage("YOU CAN'T GO BACK AT THIS STAGE.", false);
}

void NoticesView::ShowFloatingButton()
{
    // The button is shown through the container and not by this view, so it is hidden before the
    // switch. The callback holds a plain pointer to this view, which must still exist when the
    // button is pressed.
    const auto leave = [this] {
        ResuableUIContainer::Hide<SwitchStateButton>();
        GetStateMachine()->SwitchState<ButtonsView>();
    };
    ResuableUIContainer::Show<SwitchStateButton>()->UpdateView("All buttons", leave, SwitchStateButton::Style::BlueHighlight);
}
