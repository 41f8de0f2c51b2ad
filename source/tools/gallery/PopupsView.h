#pragma once

#include "ui/framework/AnimatableState.h"

// Opens every ready popup and dialog of the game.
class PopupsView : public Orvel::UI::AnimatableState
{
    REFLECTED(PopupsView);

protected:
    void OnInitialize() override;
    void OnDispose() override;

private:
    // Questions
    void AskToResume();
    void AskToQuit();
    void ShowPurchaseError();
    void ShowForceUpdate();
    void RateUs();
    void ChooseControls();

    // Rewards and offers
    void ShowRewards();
    void ShowKitBag();
    void ShowPack();
    void ShowEra();
    void OfferGems();
    void RenewContracts();

    // Others
    void ShowDialog();
    void ShowTwoDialogs();
    void ShowHelp();
    void ShowWindow();
    void LoseConnection();
};
