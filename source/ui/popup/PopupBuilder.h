#pragma once

#include <functional>
#include <string_view>

namespace Orvel::UI
{
class PopupView;

// Asks the player something, in the one popup of the game:
//
//     PopupBuilder::Reset().SetTitle("Exit").SetDescription("Do you want to quit?")
//         .SetButton("Yes", [] { Engine::Get().Quit(); }).SetButton("No").Show();
//
// A popup that is shown while another one is up takes its place.
class PopupBuilder
{
public:
    enum class AfterClick { Closes, Stays };

    static PopupBuilder Reset();
    static PopupBuilder SetTitle(std::string_view title);                             // empty: the old one stays
    static PopupBuilder SetDescription(std::string_view text, bool isUpper = false);  // here too
    static PopupBuilder SetButton(std::string_view label, std::function<void()> handler = {},
                                  AfterClick afterClick = AfterClick::Closes);

    // Whether the back key may close it. The last word before Show: every other call allows it again.
    static PopupBuilder SubscribeToHardwareBackBtn(bool isSubscribed);

    static void Show();
    static void Hide();
    static void ForceHide();  // without a movement; texts and buttons stay for the next one

    static bool IsPopupShown();  // until its way out has ended
    static bool isNoInternetPopupActive();

private:
    static PopupView* FindPopup();  // none before the first one was asked for
    static PopupView& GetPopup();
    static PopupView& Edit();
};
}
