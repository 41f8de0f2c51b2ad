#pragma once

#include "ui/framework/AnimatableState.h"

class Control;
class MatchInfo;

// A screen over a match, which is paused meanwhile. By default the back key does nothing, because the match can't go back.
class MatchScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(MatchScreen);

public:
    void        OnClickBack() override { RefuseBack(); }
    static void RefuseBack();  // shows a toast

protected:
    void OnShow() override;
    void OnHide() override;

    // Fills the screen from the match, each time it is shown.
    virtual void Fill(MatchInfo& match) = 0;

    static MatchInfo* FindMatch();  // null without a match scene

private:
    bool            m_IsPlaySeen = false;  // play stays visible behind the screen
    Handle<Control> m_FirstControl;        // gets the focus of keys and gamepad
};
