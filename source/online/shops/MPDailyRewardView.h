#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Control;
class Icon;
class Text;
struct RankedGift;

// A day of the calendar, or a wedge of the wheel: a sign and how much.
class RankedGiftView : public Component
{
    REFLECTED(RankedGiftView);

public:
    void Show(const RankedGift& gift);
    void ShowDay(int day, bool isTaken, bool isDue);

private:
    Handle<Icon>       m_Icon;
    Handle<Text>       m_Amount;
    Handle<Text>       m_Day;
    Handle<GameObject> m_TakenMark;
    Handle<GameObject> m_DueMark;
};

// The team's gifts for consecutive days
class MPDailyRewardView : public Orvel::UI::AnimatableState
{
    REFLECTED(MPDailyRewardView);

public:
    void OnClickBack() override;

protected:
    void OnShow() override;

private:
    void Fill();
    void Collect();

    Handle<RankedGiftView>              m_SampleDay;
    Handle<GameObject>                  m_Grid;
    std::vector<Handle<RankedGiftView>> m_Days;
    Handle<Control>                     m_CollectButton;
};
