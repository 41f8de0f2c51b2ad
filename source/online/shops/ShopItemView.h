#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/shops/RankedIAPHelper.h"

#include <functional>
#include <string>

class ShopPicture;
class Text;
class Toggle;
class UIGenericButton;

enum class ShopItemDataType { NYB, isSelected, bought };  // for sale, in use, owned

struct ShopItemUIData
{
    int              itemID = 0;
    std::string      itemValue;  // the item's name or amount
    std::string      note;
    RankedPrice      price;              // 0: not sold for the team's money
    std::string      realCurrencyValue;  // the store's text; empty: not sold for real money
    std::string      originalPrice;      // before a discount
    int              discountValue = 0;  // percent
    ShopItemDataType type          = ShopItemDataType::NYB;
};

// A tile of the online shops: the parts ShopTile and ShopRow of UI/Ranked/Shops. It only reports which button was pressed.
class ShopItemView : public Component
{
    REFLECTED(ShopItemView);

public:
    std::function<void(int id, ItemPurchaseType type)> onPurchaseClickEvent;
    std::function<void(int id)>                        onUpdateSelection;
    std::function<void(int id)>                        onPreviewItem;
    std::function<void(int id)>                        onClickInfo;

    void         UpdateView(const ShopItemUIData& data);
    void         Choose();     // shows a preview
    void         TakeFocus();  // for keys and gamepad
    ShopPicture& GetPicture() const { return *m_Picture.Get(); }

protected:
    void OnCreate() override;

private:
    void OnClickBuyWithInGameCurrency();
    void OnClickBuyRealCurrency();
    void OnClickSelectItem();
    void OnClickInfoButton();

    int                     m_ItemID = 0;
    Handle<Toggle>          m_Toggle;
    Handle<ShopPicture>     m_Picture;
    Handle<Text>            m_ItemValue;
    Handle<Text>            m_Note;
    Handle<Text>            m_OriginalPrice;
    Handle<GameObject>      m_Discount;
    Handle<Text>            m_DiscountText;
    Handle<GameObject>      m_Info;
    Handle<UIGenericButton> m_BuyInGame;
    Handle<UIGenericButton> m_BuyForMoney;
    Handle<UIGenericButton> m_Select;
};
