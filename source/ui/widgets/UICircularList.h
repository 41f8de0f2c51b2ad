#pragma once

#include "ui/widgets/Carousel.h"

// One card of the wheel.
class UICircularListBox : public Component
{
    REFLECTED(UICircularListBox);

public:
    int listBoxID = 0;

    void ShowChosen(bool isChosen);

private:
    Handle<GameObject> m_OnMark;  // visible while the card is the chosen one
};

// The wheel on which a player chooses a team. Its cards are UICircularListBoxes.
class UICircularListPositionCtrl : public Carousel
{
    REFLECTED(UICircularListPositionCtrl);

public:
    // Glides for 35 frames, in each by a fifth of the way that is left.
    UICircularListPositionCtrl()
    {
        m_GlideSeconds = 35 / 60.0f;
        m_GlideEase    = Ease::OutExpo;
    }

    // Called with the id of another chosen card.
    Listeners<int> onCurrentSelectionChange;

    UICircularListBox* GetCurrentSelectedBox() const;  // null without cards
    void               ResetAllListBoxes();            // destroys them

protected:
    void ShowChosen(int item) override;
    void OnChosen(int item) override;
};
