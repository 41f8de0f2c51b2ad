#pragma once

#include "ui/widgets/Carousel.h"

// One choice of a wheel.
class UICircularListBox : public Component
{
    REFLECTED(UICircularListBox);

public:
    int listBoxID = 0;

    void ShowChosen(bool isChosen);

private:
    Handle<GameObject> m_OnMark;  // seen while it is in the middle
};

// The wheel on which a player chooses his team: its cards are UICircularListBoxes.
class UICircularListPositionCtrl : public Carousel
{
    REFLECTED(UICircularListPositionCtrl);

public:
    // The id of another choice that has come to rest in the middle.
    Listeners<int> onCurrentSelectionChange;

    UICircularListBox* GetCurrentSelectedBox() const;  // none without boxes
    void               ResetAllListBoxes();            // destroys them

protected:
    void ShowChosen(int item) override;
    void OnRested(int item) override;
};
