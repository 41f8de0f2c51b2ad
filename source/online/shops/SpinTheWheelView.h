#pragma once

#include "online/ranked/RankedPlayerPicker.h"
#include "ui/framework/AnimatableState.h"

class RankedGiftView;
class Text;

// The ranked team's wheel. What it stops at was drawn and given when it began to turn.
class SpinTheWheelView : public Orvel::UI::AnimatableState
{
    REFLECTED(SpinTheWheelView);

public:
    void OnClickBack() override;  // not while it turns

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void    Fill();
    void    Spin();
    void    TurnTo(float degrees);
    Routine InitiateWheelSpin(std::size_t wedge, RankedCards cards);

    Handle<GameObject>                  m_Disc;
    std::vector<Handle<RankedGiftView>> m_Prizes;
    Handle<Text>                        m_SpinText;
    Handle<Text>                        m_MP;
    float                               m_Degrees    = 0;
    bool                                m_IsSpinning = false;
};
