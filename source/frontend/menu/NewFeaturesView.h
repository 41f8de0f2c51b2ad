#pragma once

#include "ui/framework/AbstractResuableUI.h"

#include <string>

// Pages through what an update has brought. The pages stand in UI/Resuable/NewFeaturesView.
class NewFeaturesView : public AbstractAnimatableResuableUI
{
    REFLECTED(NewFeaturesView);

public:
    // At the first start after an update; never after a fresh install, when everything is new. True if it is shown.
    static bool ShowOncePerVersion();

protected:
    void OnHardwareBackClick() override { Close(); }

private:
    void GoToCard(const std::string& card);
    void GoToScreen(const std::string& screen);
};
