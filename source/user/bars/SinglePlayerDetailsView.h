#pragma once

#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <deque>
#include <map>
#include <string_view>

class GameObject;
class Icon;
class Text;

namespace Orvel::UI
{
// The small header of the single-player shops and the challenges: the part SinglePlayerDetails of UI/Bars. When the player gets
// coins or tickets, a card shows them, one after the other.
class SinglePlayerDetailsView : public Component
{
    REFLECTED(SinglePlayerDetailsView);

public:
    Listeners<> onFinishAnimation;  // the last card has closed

    // For challenges: shows the stars in place of the player's level, and the tier, if there is one, in place of his name.
    void InitUIForChallengeMode(std::string_view tier, int stars);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct CurrencyAnimData
    {
        Wallet type;
        int    changedValue;
    };

    void    OnWalletChanged(Wallet currency, int balance);
    Routine ShowCurrencyAnimations();

    Handle<Text>       m_PlayerName;
    Handle<Text>       m_PlayerLevel;
    Handle<GameObject> m_Stars;
    Handle<GameObject> m_DarkBG;
    Handle<GameObject> m_GainCard;
    Handle<Icon>       m_GainIcon;
    Handle<Text>       m_GainValue;

    std::map<Wallet, int>        m_Balances;  // as last shown
    std::deque<CurrencyAnimData> m_Gains;     // the card shows the first one
};
}
