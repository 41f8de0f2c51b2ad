#pragma once

#include "core/defines/PlayDefines.h"
#include "core/defines/PlayerDefines.h"
#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "match/bowling/BowlingTypes.h"

#include <span>
#include <vector>

class Button;
class Icon;
class Image;
class SpeedLine;
class Text;
class UiRect;

// The parts of the bowling controls. They only show what they are told; UIBowlingControl puts them together.

struct BallLook
{
    enum class Leather { White, Red, Pink };

    Leather leather = Leather::White;
    float   wear    = 0;  // 1: a new ball is due
};

// On which side of the wicket the bowler runs in.
class ChangeBowlerSideUI : public Component
{
    REFLECTED(ChangeBowlerSideUI);

public:
    void UpdateBowlingSideChangeHighlight(BowlerArmAndSide armAndSide);

private:
    Handle<Image> m_LeftSideButton;
    Handle<Image> m_RightSideButton;
};

// The deliveries that the player can choose.
class SelectBowlingDeliveryUI : public Component
{
    REFLECTED(SelectBowlingDeliveryUI);

public:
    void    Show(std::span<const Defines::BowlingDeliveryType> deliveries, bool isLeftArm, Defines::BatsmanHand striker);
    Button* GetButton(Defines::BowlingDeliveryType type) const;  // the first one if the bowler doesn't know this delivery

    Listeners<int> onChosen;

protected:
    void OnFrame() override;

private:
    void OnButtonClick(int place);

    std::vector<Handle<Button>>               m_Buttons;  // one for each delivery of the best bowler
    std::vector<Defines::BowlingDeliveryType> m_Deliveries;
};

// The ball, and an arrow that shows to which side it will move, and how much.
class SwingOrSpinBGUI : public Component
{
    REFLECTED(SwingOrSpinBGUI);

public:
    // A movement below 0 goes to the left of the screen.
    void Show(std::string_view name, float movement, bool isAdjusted, const BallLook& ball);

private:
    Handle<Text>   m_NameText;
    Handle<Text>   m_SpinText;  // asks the player to swipe
    Handle<UiRect> m_Arrow;     // starts at the ball; at half its length stands for the most that the best bowlers can do
    Handle<Icon>   m_ArrowHead;
    Handle<Icon>   m_Leather;
    Handle<Image>  m_Dust;
};

// The speed line that the player has to stop.
class BowlerSpeedBar : public Component
{
    REFLECTED(BowlerSpeedBar);

public:
    void Show(const SpeedLine& line);

private:
    void Stretch(UiRect& part, float from, float to) const;

    bool           m_IsLying = false;
    Handle<UiRect> m_SelectionLine;
    Handle<UiRect> m_PerfectArea;
};
