#pragma once

#include "ui/framework/AnimatableState.h"

class LongList;

// A Test match ball by ball, for testing how a long list scrolls.
class ListView : public Orvel::UI::AnimatableState
{
    REFLECTED(ListView);

protected:
    void OnShow() override;

private:
    Handle<LongList> m_Balls;
};
