/*
 * Keeps the pro camera row in step with the player's profile and handles the two ways to unlock
 * the camera. Refresh derives what is visible from the profile and from whether the match is
 * online. A video or a gem purchase ends in Choose, as does the switch itself; it stores the
 * selected camera, saves the profile and calls Refresh again. The unlock has to be recorded before
 * Choose runs, since both the save and the redraw depend on it.
 */
#include "setup/options/ProCameraRow.h"

#include "core/defines/AdPlacement.h"
#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/Wallet.h"
#include "core/util/Terms.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "setup/options/Costs.h"
#include "setup/options/SetupEvents.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProCamera.h"
#include "user/profile/UserProfile.h"

REFLECT(ProCameraRow)
{
    FIELD(m_ProCam);
    FIELD(m_Offer);
    FIELD(m_OfferNote);
    FIELD(m_UnlockButtons);
    FIELD(m_AdWatchButton);
    FIELD(m_BuyGemsButton);
    FIELD(m_KeepButton);
    METHOD(onClickAdWatchButton);
    METHOD(onClickBuyGemsButton);
}

namespace
{
// The one source for the price on the buttons, in the popup and in the exchange, so the three
// can't differ.
constexpr int ProCameraGems = 50;

ItemAttributes GetProCameraPrice()
{
    return { .type = ItemType::Wallet, .subType = "Gems", .value = ProCameraGems };
}
}

void ProCameraRow::OnStart()
{
    m_AdWatchButton.Get()->SetAdButton("", "TRY NOW", ButtonType::YELLOW);
    for (const Handle<UIGenericButton>& buy : { m_BuyGemsButton, m_KeepButton })
        buy.Get()->SetIconandCountButton("BUY NOW", Wallet::Gems, std::to_string(ProCameraGems), ButtonType::YELLOW);
    // Runs before the listener is added, so that setting the switch to its stored state here can't
    // reach Choose and save the profile.
    Refresh();
    m_ProCam.Get()->onChanged.Add(this, &ProCameraRow::Choose);
}

void ProCameraRow::Refresh()
{
    // The row can be enabled before the game manager is ready; it then keeps its present look
    // until the next Refresh.
    if (!GameManager::_IsInitialized)
        return;
    GameManager&       game     = *GameManager::Instance();
    const UserProfile& profile  = game.GetUserProfile();
    const bool         isOnline = !game.IsSinglePlayer();
    const bool         isUsable = GetIsProCamUnlocked(profile) && !isOnline;

    m_ProCam.Get()->GetGameObject().SetActive(isUsable);
    if (isUsable)
        m_ProCam.Get()->SetIsOn(profile.battingCamSelected == BattingCam::Helmet);
    // Usable but not purchased means that the unlock is temporary, so buying is still offered.
    m_KeepButton.Get()->GetGameObject().SetActive(isUsable && !profile.isProCamPurchased);
    // Online, the offer is shown even to an owner of the camera, but just as a note: the unlock
    // buttons are hidden.
    SetShown(m_Offer, !isUsable);
    SetShown(m_UnlockButtons, !isOnline);
    if (isOnline)
        SetWords(m_OfferNote, "Not available in online matches");
}

void ProCameraRow::Choose(bool isProCam)
{
    GameManager& game = *GameManager::Instance();
    // The inner assignment updates the profile first, and the same value then goes to the running
    // game, so the two agree before the save.
    game.SetBattingCam(game.GetUserProfile().battingCamSelected = isProCam ? BattingCam::Helmet : BattingCam::Normal);
    game.SaveUserProfileData();
    Refresh();
}

void ProCameraRow::onClickAdWatchButton()
{
    WatchVideoThen(*this, ToText(AdPlacement::Pro_Cam), [this] {
        // Set before Choose, which saves the profile and redraws the row from it; set afterwards,
        // the flag would miss both.
        GameManager::Instance()->GetUserProfile().isAdWatchedOnce = true;
        Choose(true);
        SetupEvents::OnProcamPurchaseEvent(std::nullopt);
    });
}

// Asks first and spends nothing itself. Buy runs a moment after the press, in real time, so that
// the popup can close before Buy offers missing gems. The press and the delayed call are each tied
// to this row, which may be gone by then.
void ProCameraRow::onClickBuyGemsButton()
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(Language::Get().Translate("KEY_PRO_CAM_TITLE"))
        .SetDescription(TranslateTerm("KEY_PRO_CAM_INFO", "#GemCount#", ProCameraGems))
        .SetButton("BUY", WhileAlive(*this,
                                     [this] {
                                         Scheduler::Get().AfterReal(SecondsToClosePopup, WhileAlive(*this, [this] { Buy(); }));
                                     }))
        .SetButton("CANCEL")
        .Show();
}

void ProCameraRow::Buy()
{
    // A failed exchange leaves the camera choice untouched, reports no purchase and offers the
    // missing gems instead.
    if (!PurchaseManager::Instance().TryExchange(GetProCameraPrice(), { { .type = ItemType::ProCam, .value = 1 } }))
        return OfferMissingCurrency(GetProCameraPrice());
    Choose(true);
    SetupEvents::OnProcamPurchaseEvent(GetProCameraPrice());
}
