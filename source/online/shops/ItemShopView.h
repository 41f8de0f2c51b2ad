#pragma once

#include "engine/scenes/Component.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/RankedIAPHelper.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class GameObject;
class KitPreview;
class ShopItemView;
class ShopPicture;
class Text;
struct RankedUserModel;

// The common part of the shops for jerseys, logos and bat stickers: each item is bought once, and one is in use.
class ItemShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(ItemShopView);

protected:
    struct Offer
    {
        int         id = 0;
        std::string name;
        bool        isUnique = false;  // only listed if the team owns it
        RankedPrice price;
        std::string product;  // the store's product, for real money
    };
    virtual std::vector<Offer> GetOffers() const                               = 0;
    virtual void               ShowPicture(ShopPicture& picture, int id) const = 0;
    virtual void               PreviewItem(int id)                             = 0;

    std::string      m_Noun;  // used in the question: "jersey"
    std::vector<int> RankedUserModel::* m_Owned = nullptr;
    int RankedUserModel::* m_Worn               = nullptr;

    void OnShow() override;

    Handle<KitPreview> m_Preview;

private:
    void ShowOffers();
    void OnClickPurchaseItem(const Offer& offer, ItemPurchaseType type);
    void OnSelectItem(int id);

    Handle<ShopItemView>              m_SampleItem;
    Handle<GameObject>                m_Items;
    std::vector<Handle<ShopItemView>> m_Tiles;
};

// A shop for the jerseys of one batch
class JerseyShopView : public ItemShopView
{
    REFLECTED(JerseyShopView);

public:
    JerseyShopView();

    void SetLot(const JerseyLotData& lot) { m_Lot = lot; }  // call it before the screen is shown

protected:
    void               OnShow() override;
    std::vector<Offer> GetOffers() const override;
    void               ShowPicture(ShopPicture& picture, int id) const override;
    void               PreviewItem(int id) override;

private:
    JerseyLotData m_Lot;
    Handle<Text>  m_JerseyTitleText;
};

class LogoShopView : public ItemShopView
{
    REFLECTED(LogoShopView);

public:
    LogoShopView();

protected:
    std::vector<Offer> GetOffers() const override;
    void               ShowPicture(ShopPicture& picture, int id) const override;
    void               PreviewItem(int id) override;

private:
    Handle<ShopPicture> m_Look;
};

class BatStickerShopView : public ItemShopView
{
    REFLECTED(BatStickerShopView);

public:
    BatStickerShopView();

protected:
    std::vector<Offer> GetOffers() const override;
    void               ShowPicture(ShopPicture& picture, int id) const override;
    void               PreviewItem(int id) override;
};
