#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class PlayerShopWidget;
struct RankedPlayerDatum;

// Offers six players for hire, for real money. Each visit has other ones.
class RentPlayerView : public Orvel::UI::AnimatableState
{
    REFLECTED(RentPlayerView);

public:
    void OnClickBack() override;

protected:
    void OnInitialize() override;
    void OnShow() override;

private:
    void OnClickBuyPlayer(PlayerShopWidget& widget, const RankedPlayerDatum& player);

    std::vector<Handle<PlayerShopWidget>> m_Players;
};
