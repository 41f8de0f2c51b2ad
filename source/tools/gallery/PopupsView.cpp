/*
 * Opens the game's popups with sample values, so that each can be seen without playing up to it.
 * OnInitialize makes sure that the tables are read and replaces the payment step, and OnDispose
 * puts the device's payment back. In between, the methods can be called in any order. They go
 * through three systems: PopupBuilder, the dialogs of kv::UiScreenManager, and a DialogWindow that
 * belongs to this view. Answers are mostly reported by Say.
 */
#include "tools/gallery/PopupsView.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/kv/UiScreenManager.h"
#include "ui/lite/DialogWindow.h"
#include "ui/notices/ToastView.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/manager/ResumePopup.h"
#include "user/profile/InternetStatus.h"
#include "user/profile/UserWallet.h"

REFLECT(PopupsView)
{
    Base<Orvel::UI::AnimatableState>();
    METHOD(AskToResume);
    METHOD(AskToQuit);
    METHOD(ShowPurchaseError);
    METHOD(ShowForceUpdate);
    METHOD(RateUs);
    METHOD(ChooseControls);
    METHOD(ShowRewards);
    METHOD(ShowKitBag);
    METHOD(ShowPack);
    METHOD(ShowEra);
    METHOD(OfferGems);
    METHOD(RenewContracts);
    METHOD(ShowDialog);
    METHOD(ShowTwoDialogs);
    METHOD(ShowHelp);
    METHOD(ShowWindow);
    METHOD(LoseConnection);
}

using Orvel::UI::PopupBuilder;

namespace
{
// How long LoseConnection keeps its popup open.
constexpr float OfflineSeconds = 3;

void Say(const std::string& message)
{
    ResuableUIContainer::Show<Orvel::UI::ToastView>()->UpdateMessage(message);
}
}

// Reads the tables, which the game's start usually does. Purchases succeed without a payment.
void PopupsView::OnInitialize()
{
    // Empty icons are taken as the sign that the tables haven't been read yet. The result is
    // dropped on purpose; the named variable with its attribute keeps the compiler quiet about
    // that.
    if (GameDataReader& reader = GameDataReader::Instance(); reader.m_ItemIcons.empty()) [[maybe_unused]]
        const bool isComplete = reader.LoadData();
    // The answer is given at once, within the payment call, whatever the bundle. The
    // PurchaseManager is shared, so this holds for purchases outside this view too until
    // OnDispose.
    PurchaseManager::Instance().inappPurchaseManager.SetPayment(
        [](const StoreBundle&, int, const InappPurchaseManager::Answer& answer) { answer(""); });
}

void PopupsView::OnDispose()
{
    // Asks first whether the manager exists, so that closing the view doesn't call on one that
    // isn't there.
    if (PurchaseManager::IsIntanceCreated())
        PurchaseManager::Instance().inappPurchaseManager.SetPayment(InappPurchaseManager::devicePayment);
}

void PopupsView::AskToResume()
{
    // Set before the popup opens, so that a match entry with two teams is in place by then. The
    // entry remains after the popup has closed.
    GameManager::Instance()->SetMatchEntry({ .userTeam = 0, .opponentTeam = 1 });
    ShowREsumePopup([] { Say("On with it!"); }, [] { Say("A new match."); });
}

void PopupsView::AskToQuit()
{
    PopupBuilder::ShowQuitAppPOpup([] { Say("Not from this page."); });
}

void PopupsView::ShowPurchaseError()
{
    PopupBuilder::ShowPurchaseErrorPopup("The store didn't answer. You have paid nothing.");
}

void PopupsView::ShowForceUpdate()
{
    // The action just hides the popup, so that the page can be used again.
    PopupBuilder::ShowForceUpdate([] { PopupBuilder::Hide(); });
}

void PopupsView::RateUs()
{
    PopupBuilder::ShowRateUsPopup();
}

void PopupsView::ChooseControls()
{
    PopupBuilder::ShowControlsSelectionPopup();
}

