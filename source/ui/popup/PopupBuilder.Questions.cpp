/*
 * Puts together ready-made popups with PopupBuilder: each chain begins with Reset, sets the title,
 * text and buttons, and ends with Show. Questions with Yes and No share Ask, while the notices
 * with one button are built on their own. The callers' answers are moved through to the buttons.
 */
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

namespace Orvel::UI
{
namespace
{
void Ask(std::string_view title, std::string_view question, PopupBuilder::Answer onYes, PopupBuilder::Answer onNo)
{
    PopupBuilder::Reset()
        .SetTitle(title)
        .SetDescription(question, true)
        .SetButton("Yes", std::move(onYes))
        .SetButton("No", std::move(onNo))
        .Show();
}
}

void PopupBuilder::ShowExitTurnamentPopup(bool isKept, Answer onYes, Answer onNo)
{
    // A player who only wants a break should know that nothing is lost.
    Ask("Exit tournament",
        isKept ? "DO YOU WANT TO EXIT THIS TOURNAMENT ?\nIt is kept, and you can go on at any time."
               : "DO YOU WANT TO EXIT THIS TOURNAMENT ?",
        std::move(onYes), std::move(onNo));
}

void PopupBuilder::ShowExitCampainPopup(bool isKept, Answer onYes, Answer onNo)
{
    // isKept changes only the wording. Whether the tour really is kept is up to the caller, who
    // must pass the truth.
    Ask("Exit tournament",
        isKept ? "DO YOU WANT TO EXIT CAMPAIGN MODE ?\nYour tour is kept, and you can go on at any time."
               : "DO YOU WANT TO EXIT CAMPAIGN MODE ?",
        std::move(onYes), std::move(onNo));
}

void PopupBuilder::ShowQuitAppPOpup(Answer onYes, Answer onNo)
{
    Ask("Exit", "Do you want to quit ?", std::move(onYes), std::move(onNo));
}

void PopupBuilder::ShowPurchaseErrorPopup(std::string_view error)
{
    // The error is shown as it was passed, and the button gets no action of its own.
    Reset().SetTitle("Alert").SetDescription(error, true).SetButton("OK").Show();
}

void PopupBuilder::ShowForceUpdate(Answer onUpdate)
{
    // Neither the click nor the back key closes this one, so a player who returns without the
    // update still finds it there.
    Reset()
        .SetTitle("New version available")
        .SetDescription("There is new version available for download!", true)
        .SetButton("Update", std::move(onUpdate), AfterClick::Stays)
        .SubscribeToHardwareBackBtn(false)
        .Show();
}

void PopupBuilder::ShowMaintenancePopup(Answer onQuit)
{
    // Like the forced update it stays after the click and ignores the back key, which leaves
    // onQuit as the only answer.
    Reset()
        .SetTitle("Server under maintenance")
        .SetDescription("Our server will be under maintenance. We apologize for any inconvenience this may cause. We are in "
                        "the midst of improving the game.",
                        true)
        .SetButton("Quit game", std::move(onQuit), AfterClick::Stays)
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
}
