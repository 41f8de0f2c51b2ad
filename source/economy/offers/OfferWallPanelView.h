#pragma once

#include "economy/store/StoreBundle.h"
#include "ui/widgets/UiStorePagingScroll.h"

class Icon;
class Text;

// One page: what is offered, what it holds, and how long it is still to be had.
class OfferPage : public Component
{
    REFLECTED(OfferPage);

public:
    void Show(const StoreBundle& bundle);

protected:
    void OnFrame() override;

private:
    Handle<Icon> m_Picture;
    Handle<Text> m_Title;
    Handle<Text> m_Contents;
    Handle<Text> m_TimeLeft;
    StoreBundle  m_Bundle;
};

// The store's offers, page by page. They turn by themselves while the screen is shown; a press leads to them.
class OfferWallPanelView : public UiStorePagingScroll
{
    REFLECTED(OfferWallPanelView);

public:
    bool ShowOffers();  // false: there are none

    void OnClick(const PointerEvent& event) override;
    bool Steer(Vector2 /*direction*/) override { return false; }  // the arrow keys pass it by

protected:
    void OnPressed() override;

private:
    Handle<OfferPage>              m_SamplePage;
    std::vector<Handle<OfferPage>> m_Pages;
};
