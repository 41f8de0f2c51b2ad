#pragma once

#include "online/ranked/RankedCard.h"

class TapAndHoldButton;

// A card in the squad's list. A tap shows the player; holding it adds him to the eleven, or removes him.
class SquadCard : public Component
{
    REFLECTED(SquadCard);

public:
    void Show(const RankedPlayerDatum& player, const RankedCard::Marks& marks);
    void Shake();

protected:
    void OnCreate() override;

private:
    void OnTap();
    void OnHold();
    void ShowHold(float part);
    void FadeFrameIn();  // he has joined the eleven

    Handle<RankedCard>       m_Card;
    Handle<TapAndHoldButton> m_Hold;
    Handle<Image>            m_HoldPanel;
    Handle<Text>             m_HoldText;
    const RankedPlayerDatum* m_Player     = nullptr;
    bool                     m_IsInEleven = false;
};
