#include "economy/offers/OfferWallPanelView.h"

#include "data/tables/GameDataReader.h"
#include "economy/store/Goods.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Language.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/bars/StoreEntry.h"

REFLECT(OfferPage)
{
    FIELD(m_Picture);
    FIELD(m_Title);
    FIELD(m_Contents);
    FIELD(m_TimeLeft);
}

REFLECT(OfferWallPanelView)
{
    Base<UiStorePagingScroll>();
    FIELD(m_SamplePage);
}

namespace
{
std::string DescribeContents(const StoreBundle& bundle)
{
    const auto  translate = [](const std::string& words) { return Language::Get().TranslateWords(words); };
    std::string contents;
    for (const StoreProductItemGroup& group : bundle.StoreProductItemGroupList)
    {
        if (group.storeProductItemList.size() != 1)
            return translate("A lucky draw");
        const ItemAttributes& item = group.storeProductItemList.front().item;
        contents += contents.empty() ? "" : ", ";
        const bool isGear = item.type == ItemType::SinglePlayerBuff;  // names like "Hammer" don't say what it is
        contents += item.value > 1 && !isGear ? FormatAmount(item.value) + ' ' : "";
        contents += translate(isGear ? item.subType.substr(0, item.subType.find('_')) : GetItemName(item));
    }
    return contents;
}
}

void OfferPage::Show(const StoreBundle& bundle)
{
    m_Bundle                  = bundle;
    const ItemAttributes item = bundle.GetAllItems().front();
    m_Picture.Get()->SetIcon(bundle.IsSingleItemBundle() ? GameDataReader::Instance().GetItemSprite(item.type, item.subType)
                                                         : "bag");
    m_Title.Get()->SetText(bundle.productName);
    // A bundle with a single permanent item doesn't list its own name again.
    const bool isNamesake = bundle.IsSingleItemBundle() && GetItemName(item) == bundle.productName;
    m_Contents.Get()->SetPlainText(isNamesake ? Language::Get().TranslateWords("Yours to keep") : DescribeContents(bundle));
    OnFrame();
}

bool OfferPage::GetIsOnSale() const
{
    return PurchaseManager::Instance().GetState(m_Bundle) == BundleState::OnSale;
}

void OfferPage::OnFrame()
{
    m_TimeLeft.Get()->SetText(m_Bundle.GetOfferTimeString());
}

bool OfferWallPanelView::ShowOffers()
{
    PurchaseManager&                store  = PurchaseManager::Instance();
    std::vector<const StoreBundle*> offers = store.GetShelf(StoreBundleType::Offers);
    std::erase_if(offers, [&store](const StoreBundle* offer) { return store.GetState(*offer) != BundleState::OnSale; });
    while (m_Pages.size() < offers.size())
        m_Pages.emplace_back(m_SamplePage.Get()->GetGameObject().Clone(m_Items.Get()).Get<OfferPage>());
    for (std::size_t i = 0; i < m_Pages.size(); ++i)
    {
        m_Pages[i].Get()->GetGameObject().SetActive(i < offers.size());
        if (i < offers.size())
            m_Pages[i].Get()->Show(*offers[i]);
    }
    return !offers.empty();
}

bool OfferWallPanelView::GetHasEndedOffer() const
{
    return std::ranges::any_of(m_Pages, [](const Handle<OfferPage>& page) {
        return page.Get()->GetGameObject().GetIsActive() && !page.Get()->GetIsOnSale();
    });
}

// Opens the offer, as a key does. A carousel would only move to the touched page.
void OfferWallPanelView::OnClick(const PointerEvent& event)
{
    Control::OnClick(event);
}

void OfferWallPanelView::OnPressed()
{
    OpenStore(*this, StoreBundleType::Offers);
}
