#pragma once

#include "engine/Handle.h"
#include "ui/framework/AnimatableState.h"

class Text;

// Adds money to the user's team: in steps for coins, or a little for a video.
class IncreaseWallet : public Orvel::UI::AnimatableState
{
    REFLECTED(IncreaseWallet);

protected:
    void OnShow() override;

private:
    void ShowAmounts();
    void Credit(int amount);

    void OnPlus();
    void OnMinus();
    void OnOk();
    void OnWatchVideo();

    Handle<Text> m_WalletBalance;
    Handle<Text> m_AmountText;
    Handle<Text> m_CoinAmountText;
    Handle<Text> m_CostText;
    Handle<Text> m_LessCoinsText;

    int m_CurrentWalletToIncrease = 0;
};
