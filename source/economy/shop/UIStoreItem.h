#pragma once

#include "economy/store/StoreBundle.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class GameObject;
class GoodsPicture;
class Text;
class UIGenericButton;

// The tile of one bundle, in every shop: the part StoreTile of UI/Store/Shelf.
class UIStoreItem : public Component
{
    REFLECTED(UIStoreItem);

public:
    Listeners<bool> onPurchaseEnded;  // true: the player has the goods

    void SetProductProperties(const StoreBundle& bundle);

protected:
    void OnEnable() override;

private:
    Routine FollowCoolDown();
    void    UpdateProductProperties();
    void    ShowPrice(UIGenericButton& button) const;
    void    OnBuyClick();
    void    OnInfoClick();

    Handle<Text>            m_Title;
    Handle<GoodsPicture>    m_Picture;
    Handle<Text>            m_Amount;
    Handle<Text>            m_Note;
    Handle<GameObject>      m_Discount;
    Handle<Text>            m_DiscountText;
    Handle<GameObject>      m_Info;
    Handle<UIGenericButton> m_Buy;

    StoreBundle m_Bundle;
    std::string m_ShownState;  // to paint the button only when it changes
};
