#pragma once

#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <functional>

class Control;

// How long a match without a tour shall be. It costs an entry fee, and the winner gets more than that back.
class OverSelectionView : public Orvel::UI::AnimatableState
{
    REFLECTED(OverSelectionView);

public:
    static void Open(IUIStateMachine& menu);  // unless the player can't pay

protected:
    void OnShow() override;

private:
    void Choose(int overs);
    void Search(int overs);

    Handle<Text> m_Fee;
    Handle<Text> m_MP;
};

// What a player should know before his first matches against others. He can read it in two seconds, so only then does a tap end it.
class ReadBeforeMatchMake : public AbstractAnimatableResuableUI
{
    REFLECTED(ReadBeforeMatchMake);

public:
    static bool TakeIsDue();  // counts: it is due four times

    void UpdateView(std::function<void()> closeView) { m_CloseView = std::move(closeView); }

protected:
    void OnShow() override;
    void OnRevealAnimationFinish() override;
    void OnHardwareBackClick() override { Close(); }  // without a match

private:
    void ShowHint();
    void OnTap();

    Handle<Control>       m_TapToContinueBtn;
    Handle<GameObject>    m_TapToContinue;
    std::function<void()> m_CloseView;
};
