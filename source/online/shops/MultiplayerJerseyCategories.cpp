/*
 * Lets the ranked team browse its jerseys by category, wear those it owns and buy the others. The
 * first screen counts each category and opens the second, which shows one category as a row of
 * tiles with a preview and a button. An item without a bundle is owned and one with a bundle
 * isn't; the counts, the button and the click all rest on this. SetCategory has to come before
 * SwitchState, because OnShow reads the category to fill the row. After a purchase attempt Fill
 * reads the wardrobe again, so that a new jersey changes from an offer into something to wear.
 */
#include "online/shops/MultiplayerJerseyCategories.h"

#include "core/util/Terms.h"
#include "data/ranked/RankedDataUpdater.h"
#include "data/tables/GearTables.h"
#include "economy/shop/BundlePurchase.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "online/shops/KitPreview.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/RankedKit.h"
#include "online/shops/ShopPicture.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/CustomScrollRect.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/home/WhatsNew.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(MultiplayerJerseyCategories)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_CategoriesButton);
    METHOD(OnCategoryButtonPressed);
}

REFLECT(UIMultiplayerJerseySelectionView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_HeaderText);
    FIELD(m_JerseyName);
    FIELD(m_Scroller);
    FIELD(m_SampleJersey);
    FIELD(m_Preview);
    FIELD(m_Button);
    METHOD(OnButtonClick);
}

namespace
{
// The two don't overlap: available leaves out what is owned, so their sum is the size of the
// category.
struct JerseyCounts
{
    std::ptrdiff_t owned, available;
};

JerseyCounts CountJerseys(std::string_view category)
{
    const std::vector<JerseyWardrobe::Item> items = JerseyWardrobe::GetItems(category);
    // Five items of which two have no bundle give 2 owned and 3 available.
    const std::ptrdiff_t                    owned = std::ranges::count(items, nullptr, &JerseyWardrobe::Item::bundle);
    return { owned, std::ssize(items) - owned };
}

std::string GetPrice(const StoreBundle& bundle)
{
    const ItemAttributes cost = bundle.GetCurrentCost();
    // A real-money price is a finished text from the store, with its currency. Other costs are a
    // number that needs the currency's name.
    return cost.type == ItemType::IAP
               ? PurchaseManager::Instance().inappPurchaseManager.GetLocalizePriceString(bundle.productID)
               : fmt::format("{} {}", FormatAmount(cost.value), GetCurrencyName(bundle.currencyType));
}

// -1 if there is no team.
int GetWornJersey()
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    return team ? team->s_jer_id : -1;
}

void ReportWardrobe()
{
    std::array<int, 3> available{}, owned{};
    for (std::size_t i = 0; i < available.size(); ++i)
    {
        // The position in this list decides the place in both reported arrays. It is separate from
        // the order of the buttons, so moving a button doesn't mix up the figures.
        constexpr std::array Reported{ "Premium", "Common", "League" };
        const auto [ownedOfKind, availableOfKind] = CountJerseys(Reported[i]);
        owned[i]                                  = static_cast<int>(ownedOfKind);
        available[i]                              = static_cast<int>(availableOfKind);
    }
    AnalyticsEvent::Instance().OnJerseyView(available, owned);
}
}

void MultiplayerJerseyCategories::OnShow()
{
    for (std::size_t i = 0; i < m_CategoriesButton.size(); ++i)
    {
        // Button and category are paired by index, so the buttons must be in the order of
        // Categories and not outnumber them.
        const std::string_view category = JerseyWardrobe::Categories[i];
        GameObject&            button   = *m_CategoriesButton[i].Get();
        const auto [owned, available]   = CountJerseys(category);
        button.FindBelow("Note")->Get<Text>()->SetText(fmt::format("OWNED: {}", owned));
        button.FindBelow("Available")->Get<Text>()->SetText(fmt::format("AVAILABLE: {}", available));
        button.FindBelow("NewMark")->SetActive(WhatsNew::GetIsUnseen(category));
        // Grey marks an empty category, but the button can still be pressed;
        // OnCategoryButtonPressed then explains it with a popup.
        button.Get<Image>()->SetIsGrey(owned + available == 0);
        const auto items = JerseyWardrobe::GetItems(category);
        // The last jersey serves as the category's picture. An empty category has no last one and
        // keeps the picture it had.
        if (!items.empty())
            button.GetBelow<ShopPicture>(true)->ShowJersey(items.back().jersey->UID);
    }
    ReportWardrobe();
}

