#pragma once

// Two taps name who opens the innings, the striker first. A third one replaces the other, and a tap on who is named takes him
// back.
struct OpenersChoice
{
    int striker    = -1;
    int nonStriker = -1;

    void Tap(int player)
    {
        if (player == striker)
            striker = -1;
        else if (player == nonStriker)
            nonStriker = -1;
        else if (striker < 0)
            striker = player;
        else
            nonStriker = player;
    }
    bool GetIsComplete() const { return striker >= 0 && nonStriker >= 0; }
};
