#pragma once

#include "ui/widgets/Carousel.h"

// Pages that are turned one at a time, and by themselves while nobody touches them. Dots below tell which one is seen.
class UiStorePagingScroll : public Carousel
{
    REFLECTED(UiStorePagingScroll);

protected:
    int  FindRest(int from, float place, float cardsPerSecond) const override;
    void ShowChosen(int item) override;
    void OnFrame() override;

private:
    float m_TriggerPercent = 5;  // of a page: a shorter drag leads back
    float m_AutoScrollTime = 5;  // seconds to the next page; 0: nobody turns it but the player

    std::vector<Handle<GameObject>> m_Dots;  // as many as there may be pages; each has an OnMark
    float                           m_Waited = 0;
};
