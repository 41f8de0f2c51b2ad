#pragma once

#include "engine/Random.h"
#include "engine/input/InputEvent.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

class Control;

// Operates the running game at random: taps, drags, keys, gamepad buttons, text, window sizes, and the phone put away. It
// prefers controls that it has rarely pressed, so that it reaches everything. Equal seeds do the same.
class Monkey
{
public:
    // `favourite` is a control that it presses more often, such as the home screen's card for a mode that it would rarely find.
    Monkey(std::uint64_t seed, std::string favourite);

    void Act();                       // call it before each frame
    void SetWantsOut(bool wantsOut);  // if true, it mostly goes back, and tries every control again

    int GetGestureCount() const { return m_GestureCount; }

    static std::string ListControlsInSight();

private:
    using Frame = std::vector<InputEvent>;

    void PlanGesture();
    void PlanTap(Vector2 place);
    void PlanDrag();
    void PlanKey(Key key);
    void PlanButton(PadButton button);
    void PlanText();
    void PlanName();
    void PlanStick();
    void PressFavourite();
    void ChangeWindow();
    void ChangePause();

    Control* FindTemptingControl();
    Vector2  FindPlace();

    Random                     m_Random;
    std::string                m_Favourite;
    std::deque<Frame>          m_Planned;  // inputs for the next frames
    std::map<std::string, int> m_Presses;  // number of presses for each control, by scene and name
    bool                       m_WantsOut     = false;
    int                        m_GestureCount = 0;
};
