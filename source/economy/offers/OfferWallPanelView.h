#pragma once

#include "economy/store/StoreBundle.h"
#include "ui/widgets/UiStorePagingScroll.h"

class Icon;
class Text;

// One page: the offer, its contents, and the remaining time.
class OfferPage : public Component
{
    REFLECTED(OfferPage);

public:
    void Show(const StoreBundle& bundle);
    bool GetIsOnSale() const;

protected:
    void OnFrame() override;

private:
    Handle<Icon> m_Picture;
    Handle<Text> m_Title;
    Handle<Text> m_Contents;
    Handle<Text> m_TimeLeft;
    StoreBundle  m_Bundle;
};

// The store's offers, one on each page. The pages turn automatically while the screen is visible; a press opens the offer.
class OfferWallPanelView : public UiStorePagingScroll
{
    REFLECTED(OfferWallPanelView);

public:
    bool ShowOffers();  // false: there are none
    bool GetHasEndedOffer() const;

    void OnClick(const PointerEvent& event) override;
    bool Steer(Vector2 /*direction*/) override { return false; }  // arrow keys skip this control

protected:
    void OnPressed() override;

private:
    Handle<OfferPage>              m_SamplePage;
    std::vector<Handle<OfferPage>> m_Pages;
};
