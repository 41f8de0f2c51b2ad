#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <string>

// Shows what is new in an update, on several pages. The pages are in UI/Resuable/NewFeaturesView.
class NewFeaturesView : public AbstractAnimatableResuableUI
{
    REFLECTED(NewFeaturesView);

public:
    // Shows it at the first start after an update, but not after a new installation. True if it is shown.
    static bool ShowOncePerVersion();

protected:
    void OnHardwareBackClick() override { Close(); }

private:
    void GoToCard(const std::string& card);
    void GoToScreen(const std::string& screen);
};
