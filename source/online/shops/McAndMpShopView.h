#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Button;
class ShopItemView;
class Text;
class Toggle;
enum class MultiplayerCurrencyType;
struct McMpIAPData;

// Sells MC and MP for real money, and MP for MC: each on its own page.
class McAndMpShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(McAndMpShopView);

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void ShowPacks(const std::vector<Handle<ShopItemView>>& tiles, const std::vector<McMpIAPData>& packs,
                   MultiplayerCurrencyType currency);
    void ChangeAmount(int steps);
    void Collect();

    std::vector<Handle<ShopItemView>> m_McItems;
    std::vector<Handle<ShopItemView>> m_MpItems;
    std::vector<Handle<Toggle>>       m_Toggles;  // one for each page
    std::vector<Handle<GameObject>>   m_Pages;
    Handle<Text>                      m_Rule;
    Handle<Text>                      m_McSpend;
    Handle<Text>                      m_MpGain;
    Handle<Button>                    m_Collect;
    int                               m_Steps = 1;  // how often the exchange is made at once
};
