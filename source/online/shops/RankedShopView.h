#pragma once

#include "core/defines/RankedTypes.h"
#include "ui/framework/AnimatableState.h"

class Text;

// Packs of cards, for the money of the ranked team.
class RankedShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedShopView);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void Fill();
    void Buy(int place);  // of the packs on the screen

    Handle<Text> m_MC;
    Handle<Text> m_MP;
};
