#pragma once

#include "ui/framework/AnimatableState.h"

#include <vector>

class Icon;
class Text;
class Toggle;
class UIGenericButton;
struct RankedGift;

// A day of the calendar
class DailyRewardRow : public Component
{
    REFLECTED(DailyRewardRow);

public:
    enum class State { Taken, Due, Later };
    void Show(int day, const RankedGift& gift, State state);
    void TakeFocus();  // for keys and gamepad

private:
    Handle<Icon>            m_CurrencyIcon;
    Handle<Text>            m_CurrencyValue;
    Handle<Text>            m_TextDay;
    Handle<GameObject>      m_DueMark;
    Handle<GameObject>      m_TakenMark;
    Handle<UIGenericButton> m_CollectButton;
};

// The daily gifts for the ranked team, one page for each week
class MPDailyRewardView : public Orvel::UI::AnimatableState
{
    REFLECTED(MPDailyRewardView);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

private:
    void ShowWeek(int week);
    void Collect();

    std::vector<Handle<DailyRewardRow>> m_Days;  // of the current page
    std::vector<Handle<Toggle>>         m_Weeks;
    int                                 m_Week    = 0;
    std::int64_t                        m_ShownAt = 0;  // the gift that is shown counts, even if the day ends meanwhile
    bool                                m_WasRewardCollected = false;
};
