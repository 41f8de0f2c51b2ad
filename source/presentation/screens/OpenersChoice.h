#pragma once

// The player names both openers with two taps, the striker first. A third tap replaces the second opener, and a tap on a chosen
// one removes him.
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
