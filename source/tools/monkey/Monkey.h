#pragma once

#include "engine/Random.h"
#include "engine/input/InputEvent.h"

#include <deque>
#include <map>
#include <string>
#include <vector>

class Control;

// Plays the running game without understanding it: taps, drags, keys, gamepad buttons, typed text, another window size, the phone
// put away. Controls that it has rarely pressed tempt it most, so it gets around. The same seed does the same.
class Monkey
{
public:
    // It also likes one control, by its name: a card of the home screen, for a mode that it would seldom find.
    Monkey(std::uint64_t seed, std::string favourite);

    void Act();                       // before each frame
    void SetWantsOut(bool wantsOut);  // then it mostly goes back, and tries every control anew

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
    std::deque<Frame>          m_Planned;  // the events of the next frames
    std::map<std::string, int> m_Presses;  // of each control, by scene and name
    bool                       m_WantsOut     = false;
    int                        m_GestureCount = 0;
};
