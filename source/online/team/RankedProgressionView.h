#pragma once

#include "data/ranked/RankedProgression.h"
#include "ui/framework/AnimatableState.h"

class LongList;
class Text;

// The ladder of ranked play: every level, what it gives, and how far the player has come.
class RankedProgressionView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedProgressionView);

protected:
    void OnShow() override;

private:
    Handle<LongList> m_List;
    Handle<Text>     m_Experience;
};
