#pragma once

#include "ui/framework/AnimatableState.h"

class UIGenericButton;

// Shows all looks of the price and action button.
class ButtonsView : public Orvel::UI::AnimatableState
{
    REFLECTED(ButtonsView);

protected:
    void OnInitialize() override;

private:
    std::vector<Handle<UIGenericButton>> m_Paints;
};
