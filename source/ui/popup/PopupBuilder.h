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

// Asks the player a question, in the game's only popup:
//
//     PopupBuilder::Reset().SetTitle("Exit").SetDescription("Do you want to quit?")
//         .SetButton("Yes", [] { Engine::Get().Quit(); }).SetButton("No").Show();
//
// A new popup replaces the current one.
class PopupBuilder
{
public:
    enum class AfterClick { Closes, Stays };

    static PopupBuilder Reset();
    static PopupBuilder SetTitle(std::string_view title);                             // an empty title keeps the last one
    static PopupBuilder SetDescription(std::string_view text, bool isUpper = false);  // so does an empty text
    static PopupBuilder SetButton(std::string_view label, std::function<void()> handler = {},
                                  AfterClick afterClick = AfterClick::Closes);
    // Keeps what the question is about. Keys begin there, and as the last answer it has the strongest colour.
    static PopupBuilder SetSafeButton(std::string_view label, std::function<void()> handler = {});

    // Whether the back key may close the popup. Call it last before Show, because all other calls allow it again.
    static PopupBuilder SubscribeToHardwareBackBtn(bool isSubscribed);

    static PopupBuilder SetBackHandler(std::function<void()> handler);  // for the back key, after it has closed the popup

    static PopupBuilder HideAfter(float seconds);  // for a message without buttons

    static void Show();
    static void Hide();
    static void ForceHide();  // without an animation; texts and buttons are kept for the next popup

    static bool IsPopupShown();  // until its closing animation has ended

    // Questions for several screens (PopupBuilder.Questions.cpp). Every answer first closes the popup, except for the two that
    // the player can't leave.
    using Answer = std::function<void()>;
    static void ShowExitTurnamentPopup(bool isKept, Answer onYes, Answer onNo = {});
    static void ShowExitCampainPopup(bool isKept, Answer onYes, Answer onNo = {});
    static void ShowQuitAppPOpup(Answer onYes, Answer onNo = {});
    static void ShowPurchaseErrorPopup(std::string_view error);
    static void ShowForceUpdate(Answer onUpdate);     // stays open
    static void ShowMaintenancePopup(Answer onQuit);  // stays open

    // Rewards and offers (PopupBuilder.Rewards.cpp)
    static void ShowRewardsPopup(std::string_view title, const std::vector<ItemAttributes>& rewards, std::string_view button,
                                 bool showFooter, bool mayAnimate);  // then currencies fly to their counters
    static void ShowJerseyPopup(const std::function<void(ModelPicture& picture)>& dress);  // for a new jersey
    static void ShowKitBagRewardsPopup(const StoreBundle& bundle);
    static void ShowPackRewardsPopup(const StoreBundle& bundle);
    static void ShowLegendEraPopup(int campaignId);  // an era of the legend, with its prize
    // For a player who can't pay: offers the smallest bundles of the store that are enough.
    static void ShowGenericIAPPopup(int requiredAmount, std::string_view currencyName, Wallet currency,
                                    StoreBundleType bundles);
    // A button to this shelf of the store. Scenes without a store, like a match, don't get one.
    static PopupBuilder SetStoreButton(StoreBundleType shelf);
    static void         ShowMpFullContractPopup(int players, int gemsForOne, int gemsForAll);
    static void         HideMPContractPopup() { Hide(); }

    static void                   ShowRateUsPopup();
    static void                   ShowControlsSelectionPopup();
    static inline Listeners<bool> onControlsChosen;  // true: by swipes

    // Shown above any other popup, which stays open.
    static void ShowNoInternetPopup(InternetStatus status);
    static void HideNoInternetPopup();
    static bool isNoInternetPopupActive();

private:
    static PopupView* FindPopup();  // null before the first popup
    static PopupView& GetPopup();
    static PopupView& Edit();
};
}
