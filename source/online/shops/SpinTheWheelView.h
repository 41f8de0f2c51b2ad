/*
 * Declares a screen state for a wheel of rewards and the small widget that shows one reward. The
 * same widget type serves the sectors, the page of results and the single large prize, so one
 * call, UpdateWidget, can fill any of them. Purchases and results are expressed in the types of
 * RankedWheel, and the steps that take time are declared as Routines.
 */
#pragma once

#include "online/shops/RankedWheel.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Control;
class Icon;
class Text;
class UIGenericButton;

// A sector of the wheel, or a won item: icon and name.
class SpinWheelItemWidget : public Component
{
    REFLECTED(SpinWheelItemWidget);

public:
    void UpdateWidget(const RewardsData& reward);

private:
    Handle<Icon> m_Icon;
    Handle<Text> m_Name;
};

// The ranked team's wheel. The result was drawn and given before the wheel begins to turn.
class SpinTheWheelView : public Orvel::UI::AnimatableState
{
    REFLECTED(SpinTheWheelView);

public:
    void OnClickBack() override;  // does nothing while the wheel turns

protected:
    void OnShow() override;
    void OnHide() override;

private:
    // The values count up from 0, so SpinTheWheel is 0 and SkipSpinWheelAnimation is 5. A new
    // value in the middle renumbers those after it, which matters to whoever passes a plain int,
    // as OnClickButton takes.
    enum class ButtonName {
        SpinTheWheel,
        BuySpinPackOf10WithRealCurrency,
        BuySpinPackOf50WithRealCurrency,
        BuyASpinWithIngameCurrency,
        BuyASpinWithRewardedVideo,
        SkipSpinWheelAnimation
    };
    void    OnClickButton(int button);
    void    BuyPack(RankedWheel::Purchase pack);
    void    SpinOnce(RankedWheel::Purchase purchase);
    void    Begin(RankedWheel::Result result);
    // Both arguments are taken by value, so a coroutine keeps its own copies and doesn't depend on
    // the caller's while it is suspended.
    Routine InitiateWheelSpin(std::vector<RewardsData> rewards, RankedCards cards);
    Routine TurnTo(int sector);
    void    AddResult(const RewardsData& reward);
    void    ShowResults(std::size_t page);
    void    ShowDots();
    void    StepResults(int pages);
    Routine CountDown();
    void    ShowButtons();
    void    SetAngle(float degrees);

    Handle<GameObject>                       m_Money;
    Handle<GameObject>                       m_Disc;
    std::vector<Handle<SpinWheelItemWidget>> m_SpinWheelItems;
    std::vector<Handle<SpinWheelItemWidget>> m_Results;  // a page
    std::vector<RewardsData>                 m_Won;      // since the first spin of this visit
    // Unsigned, while StepResults takes a signed count: a step back from 0 has to be caught before
    // the subtraction, or it wraps to a huge number.
    std::size_t                              m_Page = 0;
    Handle<GameObject>                       m_PreviousResults;
    Handle<GameObject>                       m_NextResults;
    Handle<GameObject>                       m_SampleDot;
    std::vector<Handle<GameObject>>          m_Dots;
    Handle<GameObject>                       m_RewardsInfo;
    Handle<Text>                             m_SpinRemaining;
    Handle<Text>                             m_CoolDown;
    Handle<Control>                          m_SpinButton;
    Handle<UIGenericButton>                  m_BuySpin;
    Handle<UIGenericButton>                  m_WatchVideo;
    Handle<UIGenericButton>                  m_Buy10;
    Handle<UIGenericButton>                  m_Buy50;
    Handle<GameObject>                       m_SkipButton;
    Handle<SpinWheelItemWidget>              m_Prize;  // shows a single result large

    float m_StartAngle   = 0;
    bool  m_IsInitiated  = false;
    bool  m_IsSkipped    = false;
    int   m_SpinsAlloted = 0;
};