void PopupsView::ShowRewards()
{
    PopupBuilder::ShowRewardsPopup("Level 13 reached",
                                   { { .type = ItemType::Wallet, .subType = "Coins", .value = 2500 },
                                     { .type = ItemType::Wallet, .subType = "Gems", .value = 15 },
                                     { .type = ItemType::Wallet, .subType = "Tickets", .value = 2 } },
                                   "Claim", false, true);
}

void PopupsView::ShowKitBag()
{
    // The bundle is dereferenced straight away, so the store must know this id. The same goes for
    // the pack in ShowPack.
    PopupBuilder::ShowKitBagRewardsPopup(*PurchaseManager::Instance().GetStoreBundleItem("kit_lucky"));
}

void PopupsView::ShowPack()
{
    PopupBuilder::ShowPackRewardsPopup(*PurchaseManager::Instance().GetStoreBundleItem("pack_gold"));
}

void PopupsView::ShowEra()
{
    PopupBuilder::ShowLegendEraPopup(1);
}

void PopupsView::OfferGems()
{
    // The price is built on the balance so that the player is always 250 gems short: with 100
    // gems, 350 are asked for.
    const int balance = GameManager::Instance()->GetUserWallet().Get(Wallet::Gems);
    PopupBuilder::ShowGenericIAPPopup(balance + 250, "Gems", Wallet::Gems, StoreBundleType::Gems);
}

void PopupsView::RenewContracts()
{
    // Likewise 90 gems more than the player has, whatever the balance.
    const int balance = GameManager::Instance()->GetUserWallet().Get(Wallet::Gems);
    PopupBuilder::ShowMpFullContractPopup(4, balance, balance + 90);
}

void PopupsView::ShowDialog()
{
    using kv::UiDialog;
    kv::UiScreenManager& dialogs = kv::UiScreenManager::Instance();
    // BTN_BACK is ignored, so the dialog stays open on it. For other buttons the toast is said
    // from the callback given to Hide, which takes its own copy of button because the outer call
    // may be over by then. The handler hides whichever dialog is on top, so this one has to be on
    // top when it is pressed.
    dialogs.ShowGenericPopup(
        [&dialogs](int button) {
            if (button != UiDialog::BTN_BACK)
                dialogs.GetTopDialog()->Hide([button] { Say(button == UiDialog::BTN_YES ? "Well played." : "Next time."); });
        },
        "A dialog", "Did you walk when you nicked it?", UiDialog::Type::YesNo, true);
}

void PopupsView::ShowTwoDialogs()
{
    kv::UiScreenManager& dialogs = kv::UiScreenManager::Instance();
    // This popup lies below the one from ShowDialog, whose handler hides just the top dialog, so
    // this one is left open.
    dialogs.ShowPopup("PfNotCurrencyPopup", {}, true)->ShowLoadingAnimation(true);
    ShowDialog();
}

void PopupsView::ShowHelp()
{
    kv::UiDialog* help = kv::UiScreenManager::Instance().ShowPopup("PfHelpPopup", {}, true);
    // The handler needs the pointer that ShowPopup returns, so it is set afterwards. Buttons other
    // than OK do nothing here.
    help->SetOnPress([help](int button) {
        if (button == kv::UiDialog::BTN_OK)
            help->Hide();
    });
}

void PopupsView::ShowWindow()
{
    // The window is looked up among the objects below this view, so it has to be part of the
    // scene. It gets its texts before it is shown.
    KeltraLite::UI::DialogWindow* window = GetGameObject().GetBelow<KeltraLite::UI::DialogWindow>(true);
    window->InitializeDialog({ .title         = "Joining",
                               .description   = "Looking for somebody to play with.",
                               .dialogOptions = { { "Wait", "clock" }, { "Play the computer", "" } } });
    window->Show();
}

void PopupsView::LoseConnection()
{
    PopupBuilder::ShowNoInternetPopup(InternetStatus::Offline);
    // Closes the popup after three seconds without looking at the real connection.
    Scheduler::Get().AfterReal(OfflineSeconds, [] { PopupBuilder::HideNoInternetPopup(); });
}
