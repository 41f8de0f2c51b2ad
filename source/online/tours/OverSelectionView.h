#pragma once

#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <functional>

class Control;

// The player chooses the length of a match without a tour. It costs an entry fee, and the winner gets more than that.
class OverSelectionView : public Orvel::UI::AnimatableState
{
    REFLECTED(OverSelectionView);

public:
    static void Open(IUIStateMachine& menu);  // does nothing if the player can't pay

protected:
    void OnShow() override;

private:
    void Choose(int overs);
    void Search(int overs);

    Handle<Text> m_Fee;
    Handle<Text> m_MP;
};

// Advice before a player's first matches against others. A tap closes it only after two seconds, so that he reads it.
class ReadBeforeMatchMake : public AbstractAnimatableResuableUI
{
    REFLECTED(ReadBeforeMatchMake);

public:
    static bool TakeIsDue();  // shown four times; counts this one

    void UpdateView(std::function<void()> closeView) { m_CloseView = std::move(closeView); }

protected:
    void OnShow() override;
    void OnRevealAnimationFinish() override;
    void OnHardwareBackClick() override { Close(); }  // doesn't start a match

private:
    void ShowHint();
    void OnTap();

    Handle<Control>       m_TapToContinueBtn;
    Handle<GameObject>    m_TapToContinue;
    std::function<void()> m_CloseView;
};
