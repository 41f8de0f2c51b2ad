#pragma once

#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string_view>

class AnimateScore;
class Icon;
class UiRect;

// Signs of a currency fly from where it was earned to its counter. Nothing happens if no RewardCounter of it is in sight.
// They only show what happened: the caller also fills the wallet, before or after. UiAnimation hands over several.
void FlyToCounter(UiRect& from, Wallet currency, int amount, float delaySeconds = 0);

// The same for what no wallet holds, from the middle of the screen.
void FlySigns(std::string_view icon, int amount, UiRect& to);

// Stands on a counter and shows what the player has of a currency. It counts up to a new balance; while signs of it are on
// their way, only when the first of them arrives.
class RewardCounter : public Component
{
    REFLECTED(RewardCounter);

public:
    static RewardCounter* FindInSight(Wallet currency);

    UiRect& GetTarget() const;  // where signs fly to
    void    Expect(int signs) { m_Expected += signs; }
    void    OnArrived();

protected:
    void OnEnable() override;
    void OnStart() override { ShowBalance(); }  // the player's profile may have come since
    void OnDisable() override;

private:
    void OnWalletChanged(Wallet currency, int balance);
    int  GetBalance() const;
    void ShowBalance();
    void CountTo(int balance, float seconds);

    Wallet               m_Currency = Wallet::Coins;
    Handle<AnimateScore> m_Amount;
    Handle<Icon>         m_Icon;
    int                  m_Expected = 0;
    int                  m_Shown    = 0;
};