void MultiplayerJerseyCategories::OnCategoryButtonPressed(int category)
{
    const std::string name(JerseyWardrobe::Categories[category]);
    const auto [owned, available] = CountJerseys(name);
    // Leaves before MarkAsSeen and the report, so opening an empty category counts neither as seen
    // nor as selected.
    if (owned + available == 0)
    {
        Orvel::UI::PopupBuilder::Reset()
            .SetTitle(name + " Jerseys")
            .SetDescription("No " + name + " jerseys available in the store", true)
            .SetButton("OK")
            .Show();
        return;
    }
    WhatsNew::MarkAsSeen(name);
    // Here available comes before owned: 2 owned and 3 available in Common gives "Common|3|2".
    AnalyticsEvent::Instance().OnJerseySelect(fmt::format("{}|{}|{}", name, available, owned));
    GetStateMachine()->GetStateOfType<UIMultiplayerJerseySelectionView>()->SetCategory(name);
    GetStateMachine()->SwitchState<UIMultiplayerJerseySelectionView>();
}

void UIMultiplayerJerseySelectionView::OnInitialize()
{
    m_Scroller.Get()->onChosen.Add(*this, [this](int page) { OnCurrentJerseyChanged(page); });
    // Pressing a tile does the same as the button. The tile's index is ignored, as OnButtonClick
    // works on m_CurrentJersey.
    m_Scroller.Get()->onPressedItem.Add(*this, [this](int) { OnButtonClick(); });
}

void UIMultiplayerJerseySelectionView::OnShow()
{
    SetWords(m_HeaderText, m_Category + " Jerseys");
    Fill(-1);
}

void UIMultiplayerJerseySelectionView::Fill(int id)
{
    m_JerseyItems = JerseyWardrobe::GetItems(m_Category);
    std::vector<GameObject*> shown;
    for (std::size_t i = 0; i < m_JerseyItems.size(); ++i)
    {
        // Tiles are kept between visits and cloned only when they run out: with 4 tiles and 6
        // jerseys, two are added. For a smaller category the scroller gets just the first ones.
        if (i == m_Tiles.size())
            m_Tiles.emplace_back(&m_SampleJersey.Get()->Clone());
        m_Tiles[i].Get()->GetBelow<ShopPicture>(true)->ShowJersey(m_JerseyItems[i].jersey->UID);
        shown.push_back(m_Tiles[i].Get());
    }
    m_Scroller.Get()->FitItems(shown);
    const int  wanted = id >= 0 ? id : GetWornJersey();
    const auto found  = std::ranges::find(m_JerseyItems, wanted, [](const auto& item) { return item.jersey->UID; });
    // The worn jersey may belong to another category, and without a team the wanted id is -1.
    // Neither is found, so the row starts at its first jersey.
    const int  page   = found == m_JerseyItems.end() ? 0 : static_cast<int>(found - m_JerseyItems.begin());
    m_Scroller.Get()->JumpTo(page);
    // Called directly, so that name, preview and button are right even if the jump brings no
    // report from the scroller.
    OnCurrentJerseyChanged(page);
}

void UIMultiplayerJerseySelectionView::OnCurrentJerseyChanged(int page)
{
    // Also covers an empty row, where Fill asks for page 0 although there is no item 0.
    if (page < 0 || page >= std::ssize(m_JerseyItems))
        return;
    m_CurrentJersey = page;
    SetWords(m_JerseyName, m_JerseyItems[static_cast<std::size_t>(page)].jersey->Name);
    m_Preview.Get()->ShowJersey(m_JerseyItems[static_cast<std::size_t>(page)].jersey->UID);
    ShowButton();
}

