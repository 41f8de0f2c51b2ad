#pragma once

#include "presentation/screens/MatchScreen.h"

class Text;

// A rewards screen with a collect and a double button. It only shows them: SettleMatch has already paid.
class UIMatchReward : public MatchScreen
{
    REFLECTED(UIMatchReward);

public:
    float rewardMultiplier = 1;  // above 1 during an event

    void OnCollectClicked();
    void ShowPopUp();  // asks the player before doubling
    void OnNextButton();

protected:
    void Fill(MatchInfo& match) override;

private:
    void OnRewardDoubleBtnClicked();

    Handle<Control> m_CollectBtn;
    Handle<Control> m_DoubleRewardBtn;
    Handle<Text>    m_CoinsText;
    Handle<Text>    m_ExpText;
};
