#pragma once

#include "engine/time/Routine.h"
#include "ui/framework/AnimatableState.h"

#include <string>

class Entrance;

// Leads to all shops of the ranked team
class MultiplayerShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(MultiplayerShopView);

protected:
    void OnRevealAnimationStart() override;
    void OnHideAnimationStart() override;

private:
    Routine MoveDoors(void (Entrance::*move)());

    void Open(const std::string& shop);
    void OpenForMoney(const std::string& shop);  // for shops that need the store
    void ShowOffers();
};

// The batches of jerseys that can be bought
class JerseyLotShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(JerseyLotShopView);

protected:
    void OnShow() override;

private:
    void OnSelectLot(int place);
    void OpenLot();

    std::vector<Handle<GameObject>> m_Lots;
    std::size_t                     m_Selected = 0;
};
