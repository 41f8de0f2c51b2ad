#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/Service.h"

class Control;

// Nobody reacts to what has just appeared in less time.
inline constexpr float ReactionSeconds = 0.35f;

// Presses that follow each other more quickly are made without looking in between.
inline constexpr float HurrySeconds = 0.4f;
// What appears during such presses needs longer: the player must first notice it, and stop.
inline constexpr float StopSeconds = 1;

// Knows since when the control below the pointer has been there. One that has just appeared can't be clicked yet: nobody reacts
// so quickly, so the click was meant for what was there before. Otherwise a double tap would also answer the question that its
// first tap opens.
class PointerWatch : public Service<PointerWatch>
{
public:
    void Follow(Vector2 position);     // once a frame
    void Forget() { m_Control = {}; }  // the controls stay, but they now mean something else

    // The control stays, but its next press does something else: a second quick one isn't meant for that, also from a key.
    void OnMeaningChanged(Control& control);
    bool GetIsKeySurprise(const Control& focused) const;

    // The player waits for this control to come back, so that a press as soon as it is there is meant.
    void Expect(Control* control);

    // True while a click there wouldn't count.
    bool GetIsSurprise(Vector2 position) const;

    // Whether something that came at this time can't be meant yet by a press of any kind.
    bool GetIsTooNew(double since) const;
    // The same for a question that comes in play, where quick presses are meant otherwise.
    bool GetIsQuestionTooNew(double since) const;

private:
    void WatchHurry();

    Vector2         m_Place{ -1, -1 };  // where the pointer rests
    Handle<Control> m_Control;          // what is there
    double          m_Since = 0;
    Handle<Control> m_Expected;

    Handle<Control> m_Changed;  // had the focus when its meaning changed
    double          m_ChangedAt = 0;

    double m_HurriedSince = 0;   // the first of the latest quick presses
    double m_PressedAt    = -1;  // the last one
};
