#pragma once

#include "ui/framework/AnimatableState.h"

class Control;
class MatchInfo;

inline constexpr std::size_t SuperOverSquad = 4;  // batsmen that the screens list in the super-over mode

// A screen over a match, which stands still meanwhile. There is no way back to what is over, unless a screen has one.
class MatchScreen : public Orvel::UI::AnimatableState
{
    REFLECTED(MatchScreen);

public:
    void        OnClickBack() override { RefuseBack(); }
    static void RefuseBack();  // with a toast

protected:
    void OnShow() override;
    void OnHide() override;

    // Everything that is seen comes from the match, each time the screen is shown.
    virtual void Fill(MatchInfo& match) = 0;

    static MatchInfo* FindMatch();  // none without a match scene

private:
    bool            m_IsPlaySeen = false;  // behind it
    Handle<Control> m_FirstControl;        // where keys and gamepad begin
};
