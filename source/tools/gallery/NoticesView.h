#pragma once

#include "ui/framework/AnimatableState.h"

// Shows all kinds of messages for the player. It is the first screen of the scene ScreensPage.
class NoticesView : public Orvel::UI::AnimatableState
{
    REFLECTED(NoticesView);

private:
    void AskToExit();
    void TellLongStory();
    void OfferThreeWays();
    void OfferDownload();
    void WarnOfMaintenance();
    void Explain();
    void ToastTwice();
    void ShowStrip();
    void Block();
    void ShowMessage();
    void ShowFloatingButton();
};
