#pragma once

#include "data/ranked/RankedProgression.h"
#include "ui/framework/AnimatableState.h"

class LongList;
class Text;

// All levels of ranked play, with their rewards and the player's progress.
class RankedProgressionView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedProgressionView);

protected:
    void OnShow() override;

private:
    Handle<LongList> m_List;
    Handle<Text>     m_Experience;
};
