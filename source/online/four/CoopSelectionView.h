#pragma once

#include "ui/framework/AnimatableState.h"

class Text;

// The player chooses a partner for a match against the computer.
class CoopSelectionView : public Orvel::UI::AnimatableState
{
    REFLECTED(CoopSelectionView);

protected:
    void OnShow() override;

private:
    void OnPlayWithFriends();
    void OnPlayWithRandomPlayers();

    Handle<Text> m_Fee;
};
