#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

class StoreOffers;
class Text;
class UIGenericButton;

// Players without contracts don't play: one match more for each of them, or as many as they may have, for gems.
class ContractOffers : public Component
{
    REFLECTED(ContractOffers);

public:
    // The player wants one more contract for each of the eleven, or as many as they may have.
    static inline Listeners<> OnSingleRefillOfPlayingXIClickAction;
    static inline Listeners<> OnFullRefillOfPlayingXIClickAction;

    void Show(int players, int gemsForOne, int gemsForAll);

private:
    void OnClickMPRefillSinglePlayerContractButton();
    void OnClickMPRefillFullPlayerContractButton();

    Handle<Text>            m_SingleText;
    Handle<UIGenericButton> m_SingleButton;
    Handle<UIGenericButton> m_FullButton;
    Handle<StoreOffers>     m_QuickBuy;
};
