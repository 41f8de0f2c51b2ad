#pragma once

#include "ui/framework/AbstractResuableUI.h"

class Control;

// A team without an eleven gets its first players, in a pack that the player opens.
class StarterPackView : public AbstractAnimatableResuableUI
{
    REFLECTED(StarterPackView);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { OnOpen(); }

private:
    void OnOpen();

    Handle<Control> m_StarterPackBtn;
};
