#pragma once

#include "ui/framework/AnimatableState.h"

class LongList;

// A Test match ball by ball, to try how a long list moves.
class ListView : public Orvel::UI::AnimatableState
{
    REFLECTED(ListView);

protected:
    void OnShow() override;

private:
    Handle<LongList> m_Balls;
};
