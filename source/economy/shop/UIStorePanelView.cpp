#include "economy/shop/UIStorePanelView.h"

#include "core/timers/TimerManager.h"
#include "economy/gifts/DailyReward.h"
#include "economy/packs/GachasPanel.h"
#include "economy/shop/StoreShelf.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/bars/UiHomeBottomBar.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(UIStorePanelView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_BottomBar);
    FIELD(m_Window);
    FIELD(m_Shelf);
    FIELD(m_ShelfNote);
    FIELD(m_TimerText);
    FIELD(m_DailyRewardButton);
    FIELD(m_MyPacksButton);
    METHOD(ShowDailyReward);
    METHOD(ShowMyPacks);
}

namespace
{
constexpr int FirstStoreTab = static_cast<int>(Defines::BottomTextSequence::eCoins);

// In the order of StoreBundleType
constexpr std::array ShelfNotes{
    "Coins pay for entry fees and gear",
    "Gems rent grounds and buy the best gear",
    "Each one lets you enter another challenge",
    "Tickets enter your team in tournaments",
    "Watch a video for a prize every four hours",
    "Player cards: they wait for you in multiplayer",
    "New deals in",
    "Bundles and lasting extras",
    "Special deliveries for online matches",
    "Each piece lasts one match. Equip it before you play",
};

// New players should know before they pay that they can't use these goods yet.
std::string DescribeShelf(StoreBundleType shelf)
{
    const bool isForMultiplayer = shelf == StoreBundleType::Packs || shelf == StoreBundleType::Powerups;
    return isForMultiplayer && FindModeLock("Multiplayer", GameManager::Instance()->GetUserProfile())
               ? fmt::format("For multiplayer, which opens at level {}", MultiplayerUnlockLevel)
               : ShelfNotes[static_cast<std::size_t>(shelf)];
}
}

void UIStorePanelView::OnInitialize()
{
    m_BottomBar.Get()->onTabChosen.Add(*this, [this](Defines::BottomTextSequence tab) {
        EnableStoreTab(static_cast<StoreBundleType>(static_cast<int>(tab) - FirstStoreTab));
        FocusFirstOffer();
    });
}

void UIStorePanelView::EnableStoreTab(StoreBundleType tab)
{
    if (static_cast<std::size_t>(tab) >= ShelfNotes.size() || !PurchaseManager::Instance().GetHasOffers(tab) ||
        std::exchange(m_Tab, tab) == tab)
        return;
    if (GetGameObject().GetIsActive())
        ShowTab();
}

void UIStorePanelView::OnShow()
{
    AnalyticsEvent::Instance().OnStoreClick();
    for (int shelf = 0; shelf < std::ssize(ShelfNotes); ++shelf)
        m_BottomBar.Get()->EnableDisableButton(static_cast<Defines::BottomTextSequence>(shelf + FirstStoreTab),
                                               PurchaseManager::Instance().GetHasOffers(static_cast<StoreBundleType>(shelf)));
    ShowTab();
}

void UIStorePanelView::ShowTab()
{
    PurchaseManager&                store   = PurchaseManager::Instance();
    std::vector<const StoreBundle*> bundles = store.GetShelf(m_Tab);
    if (m_Tab == StoreBundleType::Offers)
        std::ranges::copy(store.GetShelf(StoreBundleType::NoAds), std::back_inserter(bundles));

    m_Shelf.Get()->Show(bundles);
    m_Window.Get()->Stop();
    m_Window.Get()->SetPosition({ 0, 0 });
    m_BottomBar.Get()->OnBottomClick(static_cast<Defines::BottomTextSequence>(static_cast<int>(m_Tab) + FirstStoreTab));
    SetWords(m_ShelfNote, DescribeShelf(m_Tab));
    SetShown(m_DailyRewardButton, m_Tab == StoreBundleType::Free_Prizes);
    SetShown(m_MyPacksButton, m_Tab == StoreBundleType::Packs);
}

void UIStorePanelView::FocusFirstOffer()
{
    for (const UIGenericButton* offer : m_Shelf.Get()->GetGameObject().GetAllBelow<UIGenericButton>())
        if (offer->GetButton()->GetIsInteractable())
            return Ui::Get().focus.Set(offer->GetButton());
}

void UIStorePanelView::OnUpdate()
{
    const TimerManager& timers  = GameManager::Instance()->GetTimerManager();
    const bool          isDeals = m_Tab == StoreBundleType::Daily_Deals;
    if (isDeals && !timers.IsTimerRunning(DailyDealsTimerKey))
        ShowTab();
    SetWords(m_TimerText, isDeals ? timers.GetFormatedTime(DailyDealsTimerKey) : "");
}

void UIStorePanelView::ShowDailyReward()
{
    ResuableUIContainer::Show<DailyReward>();
}

void UIStorePanelView::ShowMyPacks()
{
    ResuableUIContainer::Show<GachasPanel>();
}
