#pragma once

#include "engine/drawing/Canvas2D.h"

class Control;

// Shows which control has the focus, and moves to the next one.
class FocusRing
{
public:
    void Leave();                                      // the control: the ring moves on from where it is
    void Draw(Control* control, Vector2 screenUnits);  // none with null

private:
    Rectangle m_From;  // the start of the movement
    Rectangle m_Place;
    float     m_Seconds = 0;
    Canvas2D  m_Canvas;
};
