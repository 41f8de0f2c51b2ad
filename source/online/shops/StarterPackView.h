#pragma once

#include "ui/framework/AbstractResuableUI.h"

class Control;

// Gives a new team its first players, in a pack that the player opens.
class StarterPackView : public AbstractAnimatableResuableUI
{
    REFLECTED(StarterPackView);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override;

private:
    Routine OfferPack();
    void    OnOpen();

    Handle<Control> m_StarterPackBtn;
};
