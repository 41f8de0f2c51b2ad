#pragma once

#include "ui/framework/AbstractResuableUI.h"

class Text;

// More energy for challenges: one out of the wallet or for a video, or three days without counting.
class UIBuyEnergyView : public AbstractAnimatableResuableUI
{
    REFLECTED(UIBuyEnergyView);

public:
    static void Offer(bool allowVideoAd);
    static void OnChallengeBegun() { s_VideosWatched = 0; }  // from then on a video may be watched again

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
