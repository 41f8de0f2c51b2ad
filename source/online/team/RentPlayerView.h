#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class PlayerShopWidget;
struct RankedPlayerDatum;

// Six players whom the team may hire for real money, others at each visit.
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
