#pragma once

#include "ui/widgets/Carousel.h"

// A row of cards with a first and a last one, for code to fill.
class CustomScrollRect : public Carousel
{
    REFLECTED(CustomScrollRect);

public:
    CustomScrollRect() { m_IsCircular = false; }

    Listeners<int> onPressedItem;  // Enter or the gamepad's A, which mean the card in the middle

    void FitItems(const std::vector<GameObject*>& items);  // in place of those that are there, which are switched off

protected:
    void OnPressed() override { onPressedItem.Call(GetChosen()); }
};
