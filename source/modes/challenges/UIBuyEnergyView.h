#pragma once

#include "ui/framework/AbstractResuableUI.h"

class Text;

// Offers energy for challenges: one unit from the wallet or for a video, or three days of unlimited energy.
class UIBuyEnergyView : public AbstractAnimatableResuableUI
{
    REFLECTED(UIBuyEnergyView);

public:
    static void Offer(bool allowVideoAd);
    static void OnChallengeBegun() { s_VideosWatched = 0; }  // allows a video again

protected:
    void OnHardwareBackClick() override { OnLater(); }

private:
    void OnLater() { Close(); }
    void OnReserve();
    void OnVideo();
    void OnUnlimited();

    static inline int s_VideosWatched = 0;

    Handle<GameObject> m_VideoButton;
    Handle<Text>       m_Price;
    Handle<Text>       m_Reserve;
};
