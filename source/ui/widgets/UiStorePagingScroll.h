#pragma once

#include "ui/widgets/Carousel.h"

// Pages that turn one at a time, also automatically while nobody touches them. Dots below show the current one.
class UiStorePagingScroll : public Carousel
{
    REFLECTED(UiStorePagingScroll);

public:
    UiStorePagingScroll() { m_GlideSeconds = 0.2f; }

protected:
    int  FindRest(int from, float place, float cardsPerSecond) const override;
    void ShowChosen(int item) override;
    void OnChosen(int item) override;
    void OnFrame() override;

private:
    float m_TriggerPercent = 5;  // of a page: after a shorter drag it returns
    float m_AutoScrollTime = 5;  // seconds until the next page; 0: only the player turns pages

    std::vector<Handle<GameObject>> m_Dots;  // one for each possible page, with a child OnMark
    float                           m_Waited = 0;

    // Of the automatic turns: they go to and fro, unless the pages form a circle.
    int m_Direction = 1;
};
