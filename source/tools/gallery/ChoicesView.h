#pragma once

#include "ui/framework/AnimatableState.h"

class UiRect;

// Cards, lists and signs to choose from, and the windows that ask.
class ChoicesView : public Orvel::UI::AnimatableState
{
    REFLECTED(ChoicesView);

private:
    void Ask();
    void Tell();
    void KeepCard();

    Handle<UiRect> m_Card;
};
