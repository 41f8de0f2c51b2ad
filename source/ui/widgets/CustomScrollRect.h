#pragma once

#include "ui/widgets/Carousel.h"

// A row of cards that isn't a circle, filled by code.
class CustomScrollRect : public Carousel
{
    REFLECTED(CustomScrollRect);

public:
    CustomScrollRect()
    {
        m_IsCircular   = false;
        m_GlideSeconds = 0.5f;
        m_GlideEase    = Ease::OutBack;
    }

    Listeners<int> onPressedItem;  // Enter or the gamepad's A, for the card in the middle

    void FitItems(const std::vector<GameObject*>& items);  // replaces the present items, which are deactivated

protected:
    void OnPressed() override { onPressedItem.Call(GetChosen()); }
};