void UIMultiplayerJerseySelectionView::ShowButton()
{
    const auto& [jersey, bundle]  = m_JerseyItems[static_cast<std::size_t>(m_CurrentJersey)];
    const PurchaseManager& store  = PurchaseManager::Instance();
    UIGenericButton&       button = *m_Button.Get();
    // The same button serves to wear, to buy and to watch ads, so what the last jersey left on it
    // is cleared first.
    button.ResetUI();
    // An owned jersey keeps its button so that it can be worn. One that isn't on sale has nothing
    // to offer and hides it.
    button.GetGameObject().SetActive(!bundle || store.GetState(*bundle) == BundleState::OnSale);
    if (!bundle)
    {
        const bool isWorn = GetWornJersey() == jersey->UID;
        button.SetUIButtonType(isWorn ? "EQUIPPED" : "EQUIP", isWorn ? ButtonType::GRAY : ButtonType::GREEN);
        button.GetButton()->SetIsInteractable(!isWorn);
        return;
    }
    const ItemAttributes cost = bundle->GetCurrentCost();
    // Progress is shown only if more than one ad is needed: after 1 of 3 it reads "1 / 3", while a
    // single ad gets no count.
    if (cost.type == ItemType::Ads)
        button.SetAdButton(cost.value > 1 ? fmt::format("{} / {}", store.GetAdWatchCount(bundle->productID), cost.value) : "",
                           "Free", ButtonType::YELLOW);
    else
        button.SetUIButtonType(cost.type == ItemType::IAP ? store.inappPurchaseManager.GetLocalizePriceString(bundle->productID)
                                                          : FormatAmount(cost.value),
                               &cost);
}

void UIMultiplayerJerseySelectionView::OnButtonClick()
{
    // Copied, not referenced: Fill replaces m_JerseyItems when the purchase ends, and the
    // callbacks below still need the jersey.
    const auto [jersey, bundle] = m_JerseyItems[static_cast<std::size_t>(m_CurrentJersey)];
    const int id                = jersey->UID;
    if (!bundle)
    {
        // Wearing changes the team but not the list of jerseys, so repainting the button is enough
        // and the row keeps its place.
        RankedDataUpdater::Instance().Change([id](RankedUserModel& team) { team.s_jer_id = id; });
        AnalyticsEvent::Instance().OnJerseyEquipped(jersey->Category, jersey->Name);
        return ShowButton();
    }
    // Checked again because a press on the tile comes here too, even while the button is hidden.
    if (PurchaseManager::Instance().GetState(*bundle) != BundleState::OnSale)
        return;
    // Runs after success and failure alike. The goods are taken before Fill, so that the wardrobe
    // it reads already holds them, and Fill(id) returns to the same jersey.
    const auto onEnd = WhileAlive(*this, [this, jersey, id](bool isBought) {
        TakeParkedGoods();
        if (isBought)
            AnalyticsEvent::Instance().OnJerseyPurchase(jersey->Category, jersey->Name);
        Fill(id);
    });
    // The popup calls this after the method has returned, so the bundle is captured as a copy.
    const auto buy   = [bundle = *bundle, onEnd, id] {
        PayForBundle(
            bundle, onEnd,
            [id](const auto&) {
                Orvel::UI::PopupBuilder::ShowJerseyPopup([id](ModelPicture& picture) { SetJersey(picture, id); });
            },
            [](const StoreBundle& bundle) { PurchaseManager::ShowShortage(bundle.currencyType); });
    };
    // Ads cost no money, so they start without the question below.
    if (bundle->purchaseCost.type == ItemType::Ads)
        return buy();
    const auto translate = [](const auto& words) { return Language::Get().TranslateWords(words); };
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(WithName("Buy {}", bundle->productName))
        .SetDescription(WithNames("Are you sure you want to \nbuy {} for {}?",
                                  { translate(bundle->productName), translate(GetPrice(*bundle)) }),
                        true)
        .SetButton("Yes", buy)
        .SetButton("No")
        .Show();
}
