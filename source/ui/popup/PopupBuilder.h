#pragma once

#include "engine/Listeners.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class ModelPicture;
enum class InternetStatus;
enum class StoreBundleType;
enum class Wallet;
struct ItemAttributes;
struct StoreBundle;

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

    // Questions that several screens ask (PopupBuilder.Questions.cpp). Every answer closes the popup before it acts, except
    // the two where there is nothing to go back to.
    using Answer = std::function<void()>;
    static void ShowExitTurnamentPopup(Answer onYes, Answer onNo = {});
    static void ShowExitCampainPopup(Answer onYes, Answer onNo = {});
    static void ShowQuitAppPOpup(Answer onYes, Answer onNo = {});
    static void ShowPurchaseErrorPopup(std::string_view error);
    static void ShowForceUpdate(Answer onUpdate);     // stays
    static void ShowMaintenancePopup(Answer onQuit);  // stays

    // What is given and sold (PopupBuilder.Rewards.cpp)
    static void ShowRewardsPopup(std::string_view title, const std::vector<ItemAttributes>& rewards, std::string_view button,
                                 bool showFooter, bool mayAnimate);  // animated, money flies to its counters when it closes
    static void ShowJerseyPopup(const std::function<void(ModelPicture& picture)>& dress);  // a new one
    static void ShowKitBagRewardsPopup(const StoreBundle& bundle);
    static void ShowPackRewardsPopup(const StoreBundle& bundle);
    static void ShowLegendEraPopup(int campaignId);  // the legend's era, with its prize
    // Somebody can't pay: offers the smallest bundles of the store that cover what is missing.
    static void ShowGenericIAPPopup(int requiredAmount, std::string_view currencyName, Wallet currency,
                                    StoreBundleType bundles);
    static void ShowMpFullContractPopup(int players, int gemsForOne, int gemsForAll);
    static void HideMPContractPopup() { Hide(); }

    static void                   ShowRateUsPopup();
    static void                   ShowControlsSelectionPopup();
    static inline Listeners<bool> onControlsChosen;  // true: by swipes

    // Over any other popup, which stays.
    static void ShowNoInternetPopup(InternetStatus status);
    static void HideNoInternetPopup();
    static bool isNoInternetPopupActive();

private:
    static PopupView* FindPopup();  // none before the first one was asked for
    static PopupView& GetPopup();
    static PopupView& Edit();
};
}
