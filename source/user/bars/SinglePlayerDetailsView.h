#pragma once

#include "core/defines/Wallet.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <map>
#include <string_view>

class GainCard;
class GameObject;
class Text;

namespace Orvel::UI
{
// The small header of the single-player shops and the challenges: the part SinglePlayerDetails of UI/Bars. When the player gets
// coins or tickets, a card shows them, one after the other.
class SinglePlayerDetailsView : public Component
{
    REFLECTED(SinglePlayerDetailsView);

public:
    // For challenges: shows the stars in place of the player's level, and the tier, if there is one, in place of his name.
    void InitUIForChallengeMode(std::string_view tier, int stars);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnWalletChanged(Wallet currency, int balance);

    Handle<Text>       m_PlayerName;
    Handle<Text>       m_PlayerLevel;
    Handle<GameObject> m_Stars;
    Handle<GainCard>   m_Gains;

    std::map<Wallet, int> m_Balances;  // as last shown
};
}
