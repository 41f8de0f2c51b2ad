#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class StoreOffers;
class Text;
class UIGenericButton;

// Players without contracts can't play. Offers one more match for each of them, or the maximum, for gems.
class ContractOffers : public Component
{
    REFLECTED(ContractOffers);

public:
    // The player has chosen one more contract for each of the eleven, or the maximum.
    static inline Listeners<> OnSingleRefillOfPlayingXIClickAction;
    static inline Listeners<> OnFullRefillOfPlayingXIClickAction;

    void Show(int players, int gemsForOne, int gemsForAll);

private:
    void OnClickMPRefillSinglePlayerContractButton();
    void OnClickMPRefillFullPlayerContractButton();

    Handle<Text>            m_SingleText;
    Handle<UIGenericButton> m_SingleButton;
    Handle<GameObject>      m_SingleMissing;  // visible while the player can't pay
    Handle<UIGenericButton> m_FullButton;
    Handle<GameObject>      m_FullMissing;
    Handle<StoreOffers>     m_QuickBuy;
};
